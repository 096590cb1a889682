namespace time;

/// <summary>When a place is open. The first entry for a day of the week decides; a day without one is open all day.</summary>
public sealed class TimeSchedule
{
    /// <summary>Both minutes still count as open. No entry reaches past midnight.</summary>
    public readonly record struct Entry(WeekdayFlags day, Time open, Time close)
    {
        /// <summary>It closes before it opens.</summary>
        public bool IsDayOff => close.IsBefore(open);
    }

    public Entry[] entries { get; init; } = [];

    public bool IsOpenNow(out Entry matched) => IsOpenAt(Time.Now, out matched);

    /// <summary>Whether it is open at this time of today. <paramref name="matched"/> is the entry that said so, or an empty one.</summary>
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
