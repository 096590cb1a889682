using System.Collections;
using core;
using environment;
using item;

namespace cutscene;

/// <summary>She sows in her mother's garden, and waters what she has sown.</summary>
internal static class FirstSeeds
{
    private const string Seed = "Bibit Kangkung", Can = "Gembor";
    private const int Plants = 4;

    // As long as it takes to read the last thing that she says meanwhile.
    private const float ReadingSeconds = 2.5f;

    /// <summary>She drags all seeds that she has onto the soil.</summary>
    public static IEnumerator Sow()
    {
        ItemData seed = Stage.Current.Content.Get<ItemData>(Seed);
        GardenBeds beds = FindBeds();
        foreach (PlantInstance plant in beds.Plants) plant.Water(); // her mother has done so this morning
        SystemLocator.InventorySystem.TakeOut(seed, Plants);
        SceneObject strip = LessonStrip.Show(seed, () => beds.FindWork(seed));
        try
        {
            while (SystemLocator.InventorySystem.HasInBag(seed) && (beds.IsAtWork || beds.FindWork(seed) is not null)) yield return null;
        }
        finally
        {
            strip.Destroy();
        }
    }

    /// <summary>She waters four plants, and with each of them something is said: "the first", "the second".</summary>
    public static IEnumerator Water(Performance scene, GamePlayMode hands)
    {
        ItemData can = Stage.Current.Content.Get<ItemData>(Can);
        GardenBeds beds = FindBeds();
        PlantInstance[] plants = [.. beds.Plants];
        int watered = 0;
        SystemLocator.InventorySystem.TakeOut(can, count: 1);
        SceneObject strip = LessonStrip.Show(can, () => beds.FindWork(can));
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
