using core;
using item;
using userInterface;

namespace environment;

/// <summary>Updates the plants of all gardens after a night and during rain, also in places that are not loaded.</summary>
internal static class GardenUpdates
{
    /// <summary>Lets all plants grow or dry out, removes those that have withered, and notifies the player of them.</summary>
    public static void StartNewDay(IEnumerable<WorldGrid> gardens)
    {
        PlantInstance[] plants = [.. PlantsIn(gardens)];
        Array.ForEach(plants, static plant => plant.OnNewDay());
        PlantInstance[] withered = Array.FindAll(plants, static plant => plant.health == 0);
        if (withered.Length == 0) return;

        foreach (PlantInstance plant in withered)
        {
            if (plant.World!.Remove(plant, processRelease: true)) ItemDatabase.ReleaseItem(plant);
        }
        string text = Stage.Current.Content.Get<GardeningData>(GardeningData.FileName).withered;
        SystemLocator.UISystem.Notify(text, Stage.Current.Pictures.Get("icons/gardening"));
    }

    /// <summary>Waters all plants that have not been watered today.</summary>
    public static void WaterAll(IEnumerable<WorldGrid> gardens)
    {
        foreach (PlantInstance plant in PlantsIn(gardens).Where(static plant => !plant.isWatering).ToArray()) plant.Water();
    }

    private static IEnumerable<PlantInstance> PlantsIn(IEnumerable<WorldGrid> gardens) =>
        gardens.SelectMany(static garden => garden.Objects).OfType<PlantInstance>();
}
