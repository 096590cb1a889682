using System.Collections;
using core;
using environment;
using item;

namespace cutscene;

/// <summary>Tutorial for gardening: the player sows and waters.</summary>
internal static class GardeningTutorial
{
    private const string Seed = "Bibit Kangkung", WateringCan = "Gembor";
    private const int PlantCount = 4;

    // Time to read the last call before the cutscene goes on.
    private const float ReadingSeconds = 2.5f;

    /// <summary>Waits until the player has dragged all seeds onto the soil.</summary>
    public static IEnumerator Sow()
    {
        ItemData seed = Stage.Current.Content.Get<ItemData>(Seed);
        GardenBeds beds = FindBeds();
        foreach (PlantInstance plant in beds.Plants) plant.Water(); // the mother has watered in the morning
        SystemLocator.InventorySystem.EnsureInBag(seed, PlantCount);
        SceneObject itemBar = TutorialItemBar.Show(seed, () => beds.FindTargetPosition(seed));
        try
        {
            while (SystemLocator.InventorySystem.HasInBag(seed) && CanWork(beds, seed)) yield return null;
        }
        finally
        {
            itemBar.Destroy();
        }
    }

    /// <summary>Waits until the player has watered four plants. Each time, the next call of the script is shown.</summary>
    public static IEnumerator Water(CutscenePlayback playback, PlayerTask task)
    {
        ItemData can = Stage.Current.Content.Get<ItemData>(WateringCan);
        GardenBeds beds = FindBeds();
        PlantInstance[] plants = [.. beds.Plants];
        int watered = 0;
        SystemLocator.InventorySystem.EnsureInBag(can, count: 1);
        SceneObject itemBar = TutorialItemBar.Show(can, () => beds.FindTargetPosition(can));
        foreach (PlantInstance plant in plants) plant.Watered += OnWatered;
        try
        {
            while (watered < PlantCount && CanWork(beds, can)) yield return null;
            yield return Wait.Seconds(ReadingSeconds);
        }
        finally
        {
            foreach (PlantInstance plant in plants) plant.Watered -= OnWatered;
            itemBar.Destroy();
        }

        void OnWatered()
        {
            TutorialLines texts = task.Texts;
            if (watered < texts.Calls.Count) texts.ShowCalls(playback, texts.Calls[watered].Moment);
            watered++;
        }
    }

    /// <summary>Whether the player character is at work, or this item has a use in the beds.</summary>
    private static bool CanWork(GardenBeds beds, ItemData item) => beds.HasTasks || beds.FindTargetPosition(item) is not null;

    private static GardenBeds FindBeds() => Stage.Current.Scenes.SelectMany(static scene => scene.Roots)
        .Select(static sceneObject => sceneObject.Get<GardenBeds>()).First(static beds => beds is not null)!;
}
