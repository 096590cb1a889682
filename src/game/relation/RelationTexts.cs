using localization;

namespace relation;

/// <summary>Texts about relations, from <c>content/text/Relation.json</c>.</summary>
internal static class RelationTexts
{
    public static LocalizeString GiftedAlready => Of(1, nameof(GiftedAlready));
    public static LocalizeString OneMoreDay => Of(2, nameof(OneMoreDay));

    /// <summary>Status hint while another bachelor has more points than the fiancé.</summary>
    public static LocalizeString SeldomSeen => Of(3, nameof(SeldomSeen));

    /// <summary>Status hint for a bachelor whose romance pauses because the player is with another man.</summary>
    public static LocalizeString HasSomebody => Of(6, nameof(HasSomebody));
    public static LocalizeString CalledOff => Of(4, nameof(CalledOff));

    /// <summary>First line of the pop-up for a forgotten demand.</summary>
    public static LocalizeString Failed => Of(5, nameof(Failed));

    private static LocalizeString Of(int key, string name) => new(key, "Relation", name);
}
