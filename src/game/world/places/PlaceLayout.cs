using System.Numerics;
using core;
using time;

namespace environment;

/// <summary>What stands where in a place. Lengths are in drawing units, from the place's lower left corner.</summary>
public sealed class PlaceLayout
{
    public required PlaceDoor[] doors { get; init; }

    /// <summary>The colour of its light over the day: "Outdoors" or "Indoors".</summary>
    public required Gradient light { get; init; }
}

/// <summary>Where she leaves for another place.</summary>
public sealed class PlaceDoor
{
    public required SceneData to { get; init; }
    public required Vector2 at { get; init; }
}
