using environment;

namespace cutscene;

/// <summary>A place, with the spots that a cutscene defines there.</summary>
public readonly record struct Setting(SceneData Place, CutsceneScript Scene)
{
    /// <summary>Finds a spot by its name, or returns null. The cutscene's own spots come before those of the place.</summary>
    public PlaceSpot? FindSpot(string name) => Scene.Spots.GetValueOrDefault((Place, name)) ?? Place.layout?.FindMark(name);
}
