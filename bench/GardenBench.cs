using BenchmarkDotNet.Attributes;
using core;
using environment;
using item;

namespace bench;

/// <summary>
/// Measures the player's garden with 40 grown plants, and without any: they add at most 0.05 ms to a frame. A night for all
/// gardens takes at most 1 ms.
/// </summary>
[MemoryDiagnoser]
public class GardenBench : GameBench
{
    private const int FirstSeedId = 40, SeedKinds = 10;

    [Params(0, 40)]
    public int Plants { get; set; }

    [GlobalSetup]
    public void Begin()
    {
        BootInto("Kebun Rumah Player");
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.CurrentScene)!;
        // Leaves paths between the plants.
        GridPoint[] beds = [.. garden.area.Points.Where(cell => garden.area[cell].IsValid && cell.y % 2 == 0 && cell.x % 13 % 2 == 0)];
        foreach ((int i, GridPoint cell) in beds.Take(Plants).Index()) Grow(garden, cell, seedId: FirstSeedId + i % SeedKinds);
        Play(seconds: 5);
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
        select SystemLocator.EnvironmentSystem.GetGrid(place);

    private static void Grow(WorldGrid garden, GridPoint cell, int seedId)
    {
        var plant = (PlantInstance)ItemDatabase.CreateItem(seedId, ItemQuality.Biasa)!;
        plant.totalDay = plant.plantData.dayGrow;
        plant.percentHarvest = 1;
        plant.isWatering = true;
        garden.Place(plant, cell);
    }
}
