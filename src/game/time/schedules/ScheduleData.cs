namespace time;

/// <summary>What somebody does on one day, hour after hour.</summary>
/// <param name="entries">At least one, in the order of their times.</param>
public sealed class ScheduleData(IReadOnlyList<ScheduleEntry> entries)
{
    /// <summary>Where he should be by now. The first entry also holds before its time has come.</summary>
    public ScheduleEntry CurrentEntry(Time now)
    {
        if (now.IsBefore(Time._3AM)) return entries[^1]; // the player is still up, and for the village it is yesterday's evening

        int next = 1;
        while (next < entries.Count && entries[next].time.IsAtOrBefore(now)) next++;
        return entries[next - 1];
    }
}
