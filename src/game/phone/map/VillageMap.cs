using environment;

namespace phone;

/// <summary>
/// The positions of all places on the picture of the village map, except gardens, which belong to their house.
/// </summary>
public sealed class VillageMap
{
    public required string name { get; init; }
    public required Dictionary<SceneData, MapPoint> points { get; init; } = [];

    /// <summary>Further points of a street, far from its name. A tap near one of them selects the street.</summary>
    public Dictionary<SceneData, MapPoint> sights { get; init; } = [];

    /// <summary>
    /// Returns the position of a place. A place that isn't on the map, such as a garden, has the position of a neighbouring place, or
    /// null if no neighbour is on the map either.
    /// </summary>
    public MapPoint? GetPoint(SceneData place)
    {
        if (points.TryGetValue(place, out MapPoint? point)) return point;

        SceneData? neighbor = place.gatesDic.Keys.FirstOrDefault(points.ContainsKey);
        return neighbor is null ? null : points[neighbor];
    }
}

/// <summary>A point of the picture, in units from its upper left corner. Y points down.</summary>
public sealed record MapPoint(float x, float y);
