using localization;
using time;

namespace phone;

/// <summary>Texts of the phone, from <c>content/text/Phone.json</c>.</summary>
internal static class PhoneTexts
{
    public static LocalizeString Chat => Of(1, nameof(Chat));
    public static LocalizeString Quest => Of(2, nameof(Quest));
    public static LocalizeString People => Of(3, nameof(People));
    public static LocalizeString Map => Of(4, nameof(Map));
    public static LocalizeString Gift => Of(5, nameof(Gift));
    public static LocalizeString Gallery => Of(6, nameof(Gallery));
    public static LocalizeString Profile => Of(7, nameof(Profile));
    public static LocalizeString Clothes => Of(8, nameof(Clothes));
    public static LocalizeString Ride => Of(9, nameof(Ride));

    public static LocalizeString GoodMorning => Of(11, nameof(GoodMorning));
    public static LocalizeString GoodDay => Of(12, nameof(GoodDay));
    public static LocalizeString GoodAfternoon => Of(13, nameof(GoodAfternoon));
    public static LocalizeString GoodEvening => Of(14, nameof(GoodEvening));

    public static LocalizeString Today => Of(21, nameof(Today));

    public static LocalizeString NumberedGift => Of(51, nameof(NumberedGift));
    public static LocalizeString Take => Of(52, nameof(Take));
    public static LocalizeString Taken => Of(53, nameof(Taken));
    public static LocalizeString NoPost => Of(54, nameof(NoPost));
    public static LocalizeString Tickets => Of(55, nameof(Tickets));

    public static LocalizeString RideTo => Of(41, nameof(RideTo));
    public static LocalizeString RideTerms => Of(42, nameof(RideTerms));
    public static LocalizeString Go => Of(43, nameof(Go));
    public static LocalizeString WalkingIsFree => Of(44, nameof(WalkingIsFree));

    public static LocalizeString LikesToSee => Of(31, nameof(LikesToSee));
    public static LocalizeString OtherWishes => Of(32, nameof(OtherWishes));
    public static LocalizeString WatchPoster => Of(33, nameof(WatchPoster));
    public static LocalizeString Needs => Of(34, nameof(Needs));
    public static LocalizeString TooPoor => Of(35, nameof(TooPoor));
    public static LocalizeString Wishes => Of(36, nameof(Wishes));

    public static LocalizeString NoPhotos => Of(61, nameof(NoPhotos));
    public static LocalizeString NoMessages => Of(62, nameof(NoMessages));
    public static LocalizeString NoPeople => Of(63, nameof(NoPeople));

    public static LocalizeString Greeting(DayPhase phase) => phase switch
    {
        DayPhase.Morning => GoodMorning,
        DayPhase.Noon => GoodDay,
        DayPhase.Afternoon => GoodAfternoon,
        DayPhase.Evening => GoodEvening,
        _ => throw new ArgumentOutOfRangeException(nameof(phase), phase, null),
    };

    private static LocalizeString Of(int key, string name) => new(key, "Phone", name);
}
