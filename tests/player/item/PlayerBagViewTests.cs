using core;
using economy;
using journeys;
using userInterface;

namespace item.tests;

public sealed class PlayerBagViewTests : IDisposable
{
    private readonly Play _play = new();
    private readonly PlayerBagView _itemBar;

    public PlayerBagViewTests()
    {
        _play.BeginGame();
        _itemBar = new PlayerBagView(new UITheme(_play.Stage));
        _play.Stage.ActiveScene.Add("strip").Add(new Canvas { Order = 1, Children = [_itemBar] });
        _itemBar.Set(SystemLocator.InventorySystem.BagSlots);
    }

    public void Dispose() => _play.Dispose();

    [Theory]
    [InlineData("Bawang", 4, "sell", "Jual\n+{0}", 0)]
    [InlineData("Masakan Gosong", 1, "sell", "Jual\n+{0}", 0)]
    [InlineData("Pisang", 3, "throwAway", "Buang", 0)]
    [InlineData("Kursi Plastik", 2, "sell", "Sayang\ndijual", 2)] // too valuable to sell
    [InlineData("Kursi Plastik", 2, "throwAway", "Sayang\ndibuang", 2)]
    public void Stack_dropped_beside_the_item_bar_is_sold_or_discarded(string thing, int count, string place, string promise, int left)
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.All<ItemData>().Single(item => item.name == thing),
            ItemQuality.Biasa, count);
        int before = SystemLocator.EconomySystem.GetCurrency(Currency.Money);
        int coins = promise.Contains('+') ? SystemLocator.InventorySystem.BagSlots[0].GetSellPrice(count) : 0;

        _play.Drag("bag1", place);

        Element sign = _play.Stage.Canvases.Find(place)!;
        Assert.Equal((string.Format(promise, coins), false), (((TextButton)sign.Children[0]).Text, sign.IsVisible));
        Assert.Equal((coins, left),
            (SystemLocator.EconomySystem.GetCurrency(Currency.Money) - before, SystemLocator.InventorySystem.BagSlots[0].Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sell_target_stays_visible_in_a_tutorial_until_it_is_used(bool onlyTaps)
    {
        int sold = 0;
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Wader"), ItemQuality.Biasa);
        _itemBar.SetTutorial(() => sold++);
        Assert.True(_play.Stage.Canvases.Find("sell")!.IsVisible);

        if (onlyTaps) _play.Tap("bag1").TapSign("sell");
        else _play.Drag("bag1", "sell");

        Assert.Equal((1, false), (sold, _play.Stage.Canvases.Find("sell")!.IsVisible));
    }
}
