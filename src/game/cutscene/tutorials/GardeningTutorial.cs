using System.Collections;
using core;
using environment;
using item;

namespace cutscene;

/// <summary>Tutorial for gardening: the player sows and waters.</summary>
internal static class GardeningTutorial
{
    private const string Seed = "Bibit Kangkung", Can = "Gembor";
    private const int Plants = 4;

    // Time to read the last call before the cutscene goes on.
    private const float ReadingSeconds = 2.5f;

    /// <summary>Waits until the player has dragged all seeds onto the soil.</summary>
    public static IEnumerator Sow()
    {
        ItemData seed = Stage.Current.Content.Get<ItemData>(Seed);
        GardenBeds beds = FindBeds();
        foreach (PlantInstance plant in beds.Plants) plant.Water(); // the mother has watered in the morning
        SystemLocator.InventorySystem.TakeOut(seed, Plants);
        SceneObject strip = TutorialItemBar.Show(seed, () => beds.FindWork(seed));
        try
        {
            while (SystemLocator.InventorySystem.HasInBag(seed) && (beds.IsAtWork || beds.FindWork(seed) is not null)) yield return null;
        }
        finally
        {
            strip.Destroy();
        }
    }

    /// <summary>Waits until the player has watered four plants. Each time, the next call of the script is shown.</summary>
    public static IEnumerator Water(CutscenePlayback scene, GamePlayMode hands)
    {
        ItemData can = Stage.Current.Content.Get<ItemData>(Can);
        GardenBeds beds = FindBeds();
        PlantInstance[] plants = [.. beds.Plants];
        int watered = 0;
        SystemLocator.InventorySystem.TakeOut(can, count: 1);
        SceneObject strip = TutorialItemBar.Show(can, () => beds.FindWork(can));
        foreach (PlantInstance plant in plants) plant.Watered += Tell;
        try
        {
            while (watered < Plants && (beds.IsAtWork || beds.FindWork(can) is not null)) yield return null;
            yield return Wait.Seconds(ReadingSeconds);
        }
        finally
        {
            foreach (PlantInstance plant in plants) plant.Watered -= Tell;
            strip.Destroy();
        }

        void Tell()
        {
            if (watered < hands.Words.Calls.Count) hands.Words.Call(scene, hands.Words.Calls[watered].Moment);
            watered++;
        }
    }

    private static GardenBeds FindBeds() => Stage.Current.Scenes.SelectMany(static place => place.Roots)
        .Select(static thing => thing.Get<GardenBeds>()).First(static beds => beds is not null)!;
}
