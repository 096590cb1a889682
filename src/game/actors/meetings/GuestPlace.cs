using System.Numerics;
using core;
using environment;
using pawn;

namespace actor;

/// <summary>Finds her the place to talk with somebody from: before his counter, or else beside him, where both are seen.</summary>
internal static class GuestPlace
{
    // Then two heads don't touch, and nobody stands in a third one.
    private const float Beside = 1.9f;
    private const float Room = 1.7f;

    // Or her head would cover his.
    private const float Aside = 0.9f;

    // Then her head is below his.
    private const float Ahead = 2.2f;

    /// <summary>Null when he has neither: then she just walks up to him.</summary>
    public static Vector2? Near(ActorObject body, float reach) =>
        Near(body, reach, SystemLocator.ActorSystem.worldActors.Where(static one => one.IsSeen).Select(static one => one.Position));

    /// <summary>The same among others who stand or sit about.</summary>
    public static Vector2? Near(ActorObject body, float reach, IEnumerable<Vector2> others)
    {
        if (SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene) is not { } paths) return null;

        Vector2 his = body.Locomotion.Position;
        Vector2 side = GLOBAL.Player.Position.X < his.X ? -Vector2.UnitX : Vector2.UnitX;
        if (body.Animation.Posture == Posture.Sleep) side = body.Locomotion.FaceDirection.ToVector(); // or she would hide his face
        return BeforeCounter(paths, his + side * Aside, reach) ?? BeforeCounter(paths, his - side * Aside, reach)
            ?? BesideHim(paths, his, side * Beside, others) ?? BesideHim(paths, his, -side * Beside, others);
    }

    /// <summary>For those who sit in a row: nobody there has room beside him, and from here she hides nobody's face.</summary>
    public static Vector2? Before(ActorObject body)
    {
        Vector2 place = body.Locomotion.Position - Vector2.UnitY * Ahead;
        return SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)?.IsWalkable(place) == true ? place : null;
    }

    /// <summary>Something stands before him, and beyond it she still reaches him. Without a word she would walk round it.</summary>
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

    /// <summary>Also the way between the two has to be free: a wall would keep them apart.</summary>
    private static Vector2? BesideHim(PathGrid paths, Vector2 his, Vector2 way, IEnumerable<Vector2> others)
    {
        for (float share = 0.25f; share <= 1; share += 0.25f)
        {
            if (!paths.IsWalkable(his + way * share)) return null;
        }
        return others.Any(one => Vector2.Distance(one, his + way) < Room) ? null : his + way;
    }
}
