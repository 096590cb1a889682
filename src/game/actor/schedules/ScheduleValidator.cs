using time;

namespace actor;

/// <summary>Validates the weekly schedules of villagers: one schedule for each day, and a spot in each place.</summary>
public static class ScheduleValidator
{
    public static IEnumerable<(string Field, string Fault)> Validate(NPCData npcData)
    {
        foreach (Weekday day in Enum.GetValues<Weekday>())
        {
            int scheduleCount = npcData.week.Count(schedule => schedule.Key.HasFlag(day.ToFlag()) && schedule.Value.Length > 0);
            if (scheduleCount != 1) yield return ("week", $"needs one schedule for {day}, not {scheduleCount}");
        }
        foreach ((WeekdayFlags days, ScheduleEntry[] entries) in npcData.week)
        {
            for (int i = 0; i < entries.Length; i++)
            {
                string field = $"week.{days}[{i}]";
                if (i > 0 && !entries[i].time.IsAfter(entries[i - 1].time)) yield return (field, "is not later than the entry before it");
                if (entries[i].Place is not { layout: { } layout } place || layout.spots.ContainsKey(npcData.name)) continue;
                yield return (field, $"there is no spot for {npcData} in \"{place}\"");
            }
        }
    }
}
