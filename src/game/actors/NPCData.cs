using localization;
using time;

namespace actor;

/// <summary>One of the villagers. Those whom she can marry, and those who make demands, have a kind of their own.</summary>
public class NPCData : ActorData
{
    /// <summary>What the player calls him, if not by his <see cref="ActorData.name"/>.</summary>
    public Wording? localizeName { get; init; }

    /// <summary>Whether he is there when a new game begins. The others come with a story.</summary>
    public bool includeFirstProcess { get; init; } = true;

    /// <summary>Whose family he is. Whoever marries that man has them both in her house.</summary>
    public BachelorData? livesWith { get; init; }

    /// <summary>Where he is from which minute on, for each day of the week.</summary>
    public Dictionary<WeekdayFlags, ScheduleEntry[]> week { get; init; } = [];

    public sealed override string Name => localizeName ?? name;

    /// <summary>His plan for this day, if he has one.</summary>
    public ScheduleData? GetSchedule(Weekday day)
    {
        foreach ((WeekdayFlags days, ScheduleEntry[] entries) in week)
        {
            if (days.HasFlag(day.ToFlag())) return new ScheduleData(entries);
        }
        return null;
    }
}

/// <summary>One of the men whom she can fall in love with.</summary>
public sealed class BachelorData : NPCData
{
    /// <summary>What he does for a living: on his page Dinda reports where that of others tells who they are.</summary>
    public required Wording work { get; init; }
}

/// <summary>One of those who make demands on her. They are lonely, proud or bored, never wicked.</summary>
public sealed class AntagonistData : NPCData;
