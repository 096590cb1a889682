using time;

namespace actor;

/// <summary>Validates the weekly schedules of villagers: one schedule for each day, and a spot in each place.</summary>
public static class ScheduleValidator
{
    public static IEnumerable<(string Field, string Fault)> Validate(NPCData person)
    {
        foreach (Weekday day in Enum.GetValues<Weekday>())
        {
            int plans = person.week.Count(plan => plan.Key.HasFlag(day.ToFlag()) && plan.Value.Length > 0);
            if (plans != 1) yield return ("week", $"needs one schedule for {day}, not {plans}");
        }
        foreach ((WeekdayFlags days, ScheduleEntry[] entries) in person.week)
        {
            for (int i = 0; i < entries.Length; i++)
            {
                string field = $"week.{days}[{i}]";
                if (i > 0 && !entries[i].time.IsAfter(entries[i - 1].time)) yield return (field, "is not later than the entry before it");
                if (entries[i].Place is not { layout: { } layout } place || layout.spots.ContainsKey(person.name)) continue;
                yield return (field, $"there is no spot for {person} in \"{place}\"");
            }
        }
    }
}
