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
        using Play play = new Play().BeginGame();
        ItemData apple = play.Stage.Content.Get<ItemData>("Apel");
        ItemsObtainedEvent.Raise((apple, ItemQuality.Biasa, 2),
            (play.Stage.Content.Get<ItemData>("Sabun Colek"), ItemQuality.Biasa, 1));
        GLOBAL.Player.Energy = 40;
        Vector2 her = GLOBAL.Player.Position + new Vector2(0, 2);

        play.Drag("bag1", her);
        play.Drag("bag2", her); // soap isn't edible

        Assert.Equal(40 + apple.energyGain, GLOBAL.Player.Energy);
        Assert.Equal([1, 1], SystemLocator.InventorySystem.BagSlots.Take(2).Select(slot => slot.Count));

        GLOBAL.Player.Energy = 80;
        play.Drag("bag1", her); // full energy

        Assert.Equal(1, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    [Fact]
    public void Gift_in_cutscene_fits_into_full_bag_but_other_items_overflow()
    {
        using Play play = new Play().BeginGame();
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach (string name in (string[])["Gembor", "Joran Bambu", "Gunting Tanaman", "Apel", "Telur"]) hers.AddItem(Make(name));

        hers.HoldInventory();
        hers.AddGift(Make("Nasi Bungkus"));
        hers.ReleaseInventory();
        Assert.True(hers.Overflow.IsEmpty);
        Assert.Equal(6, hers.BagSlots.Count(static slot => slot.Count > 0));
        play.Wait(seconds: 1);
        Assert.Contains("Nasi Bungkus", play.News); // not visible in the item bar

        hers.AddItem(Make("Tempe"));
        Assert.False(hers.Overflow.IsEmpty);

        IItem Make(string name) => ItemDatabase.CreateItem(play.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa)!;
    }

    [Fact]
    public void Eating_last_item_hides_details_although_slot_is_refilled()
    {
        using Play play = new Play().BeginGame();
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach (string name in (string[])["Apel", "Telur", "Tepung", "Beras", "Ayam"]) hers.AddItem(Thing(name), ItemQuality.Biasa);
        hers.AddGift(Thing("Nasi Bungkus"), 1);
        GLOBAL.Player.Energy = 20;

        play.Tap("openBag").Tap("slot1").Tap("eatIt");
        Assert.Equal(Thing("Nasi Bungkus").id, hers.BagSlots[0].DataId);
        Assert.False(play.Has("eatIt"));

        ItemData Thing(string name) => play.Stage.Content.Get<ItemData>(name);
    }

    [Fact]
    public void Second_tap_eats_sells_discards_or_moves_selected_item()
    {
        using Play play = new Play().BeginGame();
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach (string name in (string[])["Tas Anyam", "Kursi Plastik", "Gembor", "Apel", "Apel", "Telur", "Beras", "Wader", "Bawang"])
        {
            hers.AddItem(play.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa);
        }
        GLOBAL.Player.Energy = 40;

        play.Tap("openBag");
        for (int i = 1; i <= 7; i++) play.Tap($"slot{i}"); // only shows the details
        Assert.Equal("Kursi Plastik, Gembor, Apel, Telur, Beras, Wader, Bawang, -, -, -", Things());

        play.DoubleTap("slot3").Tap("eatIt").Tap("eatIt").Tap("slot5").Tap("slot10");
        play.Tap("slot6").TapSign("sellIt").Tap("slot7").TapSign("throwItAway").Tap("yes");
        play.Tap("slot1").TapSign("sellIt"); // can't be sold
        Assert.Equal("Kursi Plastik, Gembor, -, Telur, -, -, -, -, -, Beras", Things());

        string Things() => string.Join(", ", hers.BagSlots.Take(10).Select(static slot => slot.Count > 0 ? slot.Items[0].Data.name : "-"));
    }

    [Fact]
    public void Item_put_into_chest_makes_room_for_overflow()
    {
        using Play play = new Play().BeginGame();
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach (string name in (string[])["Apel", "Telur", "Tepung", "Beras", "Ayam", "Tempe"])
        {
            hers.AddItem(play.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa);
        }
        play.See<Widget>("throwAllAway");
        play.Strike(Key.Escape).Wait(seconds: 0.5f);

        InventoryPanel.Open(hers.MomStorage);
        play.Tap("slot1").Strike(Key.Escape).Wait(seconds: 0.5f).Tap("openBag").Tap("chest1");
        Assert.Equal((1, true), (hers.MomStorage.Slots[0].Count, hers.Overflow.IsEmpty));
    }

    [Fact]
    public void Discarding_all_empties_overflow_of_any_size()
    {
        using Play play = new Play().BeginGame();
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach (ItemData thing in play.Stage.Content.All<ItemData>().Where(static thing => thing.type != ItemType.Spesial))
        {
            hers.AddItem(ItemDatabase.CreateItem(thing, ItemQuality.Biasa)!);
        }

        play.Tap("throwAllAway").Tap("yes");
        Assert.True(hers.Overflow.IsEmpty);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bag_title_says_full_until_item_is_sold(bool onlyTaps)
    {
        using Play play = new Play().BeginGame();
        foreach (string name in (string[])["Apel", "Telur", "Tepung", "Beras", "Ayam", "Tempe"])
        {
            SystemLocator.InventorySystem.AddItem(play.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa);
        }
        play.See<Widget>("chest1");
        if (onlyTaps) play.Tap("slot1").Tap("chest1"); // no room for it in the bag yet
        Assert.Equal("Tas Penuh!", Title());

        if (onlyTaps) play.TapSign("sellIt");
        else play.Drag("slot1", "sell");
        Assert.Equal("Tas Ayu", Title());

        string Title() => play.See<Widget>("slot1").Parent!.Parent is Panel bag ? bag.Title : "";
    }

    [Fact]
    public void Quick_drop_of_unsellable_item_still_shows_reason()
    {
        using Play play = new Play().BeginGame();
        SystemLocator.InventorySystem.AddItem(play.Stage.Content.Get<ItemData>("Joran Bambu"), ItemQuality.Biasa);
        play.Drag("bag1", "sell").Wait(seconds: 0.5f);

        Assert.Equal("Sayang\ndijual", play.News);
    }

    [Fact]
    public void Bag_plays_sounds_when_opened_and_closed()
    {
        using Play play = new Play().BeginGame();
        SystemLocator.InventorySystem.AddItem(play.Stage.Content.Get<ItemData>("Apel"), ItemQuality.Biasa, 1);

        play.Tap("openBag");
        Assert.Contains(play.Stage.Sounds.Playing, static one => one.Sound == GLOBAL.SoundLibrary.openInventory);
        play.Strike(Key.Escape);
        Assert.Contains(play.Stage.Sounds.Playing, static one => one.Sound == GLOBAL.SoundLibrary.closeInventory);
    }

    [Fact]
    public void Notification_appears_within_three_seconds_after_many_sales()
    {
        using Play play = new Play().BeginGame();
        SystemLocator.InventorySystem.AddItem(play.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa, 5);
        play.Tap("openBag");
        for (int i = 1; i <= 5; i++) play.Drag($"slot{i}", "sell");

        SystemLocator.UISystem.Notify("Eh!", icon: null);
        play.Wait(seconds: 3);
        Assert.Equal("Eh!", play.News);
    }
}
