using localization;

namespace item;

/// <summary>Texts of the bag and its panels, from <c>content/text/Bag.json</c>.</summary>
internal static class BagTexts
{
    public static LocalizeString Sell => Of(1, nameof(Sell));
    public static LocalizeString TooDearToSell => Of(2, nameof(TooDearToSell));
    public static LocalizeString ThrowAway => Of(3, nameof(ThrowAway));
    public static LocalizeString TooDearToLose => Of(4, nameof(TooDearToLose));
    public static LocalizeString SureToLose => Of(14, nameof(SureToLose));
    public static LocalizeString Awaited => Of(17, nameof(Awaited));
    public static LocalizeString AwaitedToo => Of(20, nameof(AwaitedToo));
    public static LocalizeString AwaitedMeal => Of(33, nameof(AwaitedMeal));
    public static LocalizeString Earned => Of(5, nameof(Earned));

    public static LocalizeString HowToUse => Of(6, nameof(HowToUse));
    public static LocalizeString ForMe => Of(7, nameof(ForMe));
    public static LocalizeString Full => Of(8, nameof(Full));
    public static LocalizeString NoFood => Of(10, nameof(NoFood));
    public static LocalizeString Raw => Of(35, nameof(Raw));
    public static LocalizeString ForWater => Of(15, nameof(ForWater));
    public static LocalizeString ForGarden => Of(16, nameof(ForGarden));
    public static LocalizeString ForHouse => Of(18, nameof(ForHouse));
    public static LocalizeString Strength => Of(9, nameof(Strength));

    public static LocalizeString Got => Of(11, nameof(Got));
    public static LocalizeString GotAll => Of(12, nameof(GotAll));
    public static LocalizeString RecipeFor => Of(13, nameof(RecipeFor));
    public static LocalizeString LookInside => Of(19, nameof(LookInside));

    public static LocalizeString HerBag => Of(21, nameof(HerBag));
    public static LocalizeString BagIsFull => Of(22, nameof(BagIsFull));
    public static LocalizeString NotIn => Of(23, nameof(NotIn));
    public static LocalizeString MomStorage => Of(24, nameof(MomStorage));
    public static LocalizeString LargerBag => Of(25, nameof(LargerBag));
    public static LocalizeString BagForFriends => Of(34, nameof(BagForFriends));
    public static LocalizeString JustSell => Of(26, nameof(JustSell));
    public static LocalizeString Later => Of(32, nameof(Later));
    public static LocalizeString Eat => Of(27, nameof(Eat));
    public static LocalizeString NoMeal => Of(31, nameof(NoMeal));
    public static LocalizeString MakeRoom => Of(28, nameof(MakeRoom));
    public static LocalizeString ThrowAllAway => Of(29, nameof(ThrowAllAway));
    public static LocalizeString SureToLoseAll => Of(30, nameof(SureToLoseAll));

    private static LocalizeString Of(int key, string name) => new(key, "Bag", name);
}
