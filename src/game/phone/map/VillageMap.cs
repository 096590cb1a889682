using environment;

namespace phone;

/// <summary>The map of the village: where each place stands on its picture. Gardens are part of their house.</summary>
public sealed class VillageMap
{
    public required string name { get; init; }
    public required Dictionary<SceneData, MapPoint> points { get; init; } = [];

    /// <summary>What else stands for a street, far from its name.</summary>
    public Dictionary<SceneData, MapPoint> sights { get; init; } = [];

    /// <summary>Where somebody is who is in this place. From a garden it is the house.</summary>
    public MapPoint? PointOf(SceneData place) =>
        points.TryGetValue(place, out MapPoint? point) ? point
        : place.gatesDic.Keys.FirstOrDefault(points.ContainsKey) is { } neighbour ? points[neighbour] : null;
}

/// <summary>A point of the picture, from its upper left corner.</summary>
public sealed record MapPoint(float x, float y);
