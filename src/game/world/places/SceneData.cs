using System.Numerics;
using core;
using localization;
using rules;
using time;

namespace environment;

/// <summary>
/// A place of the village, as authors wrote it down. Two are the same when their ids are. What becomes of it in a game is
/// known by the <see cref="EnvironmentSystem"/>.
/// </summary>
public sealed class SceneData : IEquatable<SceneData>
{
    /// <summary>What the content calls it. Outdoor places have "Area" in this name.</summary>
    public required string name { get; init; }
    public required int id { get; init; }
    public required Wording placeName { get; init; }

    /// <summary>What it is called until her story gives it that name.</summary>
    public EarlierName? earlierName { get; init; }

    /// <summary>Its opening hours. Without any it never closes.</summary>
    public TimeSchedule? schedule { get; init; }

    /// <summary>The ways to its neighbours. Each of them has one that leads back.</summary>
    public PlaceDoor[] doors { get; init; } = [];

    /// <summary>What stands where. A place without one cannot be entered yet.</summary>
    public PlaceLayout? layout { get; init; }

    /// <summary>What grows or stands there when a new game begins. Only a place where she may put things has this.</summary>
    public WorldText? worldGrid { get; init; }

    /// <summary>Whether she hears a door when she comes here or leaves, and not steps.</summary>
    public bool isDoorSoundScene { get; init; }

    /// <summary>Whether she cannot go there until a story opens it.</summary>
    public bool lockDefault { get; init; }

    /// <summary>Why not, in her own words.</summary>
    public Wording? defaultLockReason { get; init; }

    // What follows from all this:

    /// <summary>Puts the place up.</summary>
    public SceneReference sceneRef => field ??= new SceneReference(name, scene => PlaceBuilder.Build(scene, this));

    /// <summary>Where she stands when she has not come through a gate.</summary>
    public Vector2 defaultSpawnPosition => (layout?.start ?? default) / Thing.DrawingUnits;

    /// <summary>Its neighbours, and where she stands in front of the gates to them.</summary>
    public IReadOnlyDictionary<SceneData, Vector2> gatesDic =>
        field ??= doors.ToDictionary(door => door.to, door => door.Front / Thing.DrawingUnits);

    /// <summary>The cells on which people come in and go out.</summary>
    internal IReadOnlySet<GridPoint> Doorways => field ??= doors.SelectMany(static door => door.Cells).ToHashSet();

    /// <summary>Whether she may put furniture and walls there, and not only plants.</summary>
    public bool CanBeFurnished => worldGrid is not null && layout is { manualPath: false };

    /// <summary>How many steps it is from here to each place of the village; 0 to itself.</summary>
    public IReadOnlyDictionary<SceneData, int> costDic => field ??= Travel.StepsFrom(this);

    /// <summary>Where one can walk, as the path grid reads it. Null where nobody can yet.</summary>
    public string? gridData => layout?.Map.GridText;

    /// <summary>The way to this neighbour, if there is one.</summary>
    public PlaceDoor? DoorTo(SceneData neighbour)
    {
        foreach (PlaceDoor door in doors)
        {
            if (door.to == neighbour) return door;
        }
        return null;
    }

    /// <inheritdoc cref="PlaceLayout.GroundAt"/>
    public Vector2 GroundAt(Vector2 point) => layout?.GroundAt(point) ?? point;

    /// <summary>
    /// Whether one can walk to this point from where one arrives. Who leans on a wall
    /// stands beside the free cells of the map.
    /// </summary>
    public bool CanBeReached(Vector2 point)
    {
        if (layout is null) return false;

        (int x, int y) = WalkMap.CellAt(point * Thing.DrawingUnits);
        return layout.Reached
            .Any(cell => Math.Abs((long)cell.X - x) <= 1 && Math.Abs((long)cell.Y - y) <= 1);
    }

    /// <summary>All that stands on its grid when a new game begins, or null when it has none.</summary>
    internal WorldGrid? ToWorldGrid() => worldGrid is { } authored ? WorldGridJsonCodec.Read(authored.text) : layout?.room?.ToWorldGrid();

    public bool IsOpenNow => schedule?.IsOpenNow(out _) != false;

    /// <summary>She is there. What she reads of something that happened there can ask it later, too.</summary>
    public bool IsHere() => GLOBAL.CurrentScene == this;

    /// <summary>It has closed for today. Whoever was led there now would stand before its door until tomorrow.</summary>
    public bool HasClosed =>
        schedule is not null && !schedule.IsOpenNow(out TimeSchedule.Entry hours) && !Time.Now.IsAtOrBefore(hours.close);

    /// <summary>A street or a square: one simply walks in.</summary>
    public bool IsOutdoors => name.Contains("Area");

    /// <summary>The street that one comes to from there, if there is one.</summary>
    public SceneData? Street => gatesDic.Keys.LastOrDefault(static neighbour => neighbour.IsOutdoors);

    /// <summary>The place that authors mean when they write only "Warteg".</summary>
    public static SceneData Named(string place, ContentNames names) => names.Get<SceneData>($"so_Scene - {place}");

    /// <summary>No place at all.</summary>
    public static SceneData Empty => new() { name = "", id = 0, placeName = new Wording("", "") };

    /// <summary>What the player reads.</summary>
    public string Name => earlierName is { } earlier && earlier.when.AllHold() ? earlier.name : placeName;

    public bool Equals(SceneData? other) => other is not null && id == other.id;
    public override bool Equals(object? other) => Equals(other as SceneData);
    public override int GetHashCode() => id;
    public static bool operator ==(SceneData? a, SceneData? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(SceneData? a, SceneData? b) => !(a == b);

    public override string ToString() => name;

    /// <summary>It has this name as long as all of this holds.</summary>
    public sealed class EarlierName
    {
        public required Wording name { get; init; }
        public required Rule[] when { get; init; }
    }
}
