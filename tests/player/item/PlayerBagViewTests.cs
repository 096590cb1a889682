using core;
using economy;
using journeys;
using userInterface;

namespace item.tests;

public sealed class PlayerBagViewTests : IDisposable
{
    private readonly GameDriver _driver = new();
    private readonly PlayerBagView _itemBar;

    public PlayerBagViewTests()
    {
        _driver.BeginGame();
        _itemBar = new PlayerBagView(new UITheme(_driver.Stage));
        _driver.Stage.ActiveScene.Add("item bar").Add(new Canvas { Order = 1, Children = [_itemBar] });
        _itemBar.Set(SystemLocator.InventorySystem.BagSlots);
    }

    public void Dispose() => _driver.Dispose();

    [Theory]
    [InlineData("Bawang", 4, "sell", "Jual\n+{0}", 0)]
    [InlineData("Masakan Gosong", 1, "sell", "Jual\n+{0}", 0)]
    [InlineData("Pisang", 3, "throwAway", "Buang", 0)]
    [InlineData("Kursi Plastik", 2, "sell", "Sayang\ndijual", 2)] // too valuable to sell
    [InlineData("Kursi Plastik", 2, "throwAway", "Sayang\ndibuang", 2)]
    public void Stack_dropped_beside_the_item_bar_is_sold_or_discarded(
        string itemName, int count, string dropAreaName, string label, int remaining)
    {
        SystemLocator.InventorySystem.AddItem(_driver.Stage.Content.All<ItemData>().Single(item => item.name == itemName),
            ItemQuality.Biasa, count);
        int before = SystemLocator.EconomySystem.GetCurrency(Currency.Money);
        int coins = label.Contains('+') ? SystemLocator.InventorySystem.BagSlots[0].GetSellPrice(count) : 0;

        _driver.Drag("bag1", dropAreaName);

        Element dropArea = _driver.Stage.Canvases.Find(dropAreaName)!;
        Assert.Equal((string.Format(label, coins), false), (((TextButton)dropArea.Children[0]).Text, dropArea.IsVisible));
        Assert.Equal((coins, remaining),
            (SystemLocator.EconomySystem.GetCurrency(Currency.Money) - before, SystemLocator.InventorySystem.BagSlots[0].Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sell_target_stays_visible_in_a_tutorial_until_it_is_used(bool onlyTaps)
    {
        int sold = 0;
        SystemLocator.InventorySystem.AddItem(_driver.Stage.Content.Get<ItemData>("Wader"), ItemQuality.Biasa);
        _itemBar.SetTutorial(() => sold++);
        Assert.True(_driver.Stage.Canvases.Find("sell")!.IsVisible);

        if (onlyTaps) _driver.Tap("bag1").TapDropTarget("sell");
        else _driver.Drag("bag1", "sell");

        Assert.Equal((1, false), (sold, _driver.Stage.Canvases.Find("sell")!.IsVisible));
    }
}
