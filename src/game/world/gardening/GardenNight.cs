using item;

namespace environment;

/// <summary>What a night makes of a garden, also of one that she has not visited for days.</summary>
internal static class GardenNight
{
    /// <summary>Lets all plants grow or thirst, and takes away what has dried up.</summary>
    public static void Pass(WorldGrid garden)
    {
        PlantInstance[] plants = [.. garden.Objects.OfType<PlantInstance>()];
        foreach (PlantInstance plant in plants)
        {
            plant.OnNewDay();
            if (plant.health == 0 && garden.Remove(plant, processRelease: true)) ItemDatabase.ReleaseItem(plant);
        }
    }
}
