using System.Numerics;

namespace environment;

/// <summary>
/// A door to a neighbouring place, as defined in the content: an opening in a wall, or the end of a street. Lengths are in drawing
/// units. In the scene, a <see cref="SceneGate"/> opens the door or tells the player why it stays closed.
/// </summary>
public sealed class PlaceDoor
{
    // Distances from the threshold. The player character arrives in front of the trigger area, or she would go straight back.
    internal const float TriggerDepth = 8;
    private const float FrontDistance = 24;

    private const float PersonHeight = 110;
    private const float PersonWidth = 28;

    public required SceneData to { get; init; }

    /// <summary>Distance to the other place. Used to find the shortest route.</summary>
    public int steps { get; init; } = 1;

    /// <summary>
    /// Whether the player can go through by steering into the door, without a tap. For doors to streets and squares, every step
    /// over the threshold counts anyway.
    /// </summary>
    public bool isDirect { get; init; }

    /// <summary>
    /// Middle of the threshold, where the walkable cells end. This and the following properties are only used if the place has a
    /// layout.
    /// </summary>
    public Vector2 at { get; init; }
    public DoorSide leads { get; init; }
    public float width { get; init; }

    /// <summary>Position where people arrive, and to which they walk before they go through.</summary>
    internal Vector2 Front => at - Outward * FrontDistance;

    /// <summary>Position at which the door notices the player character, just inside the threshold.</summary>
    internal Vector2 TriggerPoint => at - Outward * TriggerDepth;

    /// <summary>Position where a person who has gone through is hidden: behind the wall, or beyond the edge of the screen.</summary>
    internal Vector2 HiddenPosition
    {
        get
        {
            float distance = leads switch
            {
                DoorSide.Up => 1, // the wall hides a person at once
                DoorSide.Down => PersonHeight,
                _ => PersonWidth,
            };
            return at + distance * Outward;
        }
    }

    /// <summary>Cells from <see cref="TriggerPoint"/> to <see cref="Front"/>, over the whole width.</summary>
    internal IEnumerable<GridPoint> Cells
    {
        get
        {
            Vector2 along = (Vector2.One - Vector2.Abs(Outward)) * (width / 2 - 1);
            (int left, int bottom) = WalkMap.CellAt(Vector2.Min(TriggerPoint, Front) - along);
            (int right, int top) = WalkMap.CellAt(Vector2.Max(TriggerPoint, Front) + along);
            return
                from x in Enumerable.Range(left, right - left + 1)
                from y in Enumerable.Range(bottom, top - bottom + 1)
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
