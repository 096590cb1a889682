using System.Numerics;
using actor;
using audio;
using core;
using item;
using userInterface;

namespace journeys;

/// <summary>The player's bag: eating, selling, discarding and moving items by drag or tap.</summary>
public sealed class BagTests
{
    [Fact]
    public void Food_dragged_onto_player_is_eaten_unless_energy_is_full()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        ItemData apple = driver.Stage.Content.Get<ItemData>("Apel");
        ItemsObtainedEvent.Raise((apple, ItemQuality.Biasa, 2),
            (driver.Stage.Content.Get<ItemData>("Sabun Colek"), ItemQuality.Biasa, 1));
        GLOBAL.Player.Energy = 40;
        Vector2 playerPosition = GLOBAL.Player.Position + new Vector2(0, 2);

        driver.Drag("bag1", playerPosition);
        driver.Drag("bag2", playerPosition); // soap isn't edible

        Assert.Equal(40 + apple.energyGain, GLOBAL.Player.Energy);
        Assert.Equal([1, 1], SystemLocator.InventorySystem.BagSlots.Take(2).Select(slot => slot.Count));

        GLOBAL.Player.Energy = 80;
        driver.Drag("bag1", playerPosition); // full energy

        Assert.Equal(1, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    [Fact]
    public void Gift_in_cutscene_fits_into_full_bag_but_other_items_overflow()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        InventorySystem inventory = SystemLocator.InventorySystem;
        string[] itemNames = ["Gembor", "Joran Bambu", "Gunting Tanaman", "Apel", "Telur"];
        foreach (string name in itemNames) inventory.AddItem(CreateItem(name));

        inventory.HoldInventory();
        inventory.AddGift(CreateItem("Nasi Bungkus"));
        inventory.ReleaseInventory();
        Assert.True(inventory.Overflow.IsEmpty);
        Assert.Equal(6, inventory.BagSlots.Count(static slot => slot.Count > 0));
        driver.Wait(seconds: 1);
        Assert.Contains("Nasi Bungkus", driver.NotificationText); // not visible in the item bar

        inventory.AddItem(CreateItem("Tempe"));
        Assert.False(inventory.Overflow.IsEmpty);

        IItem CreateItem(string name) => ItemDatabase.CreateItem(driver.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa)!;
    }

    [Fact]
    public void Eating_last_item_hides_details_although_slot_is_refilled()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        InventorySystem inventory = SystemLocator.InventorySystem;
        string[] itemNames = ["Apel", "Telur", "Tepung", "Beras", "Ayam"];
        foreach (string name in itemNames) inventory.AddItem(ItemNamed(name), ItemQuality.Biasa);
        inventory.AddGift(ItemNamed("Nasi Bungkus"), 1);
        GLOBAL.Player.Energy = 20;

        driver.Tap("openBag").Tap("slot1").Tap("eatButton");
        Assert.Equal(ItemNamed("Nasi Bungkus").id, inventory.BagSlots[0].DataId);
        Assert.False(driver.CanUse("eatButton"));

        ItemData ItemNamed(string name) => driver.Stage.Content.Get<ItemData>(name);
    }

    [Fact]
    public void Second_tap_eats_sells_discards_or_moves_selected_item()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        InventorySystem inventory = SystemLocator.InventorySystem;
        foreach (string name in (string[])["Tas Anyam", "Kursi Plastik", "Gembor", "Apel", "Apel", "Telur", "Beras", "Wader", "Bawang"])
        {
            inventory.AddItem(driver.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa);
        }
        GLOBAL.Player.Energy = 40;

        driver.Tap("openBag");
        for (int i = 1; i <= 7; i++) driver.Tap($"slot{i}"); // only shows the details
        Assert.Equal("Kursi Plastik, Gembor, Apel, Telur, Beras, Wader, Bawang, -, -, -", ItemNames());

        driver.DoubleTap("slot3").Tap("eatButton").Tap("eatButton").Tap("slot5").Tap("slot10");
        driver.Tap("slot6").TapDropTarget("sellButton").Tap("slot7").TapDropTarget("throwAwayButton").Tap("yes");
        driver.Tap("slot1").TapDropTarget("sellButton"); // can't be sold
        Assert.Equal("Kursi Plastik, Gembor, -, Telur, -, -, -, -, -, Beras", ItemNames());

        string ItemNames() =>
            string.Join(", ", inventory.BagSlots.Take(10).Select(static slot => slot.Count > 0 ? slot.Items[0].Data.name : "-"));
    }

    [Fact]
    public void Item_put_into_chest_makes_room_for_overflow()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        InventorySystem inventory = SystemLocator.InventorySystem;
        foreach (string name in (string[])["Apel", "Telur", "Tepung", "Beras", "Ayam", "Tempe"])
        {
            inventory.AddItem(driver.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa);
        }
        driver.WaitFor<Widget>("throwAllAway");
        driver.PressKeys(Key.Escape).Wait(seconds: 0.5f);

        InventoryPanel.Open(inventory.MomStorage);
        driver.Tap("slot1").PressKeys(Key.Escape).Wait(seconds: 0.5f).Tap("openBag").Tap("chest1");
        Assert.Equal((1, true), (inventory.MomStorage.Slots[0].Count, inventory.Overflow.IsEmpty));
    }

    [Fact]
    public void Discarding_all_empties_overflow_of_any_size()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        InventorySystem inventory = SystemLocator.InventorySystem;
        foreach (ItemData itemData in driver.Stage.Content.All<ItemData>().Where(static itemData => itemData.type != ItemType.Spesial))
        {
            inventory.AddItem(ItemDatabase.CreateItem(itemData, ItemQuality.Biasa)!);
        }

        driver.Tap("throwAllAway").Tap("yes");
        Assert.True(inventory.Overflow.IsEmpty);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bag_title_says_full_until_item_is_sold(bool onlyTaps)
    {
        using GameDriver driver = new GameDriver().BeginGame();
        foreach (string name in (string[])["Apel", "Telur", "Tepung", "Beras", "Ayam", "Tempe"])
        {
            SystemLocator.InventorySystem.AddItem(driver.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa);
        }
        driver.WaitFor<Widget>("chest1");
        if (onlyTaps) driver.Tap("slot1").Tap("chest1"); // no room for it in the bag yet
        Assert.Equal("Tas Penuh!", Title());

        if (onlyTaps) driver.TapDropTarget("sellButton");
        else driver.Drag("slot1", "sell");
        Assert.Equal("Tas Ayu", Title());

        string Title() => driver.WaitFor<Widget>("slot1").Parent!.Parent is Panel bag ? bag.Title : "";
    }

    [Fact]
    public void Quick_drop_of_unsellable_item_still_shows_reason()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        SystemLocator.InventorySystem.AddItem(driver.Stage.Content.Get<ItemData>("Joran Bambu"), ItemQuality.Biasa);
        driver.Drag("bag1", "sell").Wait(seconds: 0.5f);

        Assert.Equal("Sayang\ndijual", driver.NotificationText);
    }

    [Fact]
    public void Bag_plays_sounds_when_opened_and_closed()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        SystemLocator.InventorySystem.AddItem(driver.Stage.Content.Get<ItemData>("Apel"), ItemQuality.Biasa, 1);

        driver.Tap("openBag");
        Assert.Contains(driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.openInventory);
        driver.PressKeys(Key.Escape);
        Assert.Contains(driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.closeInventory);
    }

    [Fact]
    public void Notification_appears_within_three_seconds_after_many_sales()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        SystemLocator.InventorySystem.AddItem(driver.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa, 5);
        driver.Tap("openBag");
        for (int i = 1; i <= 5; i++) driver.Drag($"slot{i}", "sell");

        SystemLocator.UISystem.Notify("Eh!", icon: null);
        driver.Wait(seconds: 3);
        Assert.Equal("Eh!", driver.NotificationText);
    }
}
