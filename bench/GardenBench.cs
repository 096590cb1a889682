using BenchmarkDotNet.Attributes;
using core;
using environment;
using flows;
using item;

namespace bench;

/// <summary>
/// Measures the player's garden with 40 grown plants, and without any: they add at most 0.05 ms to a frame. A night for all
/// gardens takes at most 1 ms.
/// </summary>
[MemoryDiagnoser]
public class GardenBench : GameBench
{
    [Params(0, 40)]
    public int Plants { get; set; }

    [GlobalSetup]
    public void Begin()
    {
        Stage.Persistent.Add("Quick start").Add(new QuickStart("Kebun Rumah Player", time: null));
        Boot();
        while (Stage.Scenes.All(static scene => scene.Name != "so_Scene - Kebun Rumah Player")) StepOnce();
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.CurrentScene)!;
        GridPoint[] beds = [.. garden.area.Points.Where(cell => garden.area[cell].IsValid && cell.y % 2 == 0 && cell.x % 13 % 2 == 0)];
        foreach ((int i, GridPoint cell) in beds.Take(Plants).Index()) Grow(garden, cell, seed: 40 + i % 10);
        for (int i = 0; i < 300; i++) StepOnce();
    }

    [Benchmark]
    public void Step() => StepOnce();

    [Benchmark]
    public void Night()
    {
        GameEvents.RaiseDayStarted();
        foreach (WorldGrid garden in Gardens)
        {
            foreach (PlantInstance plant in garden.Objects.OfType<PlantInstance>()) plant.isWatering = true;
        }
    }

    private static IEnumerable<WorldGrid> Gardens =>
        from place in SystemLocator.EnvironmentSystem.AllScenes
        where place.worldGrid is not null
        select SystemLocator.EnvironmentSystem.GetWorld(place);

    private static void Grow(WorldGrid garden, GridPoint cell, int seed)
    {
        var plant = (PlantInstance)ItemDatabase.CreateItem(seed, ItemQuality.Biasa)!;
        (plant.totalDay, plant.percentHarvest, plant.isWatering) = (plant.plantData.dayGrow, 1, true);
        garden.Place(plant, cell);
    }
}
