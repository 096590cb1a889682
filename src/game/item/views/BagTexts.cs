/*
 * Gives the bag's windows and notifications their texts by key, so that no wording stands in the
 * code. Each property passes its number and its own name to one helper, which adds the table name
 * "Bag". Nothing is stored: every read builds a new LocalizeString. The numbers follow the order
 * of addition to no group, but each is used once, from 1 to 35, so a new text needs an unused one.
 */
using localization;

namespace item;

/// <summary>Texts of the bag, its panels and the pop-up for received items, from <c>content/text/Bag.json</c>.</summary>
internal static class BagTexts
{
    public static LocalizeString Sell => Of(1, nameof(Sell));
    public static LocalizeString NotForSale => Of(2, nameof(NotForSale));
    public static LocalizeString ThrowAway => Of(3, nameof(ThrowAway));
    public static LocalizeString NotDiscardable => Of(4, nameof(NotDiscardable));
    public static LocalizeString ConfirmThrowAway => Of(14, nameof(ConfirmThrowAway));
    public static LocalizeString ConfirmSellAwaited => Of(17, nameof(ConfirmSellAwaited));
    public static LocalizeString ConfirmThrowAwayAwaited => Of(20, nameof(ConfirmThrowAwayAwaited));
    public static LocalizeString ConfirmEatAwaited => Of(33, nameof(ConfirmEatAwaited));
    /// <summary>
    /// Needs the amount as an argument to GetText; BagPanel passes the coins already formatted as a
    /// number.
    /// </summary>
    public static LocalizeString CoinsEarned => Of(5, nameof(CoinsEarned));

    public static LocalizeString TapTarget => Of(6, nameof(TapTarget));
    public static LocalizeString DropToEat => Of(7, nameof(DropToEat));
    /// <summary>
    /// Replaces EnergyGained when eating gave no energy: a gain of 0 shows this text, a gain of 5
    /// the other with "5" filled in.
    /// </summary>
    public static LocalizeString EnergyFull => Of(8, nameof(EnergyFull));
    public static LocalizeString NotFood => Of(10, nameof(NotFood));
    public static LocalizeString MustBeCooked => Of(35, nameof(MustBeCooked));
    public static LocalizeString UseAtWater => Of(15, nameof(UseAtWater));
    public static LocalizeString UseInGarden => Of(16, nameof(UseInGarden));
    public static LocalizeString UseInOwnHouse => Of(18, nameof(UseInOwnHouse));
    public static LocalizeString EnergyGained => Of(9, nameof(EnergyGained));

    public static LocalizeString ItemReceived => Of(11, nameof(ItemReceived));
    public static LocalizeString ItemsReceived => Of(12, nameof(ItemsReceived));
    public static LocalizeString RecipeName => Of(13, nameof(RecipeName));
    public static LocalizeString ReceivedInFullBag => Of(19, nameof(ReceivedInFullBag));

    public static LocalizeString BagTitle => Of(21, nameof(BagTitle));
    /// <summary>
    /// Shown only while the bag is full in the panel's Full mode; once there is room, UpdateTitle
    /// returns to BagTitle, which takes the player's name.
    /// </summary>
    public static LocalizeString FullBagTitle => Of(22, nameof(FullBagTitle));
    public static LocalizeString OverflowTitle => Of(23, nameof(OverflowTitle));
    public static LocalizeString MomStorage => Of(24, nameof(MomStorage));
    public static LocalizeString LargerBagInShop => Of(25, nameof(LargerBagInShop));
    /// <summary>
    /// Fallback for LargerBagInShop, when no shop's current offer has a bag with more slots than
    /// are unlocked.
    /// </summary>
    public static LocalizeString LargerBagForFriends => Of(34, nameof(LargerBagForFriends));
    public static LocalizeString SellLabel => Of(26, nameof(SellLabel));
    public static LocalizeString AvailableLater => Of(32, nameof(AvailableLater));
    public static LocalizeString Eat => Of(27, nameof(Eat));
    public static LocalizeString NotEdible => Of(31, nameof(NotEdible));
    public static LocalizeString OverflowAdvice => Of(28, nameof(OverflowAdvice));
    public static LocalizeString ThrowAllAway => Of(29, nameof(ThrowAllAway));
    public static LocalizeString ConfirmThrowAllAway => Of(30, nameof(ConfirmThrowAllAway));

    private static LocalizeString Of(int key, string name) => new(key, "Bag", name);
}
