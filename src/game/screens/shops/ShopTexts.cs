using localization;

namespace screens;

/// <summary>Texts that all shops share, from <c>content/text/Shop.json</c>.</summary>
internal static class ShopTexts
{
    public static LocalizeString Shopping => Of(1, nameof(Shopping));
    public static LocalizeString SellThings => Of(2, nameof(SellThings));
    public static LocalizeString Hers => Of(3, nameof(Hers));
    public static LocalizeString UnlockAtHeart => Of(4, nameof(UnlockAtHeart));
    public static LocalizeString SureToBuy => Of(5, nameof(SureToBuy));
    public static LocalizeString SureToTake => Of(14, nameof(SureToTake));
    public static LocalizeString SureToSell => Of(6, nameof(SureToSell));
    public static LocalizeString SomeOf => Of(7, nameof(SomeOf));
    public static LocalizeString SellFor => Of(8, nameof(SellFor));
    public static LocalizeString NothingToSell => Of(9, nameof(NothingToSell));
    public static LocalizeString Haircut => Of(10, nameof(Haircut));
    public static LocalizeString Clothes => Of(11, nameof(Clothes));
    public static LocalizeString Haircuts => Of(12, nameof(Haircuts));
    public static LocalizeString TooDear => Of(13, nameof(TooDear));
    public static LocalizeString OnlyTool => Of(15, nameof(OnlyTool));

    private static LocalizeString Of(int key, string name) => new(key, "Shop", name);
}
