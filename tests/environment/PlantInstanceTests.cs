using flows;
using item;

namespace environment.tests;

/// <summary>Growth and health of a plant that ripens after three days with water.</summary>
public sealed class PlantInstanceTests : IAsyncLifetime
{
    private readonly TestStage _testStage = new();

    public async ValueTask InitializeAsync()
    {
        await _testStage.Stage.Content.AddKinds().Load();
        ItemDatabase.Initialize(ItemClasses.CreateFactories());
    }

    public ValueTask DisposeAsync()
    {
        _testStage.DisposeAndCheckErrors();
        return ValueTask.CompletedTask;
    }

    // One letter for each day: w if the plant is watered, - if not.
    [Theory]
    [InlineData("", 0, 3)]
    [InlineData("w", 1, 3)]
    [InlineData("www", 3, 3)]
    [InlineData("wwww", 3, 3)]   // a ripe plant doesn't grow any further
    [InlineData("w--", 1, 1)]
    [InlineData("w--w", 2, 3)]
    [InlineData("www---", 3, 0)] // a ripe plant needs water, too
    [InlineData("---", 0, 0)]
    public void Plant_grows_on_watered_days_and_loses_health_on_dry_ones(string days, int grownDays, int health)
    {
        ItemData seed = _testStage.Stage.Content.Get<ItemData>(ItemNames.WaterSpinachSeed);
        var plant = (PlantInstance)ItemDatabase.CreateItem(seed, ItemQuality.Biasa)!;
        foreach (char day in days)
        {
            if (day == 'w') plant.Water();
            plant.OnNewDay();
        }

        Assert.Equal((grownDays, health), (plant.totalDay, plant.health));
        Assert.Equal(grownDays / 3f, plant.percentHarvest);
        Assert.Equal(grownDays == 3, plant.IsRipe);
    }
}
