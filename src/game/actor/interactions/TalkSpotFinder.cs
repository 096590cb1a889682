using System.Numerics;
using core;
using environment;
using pawn;

namespace actor;

/// <summary>Finds a position for the player character near a villager: at his counter or beside him, so that both are visible.</summary>
internal static class TalkSpotFinder
{
    // Distances in world units: to the villager, and the smallest one to others, so that no figures overlap.
    private const float SideDistance = 1.9f;
    private const float MinDistanceToOthers = 1.7f;

    // Sideways offset at a counter, so that the player character's head doesn't cover the villager's.
    private const float CounterSideOffset = 0.9f;

    // Distance in front of a villager at which the player character's head is below his.
    private const float FrontDistance = 2.2f;

    /// <summary>
    /// Finds the position, or returns null if there is none: the caller then lets the player character walk straight up to the
    /// villager. Beyond a counter, it is at most <paramref name="maxDistance"/> in front of him.
    /// </summary>
    public static Vector2? Find(ActorObject body, float maxDistance) => Find(
        body, maxDistance,
        from villager in SystemLocator.ActorSystem.worldActors where villager.IsVisible select villager.Position);

    /// <summary>
    /// Finds the position, away from the people at <paramref name="otherPositions"/>, or returns null if there is none.
    /// </summary>
    public static Vector2? Find(ActorObject body, float maxDistance, IEnumerable<Vector2> otherPositions)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene) is not { } pathGrid) return null;

        Vector2 villagerPosition = body.Locomotion.Position;
        Vector2 side = GLOBAL.Player.Position.X < villagerPosition.X ? -Vector2.UnitX : Vector2.UnitX;
        if (body.Animation.Posture == Posture.Sleep) side = body.Locomotion.FaceDirection.ToVector(); // keeps the face visible
        return FindAcrossCounter(pathGrid, villagerPosition + side * CounterSideOffset, maxDistance)
            ?? FindAcrossCounter(pathGrid, villagerPosition - side * CounterSideOffset, maxDistance)
            ?? FindBeside(pathGrid, villagerPosition, side * SideDistance, otherPositions)
            ?? FindBeside(pathGrid, villagerPosition, -side * SideDistance, otherPositions);
    }

    /// <summary>
    /// Position in front of a villager who sits in a row, where there is no room beside him. Null if it isn't walkable.
    /// </summary>
    public static Vector2? FindInFront(ActorObject body)
    {
        Vector2 spot = body.Locomotion.Position - Vector2.UnitY * FrontDistance;
        return SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)?.IsWalkable(spot) == true ? spot : null;
    }

    /// <summary>
    /// The point itself or, if a villager stands there, a position beside him. Also the point itself if there is no room beside him,
    /// so that the player character can still walk through a narrow passage.
    /// </summary>
    public static Vector2 BesidePeople(Vector2 point)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene) is not { } pathGrid) return point;

        Vector2[] people = [.. SystemLocator.ActorSystem.UprightPeople];
        Vector2[] peopleAtPoint = [.. people.Where(IsAtPoint)];
        if (peopleAtPoint.Length == 0) return point;

        Vector2 nearest = peopleAtPoint.MinBy(person => Vector2.DistanceSquared(person, point));
        Vector2 side = point.X < nearest.X ? -Vector2.UnitX : Vector2.UnitX;
        return FindBeside(pathGrid, nearest, side * SideDistance, people)
            ?? FindBeside(pathGrid, nearest, -side * SideDistance, people)
            ?? point;

        bool IsAtPoint(Vector2 person) =>
            Vector2.Distance(person, point) < MinDistanceToOthers && IsOpen(pathGrid, person, point - person);
    }

    /// <summary>
    /// First free position below <paramref name="start"/> and beyond an obstacle, usually a counter. Null if there is none within
    /// <paramref name="maxDistance"/>. Pathfinding alone would lead around the counter.
    /// </summary>
    private static Vector2? FindAcrossCounter(PathGrid pathGrid, Vector2 start, float maxDistance)
    {
        bool hasCrossedObstacle = false;
        for (float depth = pathGrid.CellSize; depth < maxDistance - pathGrid.CellSize / 2; depth += pathGrid.CellSize)
        {
            Vector2 spot = start with { Y = start.Y - depth };
            if (!pathGrid.IsWalkable(spot)) hasCrossedObstacle = true;
            else if (hasCrossedObstacle) return spot;
        }
        return null;
    }

    /// <summary>Position beside the villager. The straight line to it must be walkable, so that no wall separates the two.</summary>
    private static Vector2? FindBeside(PathGrid pathGrid, Vector2 villagerPosition, Vector2 offset, IEnumerable<Vector2> otherPositions)
    {
        Vector2 spot = villagerPosition + offset;
        bool isTaken = otherPositions.Any(other => Vector2.Distance(other, spot) < MinDistanceToOthers);
        return !isTaken && IsOpen(pathGrid, villagerPosition, offset) ? spot : null;
    }

    /// <summary>Whether no wall or furniture is on the straight line.</summary>
    private static bool IsOpen(PathGrid pathGrid, Vector2 from, Vector2 offset)
    {
        for (float fraction = 0.25f; fraction <= 1; fraction += 0.25f)
        {
            if (!pathGrid.IsWalkable(from + offset * fraction)) return false;
        }
        return true;
    }
}
