using System.Numerics;
using core;
using localization;
using rules;
using time;

namespace environment;

/// <summary>
/// A place of the village, as defined in the content. Two places are equal if their ids are. <see cref="EnvironmentSystem"/>
/// keeps the state of places in the current game.
/// </summary>
public sealed class SceneData : IEquatable<SceneData>
{
    /// <summary>The start of every <see cref="name"/>. Saved games hold it; content leaves it out.</summary>
    public const string Prefix = "so_Scene - ";

    /// <summary>Placeholder for no place.</summary>
    public static SceneData Empty => new() { name = "", id = 0, placeName = new BilingualText("", "") };

    /// <summary>The name in code and in saved games, with the prefix. Names of streets and squares contain "Area".</summary>
    public required string name { get; init; }

    /// <summary>The name as content writes it, without the prefix.</summary>
    public string ShortName => field ??= name.Replace(Prefix, "");
    public required int id { get; init; }

    /// <summary>Name shown to the player, unless the <see cref="earlierName"/> applies.</summary>
    public required BilingualText placeName { get; init; }

    /// <summary>Name shown to the player earlier in the game, or null.</summary>
    public EarlierName? earlierName { get; init; }

    /// <summary>Name shown to the player now.</summary>
    public string Name => earlierName is { } earlier && earlier.when.AllHold() ? earlier.name : placeName;

    /// <summary>
    /// Whether the place is a street or a square. Gardens aren't, although they lie outdoors, too: see
    /// <see cref="PlaceLayout.IsUnderOpenSky"/>.
    /// </summary>
    public bool IsStreet => name.Contains("Area");

    /// <summary>Doors to neighbouring places. Each neighbour must have one back.</summary>
    public PlaceDoor[] doors { get; init; } = [];

    /// <summary>
    /// Whether a door is heard when the player character enters or leaves the place. On the way between two places for which this is
    /// false, footsteps are heard.
    /// </summary>
    public bool isDoorSoundScene { get; init; }

    /// <summary>Neighbouring places, with the positions in front of the doors to them, in world units.</summary>
    public IReadOnlyDictionary<SceneData, Vector2> gatesDic =>
        field ??= doors.ToDictionary(door => door.to, door => door.Front / WorldDrawable.DrawingUnits);

    /// <summary>Distance to each place of the village, as the sum of <see cref="PlaceDoor.steps"/>.</summary>
    public IReadOnlyDictionary<SceneData, int> costDic => field ??= RouteFinder.GetDistances(this);

    /// <summary>The street to which a door of the place leads, or null. If there are several, that of the last door.</summary>
    public SceneData? Street => gatesDic.Keys.LastOrDefault(static neighbor => neighbor.IsStreet);

    /// <summary>Cells in front of the doors.</summary>
    internal IReadOnlySet<GridPoint> Doorways => field ??= doors.SelectMany(static door => door.Cells).ToHashSet();

    /// <summary>Opening hours, or null if the place never closes.</summary>
    public TimeSchedule? schedule { get; init; }
    public bool IsOpenNow => schedule?.IsOpenNow(out _) != false;

    /// <summary>Whether the place doesn't open any more today. False before it opens, and true on a day off.</summary>
    public bool HasClosed =>
        schedule is not null && !schedule.IsOpenNow(out TimeSchedule.Entry hours) && !Time.Now.IsAtOrBefore(hours.close);

    /// <summary>Whether the place is locked in a new game.</summary>
    public bool lockDefault { get; init; }

    /// <summary>What the player character says at the locked place.</summary>
    public BilingualText? defaultLockReason { get; init; }

    /// <summary>Objects and walkable area. Null if the place can't be entered yet.</summary>
    public PlaceLayout? layout { get; init; }

    /// <summary>The scene of the place, built on demand.</summary>
    public SceneReference sceneRef => field ??= new SceneReference(name, scene => PlaceBuilder.Build(scene, this));

    /// <summary>Position of the player character if she doesn't arrive through a gate, in world units.</summary>
    public Vector2 defaultSpawnPosition => (layout?.start ?? default) / WorldDrawable.DrawingUnits;

    /// <summary>The walkable area in the format of the path grid, or null without a layout.</summary>
    public string? gridData => layout?.Map.PathGridJson;

    /// <summary>Initial items on the grid. Null if the player can't place or plant anything here.</summary>
    public InitialWorldJson? worldGrid { get; init; }

    /// <summary>Whether the player can place furniture and walls here, and not only plants.</summary>
    public bool CanBeFurnished => worldGrid is not null && layout is { manualPath: false };

    /// <summary>Whether this is the current place. A method, so that it can be passed as a callback.</summary>
    public bool IsCurrent() => GLOBAL.CurrentScene == this;

    /// <summary>The door to this neighbour, or null.</summary>
    public PlaceDoor? DoorTo(SceneData neighbor)
    {
        foreach (PlaceDoor door in doors)
        {
            if (door.to == neighbor) return door;
        }
        return null;
    }

    /// <inheritdoc cref="PlaceLayout.GetWalkTarget"/>
    public Vector2 GetWalkTarget(Vector2 point) => layout?.GetWalkTarget(point) ?? point;

    /// <summary>
    /// Whether people can walk to this point, in world units. Points right beside free cells count, too: a person who leans on a
    /// wall stands there.
    /// </summary>
    public bool CanBeReached(Vector2 point)
    {
        if (layout is null) return false;

        (int x, int y) = WalkMap.CellAt(point * WorldDrawable.DrawingUnits);
        // A damaged save may hold a point so far away that the difference doesn't fit into an int.
        return layout.ReachableCells
            .Any(cell => Math.Abs((long)cell.X - x) <= 1 && Math.Abs((long)cell.Y - y) <= 1);
    }

    /// <summary>Creates the initial grid, or returns null if the place has none.</summary>
    internal WorldGrid? ToWorldGrid() => worldGrid is { } initial ? WorldGridJsonCodec.Read(initial.text) : layout?.room?.ToWorldGrid();

    public bool Equals(SceneData? other) => other is not null && id == other.id;
    public override bool Equals(object? other) => Equals(other as SceneData);
    public override int GetHashCode() => id;
    public static bool operator ==(SceneData? a, SceneData? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(SceneData? a, SceneData? b) => !(a == b);

    public override string ToString() => name;

    /// <summary>A name that is shown while all these rules hold.</summary>
    public sealed class EarlierName
    {
        public required BilingualText name { get; init; }
        public required Rule[] when { get; init; }
    }
}
