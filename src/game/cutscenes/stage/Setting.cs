using environment;

namespace cutscene;

/// <summary>Where a scene is played: a place, with the spots that only this scene needs there.</summary>
public readonly record struct Setting(SceneData Place, CutsceneScript Scene)
{
    /// <summary>The spot that the scene calls by this name, or null. Its own come before those that the place has for all.</summary>
    public PlaceSpot? FindSpot(string name) => Scene.Spots.GetValueOrDefault((Place, name)) ?? Place.layout?.FindMark(name);
}
