/*
 * Gives the wardrobe and the shops their texts by name instead of by number. Each property passes
 * its number and its own name to Of, which builds the LocalizeString for the "Wardrobe" table on
 * every read. NameOf picks one of these properties for a category.
 */
using localization;

namespace outfit;

/// <summary>Texts of the wardrobe and of the clothes shops, from <c>content/text/Wardrobe.json</c>.</summary>
internal static class WardrobeTexts
{
    public static LocalizeString Wardrobe => Of(1, nameof(Wardrobe));
    public static LocalizeString NoCostume => Of(2, nameof(NoCostume));
    public static LocalizeString TakeOff => Of(3, nameof(TakeOff));
    public static LocalizeString TasteTitle => Of(4, nameof(TasteTitle));
    public static LocalizeString ConfirmWeddingDress => Of(5, nameof(ConfirmWeddingDress));

    public static LocalizeString MotherSeesNoTrousers => Of(21, nameof(MotherSeesNoTrousers));
    public static LocalizeString MotherSeesNoTop => Of(22, nameof(MotherSeesNoTop));
    public static LocalizeString PlayerNoticesNoTrousers => Of(23, nameof(PlayerNoticesNoTrousers));
    public static LocalizeString PlayerNoticesNoTop => Of(24, nameof(PlayerNoticesNoTop));
    public static LocalizeString RideRefusedUndressed => Of(25, nameof(RideRefusedUndressed));

    /// <summary>
    /// These six are the category names that NameOf returns.
    /// </summary>
    public static LocalizeString Hair => Of(11, nameof(Hair));
    public static LocalizeString Tops => Of(12, nameof(Tops));
    public static LocalizeString Jackets => Of(13, nameof(Jackets));
    public static LocalizeString Trousers => Of(14, nameof(Trousers));
    public static LocalizeString Socks => Of(15, nameof(Socks));
    public static LocalizeString Shoes => Of(16, nameof(Shoes));

    /// <summary>
    /// Outfit has no name here and throws, like any undefined value. A new category needs a case
    /// before a tab can show it.
    /// </summary>
    public static LocalizeString NameOf(CostumeCategory tab) => tab switch
    {
        CostumeCategory.Hair => Hair,
        CostumeCategory.Baju => Tops,
        CostumeCategory.Jacket => Jackets,
        CostumeCategory.Celana => Trousers,
        CostumeCategory.KaosKaki => Socks,
        CostumeCategory.Sepatu => Shoes,
        _ => throw new ArgumentOutOfRangeException(nameof(tab), tab, null),
    };

    /// <summary>
    /// The nameof arguments follow a renamed property, but the numbers are kept by hand.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Wardrobe", name);
}
