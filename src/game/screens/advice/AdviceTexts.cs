using localization;

namespace screens;

/// <summary>
/// Texts of the advice, from <c>content/text/Advice.json</c>. Their numbers are bits in saved games, which say what the player knows:
/// never change a number, nor give that of removed advice to another.
/// </summary>
internal static class AdviceTexts
{
    /// <summary>The largest number: the bits have to fit into a positive <c>int</c>.</summary>
    public const int MaxKey = 30;

    public static LocalizeString UnreadMessage => Of(1, nameof(UnreadMessage));
    public static LocalizeString AnswerMessage => Of(2, nameof(AnswerMessage));
    public static LocalizeString ClaimReward => Of(3, nameof(ClaimReward));
    public static LocalizeString Buy => Of(4, nameof(Buy));
    public static LocalizeString Sell => Of(5, nameof(Sell));
    public static LocalizeString FullBag => Of(6, nameof(FullBag));
    public static LocalizeString SplitStack => Of(7, nameof(SplitStack));
    public static LocalizeString GiveWantedItem => Of(8, nameof(GiveWantedItem));
    public static LocalizeString Wishes => Of(9, nameof(Wishes));
    public static LocalizeString ReplaceWishes => Of(10, nameof(ReplaceWishes));
    public static LocalizeString Ride => Of(11, nameof(Ride));
    public static LocalizeString Haircut => Of(12, nameof(Haircut));
    public static LocalizeString Recipes => Of(13, nameof(Recipes));
    public static LocalizeString Harvest => Of(15, nameof(Harvest));
    public static LocalizeString Chest => Of(16, nameof(Chest));
    public static LocalizeString DressUp => Of(21, nameof(DressUp));
    public static LocalizeString ImpatientAntagonist => Of(22, nameof(ImpatientAntagonist));
    public static LocalizeString GiftRefused => Of(23, nameof(GiftRefused));
    public static LocalizeString DeliverQuestItem => Of(25, nameof(DeliverQuestItem));
    public static LocalizeString Work => Of(24, nameof(Work));

    private static LocalizeString Of(int key, string name) => new(key, "Advice", name);
}
