using environment;

namespace time;

/// <summary>Where a villager is from this time on: at a position of his own in a place, or at an activity.</summary>
public readonly record struct ScheduleEntry(Time time, SceneData? scene, ActivityData? activityData)
{
    /// <summary>The place, or null if the villager is at home, where he isn't visible.</summary>
    public SceneData? Place => scene ?? activityData?.scene;

    /// <summary>Reads an entry as written in the content: 07:30 Toko Furniture, or 12:00 Meja Warteg.</summary>
    public static ScheduleEntry Parse(string text, ContentNames names)
    {
        string[] parts = text.Split(' ', 2);
        if (parts.Length < 2) throw new FormatException($"\"{text}\" is not a time and a place like 07:30 Toko Furniture");

        Time time = Time.Parse(parts[0]);
        ActivityData? activity = names.Find<ActivityData>(parts[1]);
        return new ScheduleEntry(time, activity is null ? names.Get<SceneData>(parts[1]) : null, activity);
    }
}
