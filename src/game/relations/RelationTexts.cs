using localization;

namespace relation;

/// <summary>What she reads of the villagers' hearts: the texts of <c>content/text/Relation.json</c>, by name.</summary>
internal static class RelationTexts
{
    public static LocalizeString GiftedAlready => Of(1, nameof(GiftedAlready));
    public static LocalizeString OneMoreDay => Of(2, nameof(OneMoreDay));
    public static LocalizeString Decide => Of(3, nameof(Decide));
    public static LocalizeString CalledOff => Of(4, nameof(CalledOff));

    // A forgotten demand
    public static LocalizeString Failed => Of(5, nameof(Failed));
    public static LocalizeString MamaWantsCoins => Of(6, nameof(MamaWantsCoins));
    public static LocalizeString TiaraHasTalked => Of(7, nameof(TiaraHasTalked));
    public static LocalizeString OliviaHasTalked => Of(8, nameof(OliviaHasTalked));

    // Her wedding dress
    public static LocalizeString ThisOne => Of(9, nameof(ThisOne));

    private static LocalizeString Of(int key, string name) => new(key, "Relation", name);
}
