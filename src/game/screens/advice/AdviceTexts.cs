using localization;

namespace screens;

/// <summary>Texts of the hints, from <c>content/text/Advice.json</c>.</summary>
internal static class AdviceTexts
{
    public static LocalizeString PhoneRings => Of(1, nameof(PhoneRings));
    public static LocalizeString Answer => Of(2, nameof(Answer));
    public static LocalizeString FetchReward => Of(3, nameof(FetchReward));
    public static LocalizeString Buy => Of(4, nameof(Buy));
    public static LocalizeString Sell => Of(5, nameof(Sell));
    public static LocalizeString FullBag => Of(6, nameof(FullBag));
    public static LocalizeString SplitPile => Of(7, nameof(SplitPile));
    public static LocalizeString Give => Of(8, nameof(Give));
    public static LocalizeString Wishes => Of(9, nameof(Wishes));
    public static LocalizeString OtherWishes => Of(10, nameof(OtherWishes));
    public static LocalizeString Ride => Of(11, nameof(Ride));
    public static LocalizeString Haircut => Of(12, nameof(Haircut));
    public static LocalizeString Recipes => Of(13, nameof(Recipes));
    public static LocalizeString Harvest => Of(15, nameof(Harvest));
    public static LocalizeString Chest => Of(16, nameof(Chest));
    public static LocalizeString DressUp => Of(21, nameof(DressUp));
    public static LocalizeString Kettle => Of(22, nameof(Kettle));
    public static LocalizeString Refused => Of(23, nameof(Refused));
    public static LocalizeString HandOver => Of(25, nameof(HandOver));
    public static LocalizeString Work => Of(24, nameof(Work));

    private static LocalizeString Of(int key, string name) => new(key, "Advice", name);
}
