using core;
using environment;

namespace dialog;

/// <summary>Adds an object to a place if the player is there. It disappears when the player leaves.</summary>
public sealed class SpawnPrefab : DialogNode
{
    public required SceneData Place { get; init; }

    /// <summary>The object, with its position.</summary>
    public required PlaceObject Prefab { get; init; }

    /// <summary>Creates a step that adds an object with this picture at a named spot.</summary>
    /// <exception cref="FormatException">The place has no such spot.</exception>
    public static SpawnPrefab At(SceneData place, string spotName, Picture picture) =>
        place.layout?.FindSpot(spotName) is { } spot
            ? new SpawnPrefab { Place = place, Prefab = new PlaceObject { picture = picture, at = spot.at, lift = spot.lift } }
            : throw new FormatException($"{place} has no spot \"{spotName}\"");

    internal override void Run(Action next)
    {
        if (GLOBAL.CurrentScene == Place) new PlaceScenery(Stage.Current.ActiveScene, Place).Add(Prefab);
        next();
    }
}
