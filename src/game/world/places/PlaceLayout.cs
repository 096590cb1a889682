using System.Numerics;
using minigame;
using time;

namespace environment;

/// <summary>
/// What stands where in a place, and where one can walk. Lengths are in drawing units, y up, from the place's lower left
/// corner. Every place fills the screen from top to bottom.
/// </summary>
public sealed class PlaceLayout
{
    private const float Height = 25 * WalkMap.Cell;

    /// <summary>Where she stands when she has not come through a gate.</summary>
    public required Vector2 start { get; init; }

    /// <summary>The colour of its light over the day: "Outdoors" or "Indoors".</summary>
    public required Gradient light { get; init; }

    /// <summary>What lies under the open sky has one painted picture for all of its ground.</summary>
    public Picture? ground { get; init; }

    /// <summary>What lies under a roof has floors and walls instead.</summary>
    public PlaceRoom? room { get; init; }

    /// <summary>Where villagers stand who have something to do here, by their names.</summary>
    public Dictionary<string, PlaceSpot> spots { get; init; } = [];

    /// <summary>
    /// Where scenes of her story put people: "her bed", "the counter". Those above are known to them, too. What only one scene
    /// needs stands in that scene.
    /// </summary>
    public Dictionary<string, PlaceSpot> marks { get; init; } = [];

    /// <summary>Who is always here.</summary>
    public PlaceMob[] mobs { get; init; } = [];

    public required PlaceThing[] things { get; init; } = [];

    public FishingSpot? fishing { get; init; }

    /// <summary>A map of cells, the lowest row last: on a dot one can walk, on a # one cannot.</summary>
    public required string[] walk { get; init; } = [];

    /// <summary>Whether this map holds for good. Else one walks around whatever stands on the grid just now.</summary>
    public bool manualPath { get; init; } = true;

    public bool IsUnderOpenSky => ground is not null;

    /// <summary>The spot that a scene calls by this name, or null.</summary>
    public PlaceSpot? FindMark(string name) => marks.GetValueOrDefault(name) ?? spots.GetValueOrDefault(name);

    internal WalkMap Map => field ??= new WalkMap(walk);

    /// <summary>All cells to which she can walk from the start.</summary>
    internal HashSet<(int X, int Y)> Reached => field ??= Map.ReachedFrom(WalkMap.CellAt(start));

    /// <summary>Whether one can walk there from the start.</summary>
    public bool IsWithinReach(Vector2 at) => Reached.Contains(WalkMap.CellAt(at));

    /// <summary>What somebody stands behind who works here.</summary>
    private PlaceThing[] Counters =>
        field ??= room is null ? [] : [.. things.Where(thing => spots.Values.Any(spot => thing.Covers(spot.at)))];

    /// <summary>Solid things with their back to the wall. Whatever gap there is behind them is for spiders.</summary>
    private PlaceThing[] AtBackWall => field ??= room is null ? [] : [.. things.Where(thing => thing.IsSolid && RowsBehind(thing) <= 1)];

    /// <summary>
    /// Where she means to go who taps this point, in world units. Behind a counter she has no business, and nobody wants
    /// to see a mirror or a fridge from behind: she walks up to their foot.
    /// </summary>
    public Vector2 GroundAt(Vector2 point)
    {
        Vector2 tapped = point * Thing.DrawingUnits;
        PlaceThing? thing = Array.Find(Counters, counter => counter.Covers(tapped) || counter.IsBefore(tapped))
            ?? AtBackWall.Where(thing => thing.at.Y <= tapped.Y && thing.Spans(tapped.X)).MinBy(static thing => thing.at.Y);
        return thing is null ? point : Before(thing, tapped.X) / Thing.DrawingUnits;
    }

    /// <summary>How large the whole place is, in world units.</summary>
    public Vector2 Size => new Vector2(Map.Width * WalkMap.Cell, Height) / Thing.DrawingUnits;

    /// <summary>Its corners.</summary>
    public Vector2[] Outline => [Vector2.Zero, Size with { Y = 0 }, Size, Size with { X = 0 }];

    private float RowsBehind(PlaceThing thing) => Map.Height - thing.at.Y / WalkMap.Cell - thing.blocks.Y;

    /// <summary>The nearest free cell on this side of its foot: a chair may stand right before it.</summary>
    private Vector2 Before(PlaceThing thing, float x)
    {
        var foot = new Vector2(x, thing.at.Y - WalkMap.Cell / 2);
        return Reached.Select(WalkMap.MiddleOf)
            .Where(cell => cell.Y < thing.at.Y)
            .MinBy(cell => Vector2.DistanceSquared(cell, foot));
    }
}
