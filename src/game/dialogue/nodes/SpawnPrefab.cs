using core;
using environment;

namespace dialog;

/// <summary>Something stands in a place, as if it had always been there. When she has left, it is gone.</summary>
public sealed class SpawnPrefab : DialogNode
{
    public required SceneData Place { get; init; }

    /// <summary>What it is, and where it stands.</summary>
    public required PlaceThing Prefab { get; init; }

    /// <param name="place">Where it is to stand.</param>
    /// <param name="mark">A spot that the place knows by this name.</param>
    /// <param name="picture">What it looks like.</param>
    /// <exception cref="FormatException">There is no such spot.</exception>
    public static SpawnPrefab At(SceneData place, string mark, Picture picture) =>
        place.layout?.FindMark(mark) is { } spot
            ? new SpawnPrefab { Place = place, Prefab = new PlaceThing { picture = picture, at = spot.at, lift = spot.lift } }
            : throw new FormatException($"{place} has no spot \"{mark}\"");

    internal override void Do(Action next)
    {
        if (GLOBAL.CurrentScene == Place) new PlaceScenery(Stage.Current.ActiveScene, Place).Add(Prefab);
        next();
    }
}
