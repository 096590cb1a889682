/*
 * Gives the phone's code its translatable texts, each as a LocalizeString built from a number, the
 * table name "Phone" and the property's own name. Nothing is cached: a property makes its value
 * anew at each access through Of, so the class holds no state and needs no setup. Greeting chooses
 * among the four greetings by the phase of the day.
 */
using localization;
using time;

namespace phone;

/// <summary>Texts of the phone, from <c>content/text/Phone.json</c>.</summary>
internal static class PhoneTexts
{
    /// <summary>
    /// Each text has its own number. The numbers run in blocks by topic, but the blocks don't stand
    /// in numeric order, so look through all of them before numbering a new text.
    /// </summary>
    public static LocalizeString Chat => Of(1, nameof(Chat));
    public static LocalizeString Quest => Of(2, nameof(Quest));
    public static LocalizeString People => Of(3, nameof(People));
    public static LocalizeString Map => Of(4, nameof(Map));
    public static LocalizeString Rewards => Of(5, nameof(Rewards));
    public static LocalizeString Gallery => Of(6, nameof(Gallery));
    public static LocalizeString Profile => Of(7, nameof(Profile));
    public static LocalizeString Clothes => Of(8, nameof(Clothes));
    public static LocalizeString Ride => Of(9, nameof(Ride));

    public static LocalizeString GoodMorning => Of(11, nameof(GoodMorning));
    public static LocalizeString GoodDay => Of(12, nameof(GoodDay));
    public static LocalizeString GoodAfternoon => Of(13, nameof(GoodAfternoon));
    public static LocalizeString GoodEvening => Of(14, nameof(GoodEvening));

    public static LocalizeString Today => Of(21, nameof(Today));

    public static LocalizeString RewardOfDay => Of(51, nameof(RewardOfDay));
    public static LocalizeString TakeReward => Of(52, nameof(TakeReward));
    public static LocalizeString NoRewardLeftToday => Of(53, nameof(NoRewardLeftToday));
    public static LocalizeString RewardsUnavailable => Of(54, nameof(RewardsUnavailable));
    public static LocalizeString Tickets => Of(55, nameof(Tickets));

    public static LocalizeString OfferRide => Of(41, nameof(OfferRide));
    public static LocalizeString RidePrice => Of(42, nameof(RidePrice));
    public static LocalizeString AcceptRide => Of(43, nameof(AcceptRide));
    public static LocalizeString RideTooExpensive => Of(44, nameof(RideTooExpensive));

    public static LocalizeString LikedClothes => Of(31, nameof(LikedClothes));
    public static LocalizeString ReplaceWishes => Of(32, nameof(ReplaceWishes));
    public static LocalizeString WatchAdvertisement => Of(33, nameof(WatchAdvertisement));
    public static LocalizeString RequiredStats => Of(34, nameof(RequiredStats));
    public static LocalizeString NotEnoughMoney => Of(35, nameof(NotEnoughMoney));
    public static LocalizeString Wishes => Of(36, nameof(Wishes));

    public static LocalizeString NoPhotos => Of(61, nameof(NoPhotos));
    public static LocalizeString NoMessages => Of(62, nameof(NoMessages));
    public static LocalizeString NoPeople => Of(63, nameof(NoPeople));

    /// <summary>
    /// A phase without an arm here throws, so a new DayPhase value needs a text as well.
    /// DayPhase.Noon, for example, gives GoodDay with key 12.
    /// </summary>
    public static LocalizeString Greeting(DayPhase phase) => phase switch
    {
        DayPhase.Morning => GoodMorning,
        DayPhase.Noon => GoodDay,
        DayPhase.Afternoon => GoodAfternoon,
        DayPhase.Evening => GoodEvening,
        _ => throw new ArgumentOutOfRangeException(nameof(phase), phase, null),
    };

    /// <summary>
    /// Since the properties pass nameof, renaming one also changes the name given to
    /// LocalizeString: Chat becomes (1, "Phone", "Chat").
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Phone", name);
}
