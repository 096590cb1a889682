/*
 * Drags stacks from the first slot of the item bar to the sell and discard targets, and checks
 * coins, slot and label after each drop. The constructor begins a game, puts the bar on a canvas
 * of the active scene and binds it to the bag of that game. Tests then fill the bag through the
 * inventory system and act through the driver, which finds elements by their names.
 */
using core;
using economy;
using userInterface;

namespace item.tests;

/// <summary>The item bar of the HUD, and the targets above it that sell or discard a stack.</summary>
public sealed class PlayerBagViewTests : IDisposable
{
    // Names of elements on the screen.
    private const string FirstSlot = "bag1", SellTarget = "sell", DiscardTarget = "throwAway";

    private const string PlasticChair = "Kursi Plastik";

    private readonly GameDriver _driver = new();
    private readonly PlayerBagView _itemBar;

    public PlayerBagViewTests()
    {
        // Has to come first, as the bar is bound to the bag slots of the running game below.
        _driver.BeginGame();
        _itemBar = new PlayerBagView(new UITheme(_driver.Stage));
        _driver.Stage.ActiveScene.Add("item bar").Add(new Canvas { Order = 1, Children = [_itemBar] });
        _itemBar.Set(SystemLocator.InventorySystem.BagSlots);
    }

    /// <summary>
    /// Read anew at each use, so a test has to keep the earlier value in a variable to compare it.
    /// </summary>
    private static int Coins => SystemLocator.EconomySystem.GetCurrency(Currency.Money);
    private static int CountInFirstSlot => SystemLocator.InventorySystem.BagSlots[0].Count;

    public void Dispose() => _driver.Dispose();

    [Theory]
    [InlineData("Bawang", 4)]
    [InlineData("Masakan Gosong", 1)]
    public void Stack_dropped_on_the_sell_target_is_sold_for_the_price_shown_there(string itemName, int count)
    {
        AddItems(itemName, count);
        // Asked before the drag, because the slot is empty after the sale. The price is for the
        // whole stack, not for one item.
        int price = SystemLocator.InventorySystem.BagSlots[0].GetSellPrice(count);
        int coinsBefore = Coins;

        _driver.Drag(FirstSlot, SellTarget);
        // The label still shows the price after the drop, when the stack is gone.
        Assert.Equal($"Jual\n+{price}", LabelOf(SellTarget));
        Assert.Equal(coinsBefore + price, Coins);
        Assert.Equal(0, CountInFirstSlot);
    }

    [Fact]
    public void Stack_dropped_on_the_discard_target_is_discarded()
    {
        AddItems("Pisang", 3);
        int coinsBefore = Coins;
        _driver.Drag(FirstSlot, DiscardTarget);
        Assert.Equal("Buang", LabelOf(DiscardTarget));
        Assert.Equal((coinsBefore, 0), (Coins, CountInFirstSlot));
    }

    [Theory]
    [InlineData(SellTarget, "Sayang\ndijual")]
    [InlineData(DiscardTarget, "Sayang\ndibuang")]
    public void Valuable_item_is_refused_with_a_reason(string target, string reason)
    {
        AddItems(PlasticChair, 2);
        int coinsBefore = Coins;
        _driver.Drag(FirstSlot, target);
        // The reason takes the place of the usual label, while coins and both chairs stay as they
        // were.
        Assert.Equal(reason, LabelOf(target));
        Assert.Equal((coinsBefore, 2), (Coins, CountInFirstSlot));
    }

    [Theory]
    [InlineData(SellTarget)]
    [InlineData(DiscardTarget)]
    public void Targets_are_visible_only_during_a_drag(string target)
    {
        AddItems("Pisang", 3);
        _driver.Drag(FirstSlot, target);
        Assert.Equal(0, CountInFirstSlot); // the target was there to accept the stack
        // The hidden target has to remain on the stage, as it is looked up before its visibility
        // is read.
        Assert.False(_driver.Stage.Canvases.Find(target)!.IsVisible);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sell_target_stays_visible_in_a_tutorial_until_it_is_used(bool onlyTaps)
    {
        int timesSold = 0;
        AddItems("Wader", 1);
        _itemBar.SetTutorial(() => timesSold++);
        // Visible although no drag has begun, unlike outside a tutorial.
        Assert.True(_driver.Stage.Canvases.Find(SellTarget)!.IsVisible);

        // A stack can be sold in two ways: by tapping the slot and then the target, or by
        // dragging. Either must call the tutorial's callback exactly once and hide the target
        // again.
        if (onlyTaps) _driver.Tap(FirstSlot).TapDropTarget(SellTarget);
        else _driver.Drag(FirstSlot, SellTarget);

        Assert.Equal(1, timesSold);
        Assert.False(_driver.Stage.Canvases.Find(SellTarget)!.IsVisible);
    }

    /// <summary>
    /// The tests count on the stack landing in the first slot, which holds as long as the bag is
    /// empty beforehand.
    /// </summary>
    private void AddItems(string name, int count) =>
        SystemLocator.InventorySystem.AddItem(_driver.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa, count);

    /// <summary>
    /// Throws unless the target has exactly one text button as a direct child.
    /// </summary>
    private string LabelOf(string target) => _driver.Stage.Canvases.Find(target)!.Children.OfType<TextButton>().Single().Text;
}
