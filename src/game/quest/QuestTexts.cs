using localization;

namespace quest;

/// <summary>Texts about quests that the code uses, from <c>content/text/Quest.json</c>.</summary>
internal static class QuestTexts
{
    public static LocalizeString ReadyToMarry => Of(1, nameof(ReadyToMarry));
    public static LocalizeString ReadyToMarryNextSunday => Of(17, nameof(ReadyToMarryNextSunday));
    public static LocalizeString StillWanted => Of(2, nameof(StillWanted));
    public static LocalizeString Done => Of(3, nameof(Done));
    public static LocalizeString DoneForReward => Of(30, nameof(DoneForReward));

    // Quest panel
    public static LocalizeString Quests => Of(4, nameof(Quests));
    public static LocalizeString Claim => Of(5, nameof(Claim));
    public static LocalizeString DaysLeft => Of(6, nameof(DaysLeft));
    public static LocalizeString AnyTime => Of(7, nameof(AnyTime));
    public static LocalizeString Recipe => Of(8, nameof(Recipe));
    public static LocalizeString Experience => Of(9, nameof(Experience));
    public static LocalizeString NoQuests => Of(13, nameof(NoQuests));
    public static LocalizeString Helps => Of(14, nameof(Helps));
    public static LocalizeString AsksFirst => Of(16, nameof(AsksFirst));
    public static LocalizeString NowAt => Of(12, nameof(NowAt));
    public static LocalizeString InBag => Of(21, nameof(InBag));

    // Where to find a requested item
    public static LocalizeString PutBy => Of(22, nameof(PutBy));
    public static LocalizeString Sold => Of(23, nameof(Sold));
    public static LocalizeString Caught => Of(24, nameof(Caught));
    public static LocalizeString Made => Of(25, nameof(Made));
    public static LocalizeString Growing => Of(29, nameof(Growing));
    public static LocalizeString Grown => Of(26, nameof(Grown));
    public static LocalizeString OtherDay => Of(27, nameof(OtherDay));
    public static LocalizeString RodSold => Of(28, nameof(RodSold));

    // Wedding
    public static LocalizeString Wedding => Of(10, nameof(Wedding));
    public static LocalizeString WeddingNextSunday => Of(18, nameof(WeddingNextSunday));
    public static LocalizeString WeddingPlace => Of(11, nameof(WeddingPlace));

    // On the direction guide to a shop
    public static LocalizeString SellThings => Of(15, nameof(SellThings));

    private static LocalizeString Of(int key, string name) => new(key, "Quest", name);
}
