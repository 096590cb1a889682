using System.Numerics;

namespace environment;

/// <summary>
/// A way out of a place: a door in a wall, or the end of a street. Lengths are in drawing units. Whether it lets her
/// through is decided by the <see cref="SceneGate"/> that is put up there.
/// </summary>
public sealed class PlaceDoor
{
    // She arrives a cell and a half from the threshold, and only at half a cell the gate notices her.
    internal const float TriggerDepth = 8;
    private const float FrontDistance = 24;

    private const float PersonHeight = 110;
    private const float PersonWidth = 28;

    public required SceneData to { get; init; }

    /// <summary>How far it is, for whoever looks for the shortest way through the village.</summary>
    public int steps { get; init; } = 1;

    /// <summary>Whether steering her into it leads through. Into the open any step over the threshold does.</summary>
    public bool isDirect { get; init; }

    /// <summary>The middle of its threshold, where the free cells end. It and what follows only count where there is a layout.</summary>
    public Vector2 at { get; init; }
    public DoorSide leads { get; init; }
    public float width { get; init; }

    /// <summary>Where she stands when she has come through, and whoever wants to go through walks to.</summary>
    internal Vector2 Front => at - Outward * FrontDistance;

    /// <summary>Where the gate notices her.</summary>
    internal Vector2 Threshold => at - Outward * TriggerDepth;

    /// <summary>Where whoever goes through is out of sight: behind the wall, or beyond the edge of the screen.</summary>
    internal Vector2 Beyond => at + Outward * leads switch
    {
        DoorSide.Up => 1,
        DoorSide.Down => PersonHeight,
        _ => PersonWidth,
    };

    /// <summary>The cells between the threshold and where she stands when she has come through.</summary>
    internal IEnumerable<GridPoint> Cells
    {
        get
        {
            Vector2 along = (Vector2.One - Vector2.Abs(Outward)) * (width / 2 - 1);
            (int left, int low) = WalkMap.CellAt(Vector2.Min(Threshold, Front) - along);
            (int right, int high) = WalkMap.CellAt(Vector2.Max(Threshold, Front) + along);
            return
                from x in Enumerable.Range(left, right - left + 1)
                from y in Enumerable.Range(low, high - low + 1)
                select new GridPoint(x, y);
        }
    }

    internal Vector2 Outward => leads switch
    {
        DoorSide.Up => Vector2.UnitY,
        DoorSide.Down => -Vector2.UnitY,
        DoorSide.Left => -Vector2.UnitX,
        DoorSide.Right => Vector2.UnitX,
        _ => throw new ArgumentOutOfRangeException(nameof(leads), leads, null),
    };
}

/// <summary>Which way one goes through a door, on the screen.</summary>
public enum DoorSide { Up, Down, Left, Right }
