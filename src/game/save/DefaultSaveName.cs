using localization;
using time;
using userInterface;

namespace save;

/// <summary>The name that the game proposes for a save, such as "Day 12, Kenanga Lane".</summary>
internal static class DefaultSaveName
{
    private const string Separator = ", ";

    /// <param name="day">The day on which the game continues.</param>
    /// <param name="street">Name of the street where the player character sleeps.</param>
    public static string Create(Date day, string street) => GetDayText(day) + Separator + street;

    /// <summary>Whether a name was proposed for a save of this day, in any language.</summary>
    public static bool Matches(string name, Date day) => Enum.GetValues<Locale>()
        .Any(language => name.StartsWith(GetDayText(day, language) + Separator, StringComparison.Ordinal));

    public static string GetDayText(Date day) => GetDayText(day, Localization.CurrentLocale);

    private static string GetDayText(Date day, Locale language)
    {
        LocalizeString dayOfStory = MenuTexts.DayOfStory;
        Localization.TryGet(language, dayOfStory.keyID, dayOfStory.group, out string text, $"{day.GetDayOfStory()}");
        return text;
    }
}
