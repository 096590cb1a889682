using System.Numerics;
using minigame;
using time;

namespace environment;

/// <summary>
/// Layout of a place: its objects, and where people can walk. Lengths are in drawing units from the lower left corner, y up. All
/// places have the same height, which fills the screen.
/// </summary>
public sealed class PlaceLayout
{
    private const float PlaceHeight = 25 * WalkMap.CellSize;

    /// <summary>Position of the player character if she doesn't arrive through a gate.</summary>
    public required Vector2 start { get; init; }

    /// <summary>Colour of the light over the day: "Outdoors" or "Indoors".</summary>
    public required Gradient light { get; init; }

    /// <summary>Picture of the whole ground. Only outdoor places have one.</summary>
    public Picture? ground { get; init; }

    /// <summary>Floors and walls. Only indoor places have them.</summary>
    public PlaceRoom? room { get; init; }

    /// <summary>Positions of villagers whose schedules bring them here, by their names.</summary>
    public Dictionary<string, PlaceSpot> spots { get; init; } = [];

    /// <summary>
    /// Named positions for cutscenes, such as "her bed" or "the counter". Cutscenes can use <see cref="spots"/>, too. Positions
    /// for a single cutscene are defined in its own file.
    /// </summary>
    public Dictionary<string, PlaceSpot> marks { get; init; } = [];

    /// <summary>People without a schedule, who are never in another place.</summary>
    public PlaceMob[] mobs { get; init; } = [];

    public required PlaceObject[] things { get; init; } = [];

    public FishingSpot? fishing { get; init; }

    /// <summary>
    /// Map of the ground, top row first: a dot is a free cell, a # a blocked one. The ground lies between the lower edge of the place
    /// and its back wall. The wall, or the sky, has no cells.
    /// </summary>
    public required string[] walk { get; init; } = [];

    /// <summary>
    /// Whether <see cref="walk"/> stays valid during the game. If false, paths are calculated from the items on the place's grid.
    /// </summary>
    public bool manualPath { get; init; } = true;

    /// <summary>Whether the place lies outdoors: it is a street, a square or a garden.</summary>
    public bool IsUnderOpenSky => ground is not null;

    /// <summary>Size of the place in world units.</summary>
    public Vector2 Size => new Vector2(Map.Width * WalkMap.CellSize, PlaceHeight) / WorldDrawable.DrawingUnits;

    /// <summary>Corners of the place in world units.</summary>
    public Vector2[] Corners => [Vector2.Zero, Size with { Y = 0 }, Size, Size with { X = 0 }];

    internal WalkMap Map => field ??= new WalkMap(walk);

    /// <summary>All cells that can be reached from <see cref="start"/>.</summary>
    internal HashSet<(int X, int Y)> ReachableCells => field ??= Map.GetReachableCells(WalkMap.CellAt(start));

    /// <summary>Objects behind which villagers stand, such as counters.</summary>
    private PlaceObject[] Counters =>
        field ??= room is null ? [] : [.. things.Where(placeObject => spots.Values.Any(spot => placeObject.Covers(spot.at)))];

    /// <summary>Solid objects at the back wall, with a gap of at most one cell behind them.</summary>
    private PlaceObject[] BackWallObjects =>
        field ??= room is null ? [] : [.. things.Where(placeObject => placeObject.IsSolid && RowsBehind(placeObject) <= 1)];

    /// <summary>The position that cutscenes call by this name, or null.</summary>
    public PlaceSpot? FindSpot(string name) => marks.GetValueOrDefault(name) ?? spots.GetValueOrDefault(name);

    /// <summary>Whether people can walk to this position from <see cref="start"/>.</summary>
    public bool IsReachable(Vector2 at) => ReachableCells.Contains(WalkMap.CellAt(at));

    /// <summary>
    /// The position to walk to after a tap on this point, in world units. For a point behind a counter or on an object at the
    /// back wall, that is the floor in front of it, since the player character would be hidden behind the object.
    /// </summary>
    public Vector2 GetWalkTarget(Vector2 point)
    {
        Vector2 tappedPoint = point * WorldDrawable.DrawingUnits;
        PlaceObject? obstacle =
            Array.Find(Counters, counter => counter.Covers(tappedPoint) || counter.IsCounterInFrontOf(tappedPoint))
            ?? BackWallObjects
                .Where(placeObject => placeObject.at.Y <= tappedPoint.Y && placeObject.Spans(tappedPoint.X))
                .MinBy(static placeObject => placeObject.at.Y);
        return obstacle is null ? point : GetFrontPosition(obstacle, tappedPoint.X) / WorldDrawable.DrawingUnits;
    }

    /// <summary>Number of rows of cells between the object and the back wall.</summary>
    private float RowsBehind(PlaceObject placeObject) => Map.Height - placeObject.at.Y / WalkMap.CellSize - placeObject.blocks.Y;

    /// <summary>
    /// The reachable cell nearest to the front of the object. Another object, such as a chair, may stand right there.
    /// </summary>
    private Vector2 GetFrontPosition(PlaceObject placeObject, float x)
    {
        var front = new Vector2(x, placeObject.at.Y - WalkMap.CellSize / 2);
        return ReachableCells.Select(WalkMap.CenterOf)
            .Where(cell => cell.Y < placeObject.at.Y)
            .MinBy(cell => Vector2.DistanceSquared(cell, front));
    }
}
