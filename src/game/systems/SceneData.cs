using System.Numerics;
using environment;
using localization;
using time;

namespace core;

/// <summary>A place of the village. Two are the same when their ids are.</summary>
public sealed class SceneData : IEquatable<SceneData>
{
    /// <summary>What the content calls it. Outdoor places have "Area" in this name.</summary>
    public required string name { get; init; }
    public required int id { get; init; }
    public required LocalizeString placeName { get; init; }

    /// <summary>Where she stands when she has not come through a gate.</summary>
    public Vector2 defaultSpawnPosition { get; init; }

    /// <summary>Its opening hours. Without any it never closes.</summary>
    public TimeSchedule? schedule { get; init; }

    /// <summary>What stands where. A place without one cannot be entered yet.</summary>
    public PlaceLayout? layout { get; init; }

    public bool lockDefault { get; init; }
    public string defaultLockReason { get; init; } = "";

    /// <summary>Its neighbours, and where the gates to them are.</summary>
    public IReadOnlyDictionary<SceneData, Vector2> gatesDic { get; init; } = new Dictionary<SceneData, Vector2>();

    /// <summary>What it costs to go through here to another place. Whoever looks for a way takes the cheapest.</summary>
    public IReadOnlyDictionary<SceneData, int> costDic { get; init; } = new Dictionary<SceneData, int>();

    /// <summary>No place at all.</summary>
    public static SceneData Empty => new() { name = "", id = 0, placeName = default };

    /// <summary>What the player reads.</summary>
    public string Name => placeName;

    // What changes in play:

    public bool isLock { get; internal set; }
    public string lockReason { get; internal set; } = "";

    /// <summary>The gate that leads here, if there is one in the place that is loaded.</summary>
    public SceneObject? GateObject { get; internal set; }

    public void ResetLock() => (isLock, lockReason) = (lockDefault, lockDefault ? defaultLockReason : "");

    public bool Equals(SceneData? other) => other is not null && id == other.id;
    public override bool Equals(object? other) => Equals(other as SceneData);
    public override int GetHashCode() => id;
    public static bool operator ==(SceneData? a, SceneData? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(SceneData? a, SceneData? b) => !(a == b);

    public override string ToString() => name;
}
