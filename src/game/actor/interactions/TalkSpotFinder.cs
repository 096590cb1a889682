using System.Numerics;
using core;
using environment;
using pawn;

namespace actor;

/// <summary>
/// Finds a position for the player character near a villager: in front of his counter or, without one, beside him, so that both
/// are visible.
/// </summary>
internal static class TalkSpotFinder
{
    // Distance to the villager and least distance to others, so that no figures overlap.
    private const float Beside = 1.9f;
    private const float Room = 1.7f;

    // Sideways offset at a counter, so that the player character's head doesn't cover the villager's.
    private const float Aside = 0.9f;

    // Distance in front of a villager at which the player character's head is below his.
    private const float Ahead = 2.2f;

    /// <summary>
    /// Finds the position, or returns null if there is none. The player character then walks straight up to the villager.
    /// </summary>
    public static Vector2? Near(ActorObject body, float reach) =>
        Near(body, reach, SystemLocator.ActorSystem.worldActors.Where(static one => one.IsSeen).Select(static one => one.Position));

    /// <summary>Like the other overload, with the positions of the people to keep away from.</summary>
    public static Vector2? Near(ActorObject body, float reach, IEnumerable<Vector2> others)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene) is not { } paths) return null;

        Vector2 his = body.Locomotion.Position;
        Vector2 side = GLOBAL.Player.Position.X < his.X ? -Vector2.UnitX : Vector2.UnitX;
        if (body.Animation.Posture == Posture.Sleep) side = body.Locomotion.FaceDirection.ToVector(); // keeps the face visible
        return BeforeCounter(paths, his + side * Aside, reach) ?? BeforeCounter(paths, his - side * Aside, reach)
            ?? BesideHim(paths, his, side * Beside, others) ?? BesideHim(paths, his, -side * Beside, others);
    }

    /// <summary>
    /// Position in front of a villager who sits in a row, where there is no room beside him. Null if it isn't walkable.
    /// </summary>
    public static Vector2? Before(ActorObject body)
    {
        Vector2 place = body.Locomotion.Position - Vector2.UnitY * Ahead;
        return SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)?.IsWalkable(place) == true ? place : null;
    }

    /// <summary>
    /// The point itself or, if somebody stands there, a position beside him. Also the point itself if there is no room beside him,
    /// so that the player character can still walk through a narrow passage.
    /// </summary>
    public static Vector2 BesidePeople(Vector2 point)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene) is not { } paths) return point;

        Vector2[] people = [.. SystemLocator.ActorSystem.UprightPeople];
        Vector2[] covered = [.. people.Where(one => Vector2.Distance(one, point) < Room && IsOpen(paths, one, point - one))];
        if (covered.Length == 0) return point;

        Vector2 his = covered.MinBy(one => Vector2.DistanceSquared(one, point));
        Vector2 side = point.X < his.X ? -Vector2.UnitX : Vector2.UnitX;
        return BesideHim(paths, his, side * Beside, people) ?? BesideHim(paths, his, -side * Beside, people) ?? point;
    }

    /// <summary>
    /// Position across a counter from the villager, if it is within reach. Pathfinding alone would lead around the counter.
    /// </summary>
    private static Vector2? BeforeCounter(PathGrid paths, Vector2 his, float reach)
    {
        bool isCounter = false;
        for (float depth = paths.CellSize; depth < reach - paths.CellSize / 2; depth += paths.CellSize)
        {
            Vector2 place = his with { Y = his.Y - depth };
            if (!paths.IsWalkable(place)) isCounter = true;
            else if (isCounter) return place;
        }
        return null;
    }

    /// <summary>Position beside the villager. The straight line to it must be walkable, so that no wall separates the two.</summary>
    private static Vector2? BesideHim(PathGrid paths, Vector2 his, Vector2 way, IEnumerable<Vector2> others) =>
        !IsOpen(paths, his, way) || others.Any(one => Vector2.Distance(one, his + way) < Room) ? null : his + way;

    /// <summary>Whether no wall or furniture is on the straight line.</summary>
    private static bool IsOpen(PathGrid paths, Vector2 from, Vector2 way)
    {
        for (float share = 0.25f; share <= 1; share += 0.25f)
        {
            if (!paths.IsWalkable(from + way * share)) return false;
        }
        return true;
    }
}
