/*
 * Gives the shops their shared texts, each identified by a number and by the name of its property.
 */
using localization;

namespace screens;

/// <summary>Texts that all shops share, from <c>content/text/Shop.json</c>.</summary>
internal static class ShopTexts
{
    /// <summary>
    /// Renaming a property also changes the name passed to LocalizeString, because it comes from
    /// nameof.
    /// </summary>
    public static LocalizeString Shopping => Of(1, nameof(Shopping));
    public static LocalizeString SellItems => Of(2, nameof(SellItems));
    public static LocalizeString Owned => Of(3, nameof(Owned));
    public static LocalizeString UnlockAtHeart => Of(4, nameof(UnlockAtHeart));
    public static LocalizeString ConfirmBuy => Of(5, nameof(ConfirmBuy));
    /// <summary>
    /// The numbers do not follow the order of the lines, so look through all of them before
    /// choosing one for a new text.
    /// </summary>
    public static LocalizeString ConfirmTakeForFree => Of(14, nameof(ConfirmTakeForFree));
    public static LocalizeString ConfirmSell => Of(6, nameof(ConfirmSell));
    /// <summary>
    /// SaleCard fills this in with the chosen quantity first and the size of the stack second.
    /// </summary>
    public static LocalizeString PartOfStack => Of(7, nameof(PartOfStack));
    public static LocalizeString SellFor => Of(8, nameof(SellFor));
    public static LocalizeString NothingToSell => Of(9, nameof(NothingToSell));
    public static LocalizeString Haircut => Of(10, nameof(Haircut));
    public static LocalizeString Clothes => Of(11, nameof(Clothes));
    public static LocalizeString Haircuts => Of(12, nameof(Haircuts));
    public static LocalizeString TooExpensive => Of(13, nameof(TooExpensive));
    public static LocalizeString OnlyTool => Of(15, nameof(OnlyTool));

    /// <summary>
    /// Creates a new LocalizeString at each read of a property, with "Shop" as the shared group.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Shop", name);
}
