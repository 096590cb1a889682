/*
 * Maps enum values and dates to what the player sees. Words come from GLOBAL.LocalizeData, date
 * patterns from CalendarTexts and pictures from the sprite library. Texts that outlive a change of
 * language, such as gains and short dates, go through TranslationTracker with a function that
 * builds them again.
 */
using asset;
using core;
using economy;
using item;
using localization;
using time;

namespace player;

/// <summary>Labels, icons and sprite tags for stats, skills, dates and currencies.</summary>
public static class LabelExtensions
{
    /// <summary>
    /// GLOBAL.LocalizeData starts as null, so it must be assigned before this or any other label is
    /// requested.
    /// </summary>
    public static string GetStatLabel(this StatType stat) => GLOBAL.LocalizeData.GetLabel(stat);
    public static string GetSkillLabel(this SkillType skill) => GLOBAL.LocalizeData.GetLabel(skill);

    /// <summary>Text for a notification about a gain. It is translated anew if the language changes before it is read.</summary>
    public static string GetGainText(this StatType stat, string gain) =>
        TranslationTracker.Alter(stat.GetStatLabel(), label => $"{stat.GetStatSpriteTag()}{label} {gain}");

    /// <inheritdoc cref="GetGainText(StatType, string)"/>
    public static string GetGainText(this SkillType skill, string gain) =>
        TranslationTracker.Alter(skill.GetSkillLabel(), label => $"{skill.SkillSpriteTag()}{label} {gain}");

    /// <summary>Where this stat can be trained.</summary>
    public static string GetTrainingPlace(this StatType stat) => GLOBAL.LocalizeData.statSchool[stat];

    /// <summary>Where this skill can be practised.</summary>
    public static string GetTrainingPlace(this SkillType skill) => GLOBAL.LocalizeData.skillSchool[skill];

    public static string GetWeekdayLabel(this Weekday day) => GLOBAL.LocalizeData.GetLabel(day);
    public static string GetMonthLabel(this Month month) => GLOBAL.LocalizeData.GetLabel(month);
    public static string GetDayPhaseLabel(this DayPhase phase) => GLOBAL.LocalizeData.GetLabel(phase);
    public static string GetKindLabel(this ItemType kind) => GLOBAL.LocalizeData.GetLabel(kind);

    /// <summary>Date as in the calendar. The year is left out in the first year of the game.</summary>
    public static string GetDateLabel(this Date day)
    {
        // Both words are looked up first because the two formats below share them.
        string weekday = day.GetWeekday().GetWeekdayLabel(), month = day.month.GetMonthLabel();
        // The formats take weekday, date and month in this order, and the longer one adds the
        // year. If the game starts in year 1, a day in year 1 uses Day and one in year 2 uses
        // DayOfYear.
        return day.year == Date.DayOne.year
            ? CalendarTexts.Day.GetText(weekday, $"{day.date}", month)
            : CalendarTexts.DayOfYear.GetText(weekday, $"{day.date}", month, $"{day.year}");
    }

    /// <summary>Short date as on the phone, such as "Jum, 12 Jan".</summary>
    public static string GetShortDateLabel(this Date day) => TranslationTracker.Track(
        $"{day.GetWeekday().GetWeekdayLabel()[..3]}, {day.date} {day.month.GetMonthLabel()[..3]}", () => day.GetShortDateLabel());

    /// <summary>
    /// Returns markup to be put inside a text, as GetGainText does in front of the label. A stat
    /// without a case gives its enum name, so that the text shows a word instead of failing.
    /// </summary>
    public static string GetStatSpriteTag(this StatType stat) => stat switch
    {
        StatType.Beauty => "<sprite=0>",
        StatType.Fitness => "<sprite=13>",
        StatType.Communication => "<sprite=14>",
        StatType.Intelligence => "<sprite=15>",
        _ => stat.ToString(),
    };

    /// <summary>
    /// A new skill needs a case here and in SkillIcon: without them, its name appears in place of
    /// the tag, and its icon is null.
    /// </summary>
    public static string SkillSpriteTag(this SkillType skill) => skill switch
    {
        SkillType.Fishing => "<sprite=12>",
        SkillType.Gardening => "<sprite=1>",
        SkillType.Cooking => "<sprite=2>",
        SkillType.Crafting => "<sprite=3>",
        _ => skill.ToString(),
    };

    /// <summary>
    /// Falls back to the enum name, like the tags above.
    /// </summary>
    public static string CurrencySpriteTag(this Currency currency) => currency switch
    {
        Currency.Money => "<sprite=4>",
        Currency.Ticket => "<sprite=5>",
        _ => currency.ToString(),
    };

    /// <summary>
    /// Unlike the tags, an unknown stat gives null here, so callers have to accept a missing
    /// picture. QuestRewardView passes it on as the icon of a reward.
    /// </summary>
    public static Picture? StatIcon(this StatType stat) => stat switch
    {
        StatType.Beauty => GLOBAL.SpriteLibrary.beauty,
        StatType.Fitness => GLOBAL.SpriteLibrary.fitness,
        StatType.Communication => GLOBAL.SpriteLibrary.communication,
        StatType.Intelligence => GLOBAL.SpriteLibrary.intelligence,
        _ => null,
    };

    /// <summary>
    /// Null for a skill without a case, as with stats.
    /// </summary>
    public static Picture? SkillIcon(this SkillType skill) => skill switch
    {
        SkillType.Fishing => GLOBAL.SpriteLibrary.fishing,
        SkillType.Gardening => GLOBAL.SpriteLibrary.gardening,
        SkillType.Cooking => GLOBAL.SpriteLibrary.cooking,
        SkillType.Crafting => GLOBAL.SpriteLibrary.crafting,
        _ => null,
    };
}
