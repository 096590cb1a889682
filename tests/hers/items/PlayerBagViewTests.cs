/*
 * Tests the bag strip and its places to sell and to throw away, inside a running game. The
 * constructor puts a PlayerBagView on a canvas in the active scene and gives it the bag's slots.
 * Each test then adds a thing, drags or taps it, and checks the sign along with what came of it.
 */
using core;
using economy;
using journeys;
using userInterface;

namespace item.tests;

public sealed class PlayerBagViewTests : IDisposable
{
    private readonly Play _play = new();
    private readonly PlayerBagView _strip;

    public PlayerBagViewTests()
    {
        _play.BeginGame();
        _strip = new PlayerBagView(new Kit(_play.Stage));
        _play.Stage.ActiveScene.Add("strip").Add(new Canvas { Order = 1, Children = [_strip] });
        _strip.Set(SystemLocator.InventorySystem.BagSlots);
    }

    public void Dispose() => _play.Dispose();

    [Theory]
    [InlineData("Bawang", 4, "sell", "Jual\n+{0}", 0)]
    [InlineData("Masakan Gosong", 1, "sell", "Jual\n+{0}", 0)]
    [InlineData("Pisang", 3, "throwAway", "Buang", 0)]
    [InlineData("Kursi Plastik", 2, "sell", "Sayang\ndijual", 2)] // one of Ibu's 300
    [InlineData("Kursi Plastik", 2, "throwAway", "Sayang\ndibuang", 2)]
    public void Beside_the_bag_she_parts_with_a_whole_stack(string thing, int count, string place, string promise, int left)
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.All<ItemData>().Single(item => item.name == thing),
            ItemQuality.Biasa, count);
        int before = SystemLocator.EconomySystem.GetCurrency(Currency.Money);
        // The price is read before the drag, while the stack is still in its slot. A promise
        // without a + expects no money, whether the thing is thrown away or refused.
        int coins = promise.Contains('+') ? SystemLocator.InventorySystem.BagSlots[0].GetSellPrice(count) : 0;

        _play.Drag("bag1", place);

        Element sign = _play.Stage.Canvases.Find(place)!;
        // The sign keeps its last text after the drop, so it can be read although it is hidden
        // again.
        Assert.Equal((string.Format(promise, coins), false), (((TextButton)sign.Children[0]).Text, sign.IsVisible));
        Assert.Equal((coins, left),
            (SystemLocator.EconomySystem.GetCurrency(Currency.Money) - before, SystemLocator.InventorySystem.BagSlots[0].Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void In_a_lesson_the_place_to_sell_waits_for_her(bool onlyTaps)
    {
        int sold = 0;
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Wader"), ItemQuality.Biasa);
        _strip.SetTutorial(() => sold++);
        // A lesson shows the sign before she has lifted anything, so that taps alone can sell too;
        // after the one sale it is hidden.
        Assert.True(_play.Stage.Canvases.Find("sell")!.IsVisible);

        if (onlyTaps) _play.Tap("bag1").TapSign("sell");
        else _play.Drag("bag1", "sell");

        Assert.Equal((1, false), (sold, _play.Stage.Canvases.Find("sell")!.IsVisible));
    }
}
