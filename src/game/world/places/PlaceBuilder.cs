using core;

namespace environment;

/// <summary>Puts up a place: its ground, what stands on it, its walls, its gates and its light.</summary>
public static class PlaceBuilder
{
    public static void Build(Scene scene, SceneData place) => scene.Add(place.name);
}
