using System.Numerics;
using core;
using environment;
using time;

namespace actor;

/// <summary>Chooses the spot for an entry of a villager's schedule, so that no two villagers stand in the same spot.</summary>
internal sealed class StandingSpotFinder(IReadOnlyCollection<WorldNpcActor> villagers)
{
    // Smallest distance between villagers, the width of two heads.
    private const float Gap = 1.7f;
    private const int StepsAside = 5;

    private static readonly Vector2[] s_ways =
        [new(1, 0), new(-1, 0), new(1, -1), new(-1, -1), new(1, 1), new(-1, 1), new(0, -1), new(0, 1)];

    public Whereabouts For(WorldNpcActor villager, ScheduleEntry entry)
    {
        ActivityData? activity = IsAtHome((NPCData)villager.Data, entry) ? GLOBAL.HusbandAtHome : entry.activityData;
        if ((activity?.scene ?? entry.scene) is not { } place) return default;

        PlaceSpot? spot = FindSeat(villager, activity) ?? place.layout?.spots.GetValueOrDefault(villager.Data.name);
        Vector2 wanted = spot is null ? place.defaultSpawnPosition : spot.Foot;
        Vector2 position = MakeRoom(villager, place, wanted);
        Posture posture = position == wanted && spot is not null ? spot.posture : Posture.Stand;
        return new Whereabouts(place, position, spot?.looks ?? default, posture);
    }

    /// <summary>
    /// Whether the villager is in the player's home at that time. This applies to her husband, and to his family until bedtime,
    /// the last entry of their day. All of them have breakfast there, even when their schedules already name another place.
    /// </summary>
    private static bool IsAtHome(NPCData villager, ScheduleEntry entry)
    {
        bool isBreakfast = entry.time.IsAtOrBefore(Time._6AM);
        if (villager == GLOBAL.Husband) return entry.Place is null || isBreakfast;

        bool isBedtime = villager.week.Values.Any(day => day.LastOrDefault() == entry);
        bool isUp = isBreakfast || (entry.Place is null && !isBedtime);
        return isUp && villager.livesWith is { } man && man == GLOBAL.Husband;
    }

    private PlaceSpot? FindSeat(WorldNpcActor villager, ActivityData? activity)
    {
        PlaceSpot[] free = [.. activity?.nodes.Where(seat => !IsTaken(villager, activity.scene!, seat.Foot)) ?? []];
        return free.Length > 0 ? Stage.Current.Random.Pick(free) : null;
    }

    /// <summary>The preferred position, or a free one nearby if a villager or an obstacle is there.</summary>
    private Vector2 MakeRoom(WorldNpcActor villager, SceneData place, Vector2 wanted)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(place) is not { } paths) return wanted;

        IEnumerable<Vector2> aside = from step in Enumerable.Range(1, StepsAside) from way in s_ways select wanted + way * step * Gap;
        return aside.Prepend(wanted).Where(point => paths.IsWalkable(point) && !IsTaken(villager, place, point)).FirstOrDefault(wanted);
    }

    private bool IsTaken(WorldNpcActor villager, SceneData place, Vector2 point) =>
        villagers.Any(other => other != villager && other.Goal.Scene == place && Vector2.Distance(other.Goal.Position, point) < Gap);
}
