using System.Numerics;
using core;
using environment;
using item;

namespace journeys;

/// <summary>She has a watering can and some seeds, and goes out into her mother's garden.</summary>
public sealed class GardenTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    private static WorldGrid Garden => SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.CurrentScene)!;

    private static IEnumerable<IItem> Bag => SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items);

    [Fact]
    public void Four_seeds_dropped_in_haste_are_sown_one_by_one_and_watered()
    {
        Give("Gembor");
        Give("Bibit Kangkung", 4);
        _play.GoTo("Kebun Rumah Ibu");
        List<GridObjectItem> sown = [];
        Garden.ObjectAdded += sown.Add;

        GridPoint[] cells = [new(0, 0), new(2, 0), new(4, 0), new(6, 0)];
        foreach (GridPoint cell in cells) _play.Drag("bag2", MiddleOf(cell));
        _play.WaitUntil(() => sown.Count == 4);
        Assert.Equal(cells, sown.Select(static plant => plant.Cell));
        Assert.DoesNotContain(Bag, static thing => thing.ItemType == ItemType.Bibit);

        int watered = 0;
        foreach (PlantInstance plant in sown.Cast<PlantInstance>()) plant.Watered += () => watered++;
        foreach (GridPoint cell in cells) _play.Drag("bag1", MiddleOf(cell));
        _play.WaitUntil(() => watered == 4);
        Assert.All(sown, static plant => Assert.True(((PlantInstance)plant).isWatering));
    }

    private static Vector2 MiddleOf(GridPoint cell) => Garden.area[cell].position + new Vector2(Garden.area.cellSize / 2);

    private void Give(string thing, int count = 1) =>
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>(thing), ItemQuality.Biasa, count);
}
