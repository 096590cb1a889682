using localization;

namespace relation;

/// <summary>Texts about relations, from <c>content/text/Relation.json</c>.</summary>
internal static class RelationTexts
{
    public static LocalizeString AlreadyGiftedToday => Of(1, nameof(AlreadyGiftedToday));
    public static LocalizeString DemandExtended => Of(2, nameof(DemandExtended));

    /// <summary>Status hint while another bachelor has more points than the fiancé.</summary>
    public static LocalizeString RivalHasMorePoints => Of(3, nameof(RivalHasMorePoints));

    /// <summary>Status hint for a bachelor whose romance pauses because the player is with another man.</summary>
    public static LocalizeString PlayerHasPartner => Of(6, nameof(PlayerHasPartner));
    public static LocalizeString PlansCanceled => Of(4, nameof(PlansCanceled));

    /// <summary>First line of the pop-up for a forgotten demand.</summary>
    public static LocalizeString DemandFailed => Of(5, nameof(DemandFailed));

    private static LocalizeString Of(int key, string name) => new(key, "Relation", name);
}
