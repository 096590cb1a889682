namespace time;

/// <summary>
/// Opening hours of a place. The first entry for a weekday applies. On days without an entry, the place is open all day.
/// </summary>
public sealed class TimeSchedule
{
    /// <summary>Opening hours, including both minutes. They can't continue past midnight.</summary>
    public readonly record struct Entry(WeekdayFlags day, Time open, Time close)
    {
        /// <summary>Whether the place stays closed. Such an entry has a closing time before its opening time.</summary>
        public bool IsDayOff => close.IsBefore(open);
    }

    public Entry[] entries { get; init; } = [];

    public bool IsOpenNow(out Entry matched) => IsOpenAt(Time.Now, out matched);

    /// <summary>
    /// Whether the place is open at this time today. <paramref name="matched"/> is the entry that applies, or an empty one.
    /// </summary>
    public bool IsOpenAt(Time time, out Entry matched)
    {
        WeekdayFlags today = Date.Now.GetWeekday().ToFlag();
        foreach (Entry entry in entries)
        {
            if (!entry.day.HasFlag(today)) continue;
            matched = entry;
            return time.IsAtOrAfter(entry.open) && time.IsAtOrBefore(entry.close);
        }
        matched = default;
        return true;
    }
}
