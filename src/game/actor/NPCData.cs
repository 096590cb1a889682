using localization;
using time;

namespace actor;

/// <summary>Authored data of a villager.</summary>
public class NPCData : ActorData
{
    /// <summary>Display name, if it isn't the <see cref="ActorData.name"/>.</summary>
    public BilingualText? localizeName { get; init; }

    /// <summary>Whether the villager is there when a new game begins. The others arrive during the story.</summary>
    public bool includeFirstProcess { get; init; } = true;

    /// <summary>
    /// The bachelor whose family this villager belongs to, or null. If the player marries that bachelor, this villager moves in, too.
    /// </summary>
    public BachelorData? livesWith { get; init; }

    /// <summary>Schedules by weekday. Each entry says where the villager is from which time on.</summary>
    public Dictionary<WeekdayFlags, ScheduleEntry[]> week { get; init; } = [];

    public sealed override string Name => localizeName ?? name;

    /// <summary>The schedule for this weekday, or null.</summary>
    public ScheduleData? GetSchedule(Weekday day)
    {
        foreach ((WeekdayFlags days, ScheduleEntry[] entries) in week)
        {
            if (days.HasFlag(day.ToFlag())) return new ScheduleData(entries);
        }
        return null;
    }
}

/// <summary>A man whom the player can marry.</summary>
public sealed class BachelorData : NPCData
{
    /// <summary>The bachelor's profession, shown after his name on the phone.</summary>
    public required BilingualText work { get; init; }
}

/// <summary>A villager who makes demands on the player. Antagonists are lonely, proud or bored, never wicked.</summary>
public sealed class AntagonistData : NPCData;
