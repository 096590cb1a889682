/*
 * Builds a new LocalizeString at each access, from a fixed number and the property's own name as
 * key.
 */
using localization;

namespace player;

/// <summary>Date formats, from <c>content/text/Calendar.json</c>.</summary>
internal static class CalendarTexts
{
    public static LocalizeString Day => Of(1, nameof(Day));
    public static LocalizeString DayOfYear => Of(2, nameof(DayOfYear));

    private static LocalizeString Of(int key, string name) => new(key, "Calendar", name);
}
