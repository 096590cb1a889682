using core;
using item;
using userInterface;

namespace environment;

/// <summary>What a night makes of all gardens, also of one that she has not visited for days.</summary>
internal static class GardenNight
{
    /// <summary>Lets all plants grow or thirst, and takes away what has dried up.</summary>
    public static void Pass(IEnumerable<WorldGrid> gardens)
    {
        PlantInstance[] plants = [.. gardens.SelectMany(static garden => garden.Objects).OfType<PlantInstance>()];
        Array.ForEach(plants, static plant => plant.OnNewDay());
        PlantInstance[] withered = Array.FindAll(plants, static plant => plant.health == 0);
        if (withered.Length == 0) return;

        foreach (PlantInstance plant in withered)
        {
            if (plant.World!.Remove(plant, processRelease: true)) ItemDatabase.ReleaseItem(plant);
        }
        string news = Stage.Current.Content.Get<GardeningData>(GardeningData.Only).withered;
        SystemLocator.UISystem.Mention(news, Stage.Current.Pictures.Get("icons/gardening"));
    }
}
