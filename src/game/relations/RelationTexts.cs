using localization;

namespace relation;

/// <summary>What she reads of the villagers' hearts: the texts of <c>content/text/Relation.json</c>, by name.</summary>
internal static class RelationTexts
{
    public static LocalizeString GiftedAlready => Of(1, nameof(GiftedAlready));
    public static LocalizeString OneMoreDay => Of(2, nameof(OneMoreDay));

    /// <summary>Dinda reports it as long as somebody else is fonder of her than her fiancé.</summary>
    public static LocalizeString SeldomSeen => Of(3, nameof(SeldomSeen));

    /// <summary>The same as long as a man holds back because she is with another one.</summary>
    public static LocalizeString HasSomebody => Of(6, nameof(HasSomebody));
    public static LocalizeString CalledOff => Of(4, nameof(CalledOff));

    /// <summary>A demand that she has forgotten.</summary>
    public static LocalizeString Failed => Of(5, nameof(Failed));

    private static LocalizeString Of(int key, string name) => new(key, "Relation", name);
}
