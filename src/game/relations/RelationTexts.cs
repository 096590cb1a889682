using localization;

namespace relation;

/// <summary>What she reads of the villagers' hearts: the texts of <c>content/text/Relation.json</c>, by name.</summary>
internal static class RelationTexts
{
    public static LocalizeString GiftedAlready => Of(1, nameof(GiftedAlready));
    public static LocalizeString OneMoreDay => Of(2, nameof(OneMoreDay));
    public static LocalizeString Decide => Of(3, nameof(Decide));
    public static LocalizeString CalledOff => Of(4, nameof(CalledOff));

    /// <summary>A demand that she has forgotten.</summary>
    public static LocalizeString Failed => Of(5, nameof(Failed));

    private static LocalizeString Of(int key, string name) => new(key, "Relation", name);
}
