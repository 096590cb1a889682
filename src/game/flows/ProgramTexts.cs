using core;
using cutscene;
using dialog;
using environment;
using item;
using localization;
using minigame;
using online;
using outfit;
using phone;
using player;
using quest;
using relation;
using save;
using screens;
using userInterface;

namespace flows;

/// <summary>
/// All texts that are used in code. Each class listed here holds those of one file in <c>content/text</c>. Add new ones to the list.
/// </summary>
internal static class ProgramTexts
{
    private static readonly Type[] s_classes =
    [
        typeof(AdviceTexts), typeof(AppTexts), typeof(BagTexts), typeof(CalendarTexts), typeof(HomeTexts), typeof(LeftOutTexts),
        typeof(LoadingTips), typeof(MenuTexts), typeof(OnlineTexts), typeof(PhoneTexts), typeof(ProfileTexts), typeof(QuestTexts),
        typeof(RecipeTexts), typeof(RelationTexts), typeof(SaveTexts), typeof(ShopTexts), typeof(StoryTexts), typeof(TalkTexts),
        typeof(TrainingTexts), typeof(WardrobeTexts),
    ];

    private static readonly ILookup<string, LocalizeString> s_texts = s_classes
        .SelectMany(static texts => texts.GetProperties())
        .Select(static text => (LocalizeString)text.GetValue(null)!)
        .ToLookup(static text => text.group);

    /// <summary>Names of the files.</summary>
    public static IEnumerable<string> Groups => s_texts.Select(static group => group.Key);

    /// <summary>Mistakes in one of the files: missing texts, and texts that the game never shows.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(LocaleStringGroup group)
    {
        foreach (LocalizeString text in s_texts[group.Name].Where(text => !group.Texts.ContainsKey(text.keyID)))
        {
            yield return ($"texts.{text.keyID}", $"is missing. The game calls it {text.name}");
        }
        foreach (int number in group.Texts.Keys.Except(s_texts[group.Name].Select(static text => text.keyID)))
        {
            yield return ($"texts.{number}", "is never shown: the game does not know this number");
        }
    }
}
