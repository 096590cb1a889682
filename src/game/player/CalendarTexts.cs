using localization;

namespace player;

/// <summary>How a day is written: the texts of <c>content/text/Calendar.json</c>, by name.</summary>
internal static class CalendarTexts
{
    public static LocalizeString Day => Of(1, nameof(Day));
    public static LocalizeString DayOfYear => Of(2, nameof(DayOfYear));

    private static LocalizeString Of(int key, string name) => new(key, "Calendar", name);
}
