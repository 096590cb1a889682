/*
 * Builds the localizable texts of the quest code, one property per text. Each property passes a
 * number and its own name to Of, which adds the table name "Quest" and constructs the
 * LocalizeString. Nothing is cached, so each read constructs a new one. Because the name comes
 * from nameof, renaming a property also changes the string that is passed on.
 */
using localization;

namespace quest;

/// <summary>Texts about quests that the code uses, from <c>content/text/Quest.json</c>.</summary>
internal static class QuestTexts
{
    /// <summary>
    /// The numbers follow no order of declaration, so look through the whole class before giving
    /// one to a new text: 30 is in use a few lines below, while 19 and 20 don't occur.
    /// </summary>
    public static LocalizeString ReadyToMarry => Of(1, nameof(ReadyToMarry));
    public static LocalizeString ReadyToMarryNextSunday => Of(17, nameof(ReadyToMarryNextSunday));
    public static LocalizeString ItemsLeft => Of(2, nameof(ItemsLeft));
    public static LocalizeString Done => Of(3, nameof(Done));
    public static LocalizeString DoneWithReward => Of(30, nameof(DoneWithReward));

    // Quest panel
    public static LocalizeString Quests => Of(4, nameof(Quests));
    public static LocalizeString Claim => Of(5, nameof(Claim));
    public static LocalizeString DaysLeft => Of(6, nameof(DaysLeft));
    public static LocalizeString AnyTime => Of(7, nameof(AnyTime));
    public static LocalizeString Recipe => Of(8, nameof(Recipe));
    public static LocalizeString Experience => Of(9, nameof(Experience));
    public static LocalizeString NoQuests => Of(13, nameof(NoQuests));
    public static LocalizeString WillHelp => Of(14, nameof(WillHelp));
    public static LocalizeString WantsToTalkFirst => Of(16, nameof(WantsToTalkFirst));
    public static LocalizeString NowAt => Of(12, nameof(NowAt));
    public static LocalizeString InBag => Of(21, nameof(InBag));

    // Where to find a requested item
    public static LocalizeString StoredAt => Of(22, nameof(StoredAt));
    public static LocalizeString SoldAt => Of(23, nameof(SoldAt));
    public static LocalizeString FishedAt => Of(24, nameof(FishedAt));
    public static LocalizeString MadeAt => Of(25, nameof(MadeAt));
    public static LocalizeString GrowingAt => Of(29, nameof(GrowingAt));
    public static LocalizeString SeedsSoldAt => Of(26, nameof(SeedsSoldAt));
    public static LocalizeString SoldOnOtherDays => Of(27, nameof(SoldOnOtherDays));
    public static LocalizeString RodsSoldAt => Of(28, nameof(RodsSoldAt));

    // Wedding
    public static LocalizeString Wedding => Of(10, nameof(Wedding));
    public static LocalizeString WeddingNextSunday => Of(18, nameof(WeddingNextSunday));
    public static LocalizeString WeddingPlace => Of(11, nameof(WeddingPlace));

    // On the direction guide to a shop
    public static LocalizeString SellItems => Of(15, nameof(SellItems));

    /// <summary>
    /// Keeps the table name in one place. Done, for example, calls Of(3, "Done") and gets new
    /// LocalizeString(3, "Quest", "Done").
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Quest", name);
}
