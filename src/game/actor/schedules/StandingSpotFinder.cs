using System.Numerics;
using core;
using environment;
using time;

namespace actor;

/// <summary>Chooses the spot for an entry of a villager's schedule, so that no two villagers stand in the same spot.</summary>
internal sealed class StandingSpotFinder(IReadOnlyCollection<WorldNpcActor> villagers)
{
    // Smallest distance between villagers, in world units: the width of two heads.
    private const float MinDistance = 1.7f;

    // Number of such distances within which another position is searched in each direction.
    private const int MaxSteps = 5;

    private static readonly Vector2[] s_directions =
        [new(1, 0), new(-1, 0), new(1, -1), new(-1, -1), new(1, 1), new(-1, 1), new(0, -1), new(0, 1)];

    public Whereabouts FindSpot(WorldNpcActor villager, ScheduleEntry entry)
    {
        ActivityData? activity = IsAtHome((NPCData)villager.Data, entry) ? GLOBAL.HusbandHomeActivity : entry.activityData;
        if ((activity?.scene ?? entry.scene) is not { } place) return default;

        PlaceSpot? spot = FindSeat(villager, activity) ?? place.layout?.spots.GetValueOrDefault(villager.Data.name);
        Vector2 preferredPosition = spot is null ? place.defaultSpawnPosition : spot.Foot;
        Vector2 position = FindFreePosition(villager, place, preferredPosition);
        Posture posture = position == preferredPosition && spot is not null ? spot.posture : Posture.Stand;
        return new Whereabouts(place, position, spot?.looks ?? default, posture);
    }

    /// <summary>
    /// Whether the villager is in the player's home at that time. This applies to the husband, and to his family until bedtime,
    /// the last entry of their day. All of them have breakfast there, even when their schedules already name another place.
    /// </summary>
    private static bool IsAtHome(NPCData villager, ScheduleEntry entry)
    {
        bool isBreakfast = entry.time.IsAtOrBefore(Time._6AM);
        if (villager == GLOBAL.Husband) return entry.Place is null || isBreakfast;

        bool isBedtime = villager.week.Values.Any(day => day.LastOrDefault() == entry);
        bool isAwake = isBreakfast || (entry.Place is null && !isBedtime);
        return isAwake && villager.livesWith is { } bachelor && bachelor == GLOBAL.Husband;
    }

    private PlaceSpot? FindSeat(WorldNpcActor villager, ActivityData? activity)
    {
        PlaceSpot[] freeSeats = [.. activity?.nodes.Where(seat => !IsTaken(villager, activity.scene!, seat.Foot)) ?? []];
        return freeSeats.Length > 0 ? Stage.Current.Random.Pick(freeSeats) : null;
    }

    /// <summary>The preferred position, or a free one nearby if a villager or an obstacle is there.</summary>
    private Vector2 FindFreePosition(WorldNpcActor villager, SceneData place, Vector2 preferredPosition)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(place) is not { } pathGrid) return preferredPosition;

        IEnumerable<Vector2> nearbyPositions =
            from step in Enumerable.Range(1, MaxSteps)
            from direction in s_directions
            select preferredPosition + direction * step * MinDistance;
        return nearbyPositions.Prepend(preferredPosition)
            .FirstOrDefault(point => pathGrid.IsWalkable(point) && !IsTaken(villager, place, point), preferredPosition);
    }

    private bool IsTaken(WorldNpcActor villager, SceneData place, Vector2 point) => villagers.Any(other =>
        other != villager && other.Goal.Scene == place && Vector2.Distance(other.Goal.Position, point) < MinDistance);
}
