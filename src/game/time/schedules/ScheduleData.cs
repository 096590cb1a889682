namespace time;

/// <summary>Schedule of a villager for one day.</summary>
/// <param name="entries">At least one, sorted by time.</param>
public sealed class ScheduleData(IReadOnlyList<ScheduleEntry> entries)
{
    /// <summary>The entry that applies at this time. The first one also applies from 3:00 to its own time.</summary>
    public ScheduleEntry CurrentEntry(Time now)
    {
        if (now.IsBefore(Time._3AM)) return entries[^1]; // until 3:00, the evening's entry applies

        int next = 1;
        while (next < entries.Count && entries[next].time.IsAtOrBefore(now)) next++;
        return entries[next - 1];
    }
}
