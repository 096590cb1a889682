using environment;

namespace cutscene;

/// <summary>A place, with the spots that a cutscene defines there.</summary>
public readonly record struct CutscenePlace(SceneData Data, CutsceneScript Script)
{
    /// <summary>Finds a spot by its name, or returns null. The cutscene's own spots come before those of the place.</summary>
    public PlaceSpot? FindSpot(string name) => Script.Spots.GetValueOrDefault((Data, name)) ?? Data.layout?.FindSpot(name);
}
