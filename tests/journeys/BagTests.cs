/*
 * Plays with the bag through its panels and the item bar, and checks what eating, selling,
 * discarding and moving do to the inventory. Tests fill the bag through the driver, act by drag or
 * tap on named slots and buttons, and then read the inventory system directly. Slots are named
 * from 1 in the panels but counted from 0 in the inventory. Items beyond the first bag's five
 * slots go to the overflow, which the panel shows as chest slots, while gifts are kept in the bag.
 */
using System.Numerics;
using actor;
using audio;
using core;
using item;
using player;
using userInterface;
using static shared.ItemNames;

namespace journeys;

/// <summary>The player's bag: eating, selling, discarding and moving items by drag or tap.</summary>
public sealed class BagTests : IDisposable
{
    // One for each slot of the first bag.
    private static readonly string[] s_itemsThatFillBag = [Apple, Egg, Flour, Rice, Chicken];

    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    /// <summary>
    /// Position plus 2 units upwards, so that a dropped item lands on the figure.
    /// </summary>
    private static Vector2 PlayerBody => GLOBAL.Player.Position + new Vector2(0, 2);

    [Fact]
    public void Food_dragged_onto_player_character_is_eaten_and_soap_is_not()
    {
        _driver.AddToBag(Apple, 2).AddToBag(Soap);
        // Low enough that an apple can add its full energy without reaching the maximum.
        GLOBAL.Player.Energy = 40;

        _driver.Drag(_driver.BarSlotOf(Apple), PlayerBody).Drag(_driver.BarSlotOf(Soap), PlayerBody);

        Assert.Equal(40 + ItemNamed(Apple).energyGain, GLOBAL.Player.Energy);
        // One of two apples is left, and the only soap is still there.
        Assert.Equal((1, 1), (_driver.CountInBag(Apple), _driver.CountInBag(Soap)));
    }

    [Fact]
    public void Food_is_not_eaten_with_full_energy()
    {
        _driver.AddToBag(Apple);
        GLOBAL.Player.Energy = SystemLocator.StatSystem.GetMaxEnergy();

        _driver.Drag(_driver.BarSlotOf(Apple), PlayerBody);

        Assert.Equal(1, _driver.CountInBag(Apple));
    }

    [Fact]
    public void Gift_received_in_cutscene_fits_into_full_bag_and_is_notified()
    {
        _driver.AddToBag(s_itemsThatFillBag);

        // The gift is added while the inventory is held, as in a cutscene. Its effects are checked
        // only after the release.
        Inventory.HoldInventory();
        Inventory.AddGift(ItemNamed(PackedRice), 1);
        Inventory.ReleaseInventory();

        Assert.True(Inventory.Overflow.IsEmpty);
        // Five items fill the slots, so the gift makes a sixth stack.
        Assert.Equal(s_itemsThatFillBag.Length + 1, Inventory.Bag.Stacks.Count());
        _driver.Wait(seconds: 1);
        Assert.Contains(PackedRice, _driver.NotificationText); // the item bar doesn't show it
    }

    [Fact]
    public void Item_that_is_no_gift_overflows_full_bag()
    {
        _driver.AddToBag(s_itemsThatFillBag).AddToBag(Tempeh);

        Assert.Equal(ItemNamed(Tempeh).id, Inventory.Overflow.Slots[0].DataId);
    }

    [Fact]
    public void Eating_last_item_hides_details_although_slot_is_refilled()
    {
        _driver.AddToBag(s_itemsThatFillBag);
        // The bag is full, so the gift waits outside the visible slots until one becomes free.
        Inventory.AddGift(ItemNamed(PackedRice), 1);
        GLOBAL.Player.Energy = 20;

        _driver.Tap("openBag").Tap("slot1").Tap("eatButton");

        Assert.Equal(ItemNamed(PackedRice).id, Inventory.BagSlots[0].DataId);
        // The rice has moved into the slot of the eaten apple. If the button stayed usable,
        // another tap could eat the rice unintended.
        Assert.False(_driver.CanUse("eatButton"));
    }

    [Fact]
    public void Tapping_items_one_after_the_other_moves_none()
    {
        _driver.AddToBag(s_itemsThatFillBag).Tap("openBag");
        // Each tap hits an occupied slot, which must change the selection and not swap the two
        // items.
        for (int number = 1; number <= s_itemsThatFillBag.Length; number++) _driver.Tap($"slot{number}");

        Assert.Equal(s_itemsThatFillBag, Inventory.Bag.Items.Select(static item => item.Data.name));
    }

    [Fact]
    public void Selected_item_moves_to_tapped_free_slot()
    {
        _driver.AddToBag(Apple).Tap("openBag").Tap("slot1").Tap("slot3");

        Assert.Equal([0, 0, 1], Inventory.BagSlots.Take(3).Select(static slot => slot.Count));
    }

    [Fact]
    public void Buttons_eat_sell_and_discard_selected_item()
    {
        _driver.AddToBag(Apple, 2).AddToBag(Minnow, Onion, PlasticChair);
        GLOBAL.Player.Energy = 40;

        // Two apples need two taps. The emptied slot isn't filled by the next item, so the fish is
        // still in slot 2 and the onion in slot 3.
        _driver.Tap("openBag").DoubleTap("slot1").Tap("eatButton").Tap("eatButton");
        _driver.Tap("slot2").TapDropTarget("sellButton");
        // Discarding asks for confirmation, unlike selling.
        _driver.Tap("slot3").TapDropTarget("throwAwayButton").Tap("yes");

        Assert.Equal(PlasticChair, Assert.Single(Inventory.Bag.Items).Data.name);
    }

    [Fact]
    public void Special_item_and_only_watering_can_cannot_be_sold_from_bag()
    {
        _driver.AddToBag(PlasticChair, WateringCan).Tap("openBag");
        // The chair is refused because of its type, the can because it is the last one.
        foreach (string slot in (string[])["slot1", "slot2"]) _driver.Tap(slot).TapDropTarget("sellButton");

        Assert.Equal((1, 1), (_driver.CountInBag(PlasticChair), _driver.CountInBag(WateringCan)));
    }

    [Fact]
    public void Item_put_into_chest_makes_room_for_overflow()
    {
        // The sixth item overflows, which opens the panel by itself. It has to be closed before
        // the chest can be opened.
        _driver.AddToBag(s_itemsThatFillBag).AddToBag(Tempeh).WaitFor<Widget>("throwAllAway");
        _driver.PressKeys(Key.Escape).Wait(seconds: 0.5f);

        InventoryPanel.Open(Inventory.MomStorage);
        // With the chest open, a tap on slot1 puts the item into it. In the bag opened afterwards,
        // chest1 is the overflowing item, and tapping it moves it into the free slot.
        _driver.Tap("slot1").PressKeys(Key.Escape).Wait(seconds: 0.5f).Tap("openBag").Tap("chest1");

        Assert.Equal(1, Inventory.MomStorage.Slots[0].Count);
        Assert.True(Inventory.Overflow.IsEmpty);
    }

    [Fact]
    public void Discarding_all_empties_overflow_of_any_size()
    {
        // One of each item that isn't special, far more than the bag can hold. Special items are
        // left out.
        foreach (ItemData itemData in _driver.Stage.Content.All<ItemData>().Where(static itemData => itemData.type != ItemType.Spesial))
        {
            Inventory.AddItem(itemData, ItemQuality.Biasa);
        }

        _driver.Tap("throwAllAway").Tap("yes");

        Assert.True(Inventory.Overflow.IsEmpty);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bag_title_says_full_until_item_is_sold(bool onlyTaps)
    {
        _driver.AddToBag(s_itemsThatFillBag).AddToBag(Tempeh).WaitFor<Widget>("chest1");
        if (onlyTaps) _driver.Tap("slot1").Tap("chest1"); // no room for it in the bag yet
        Assert.Equal("Tas Penuh!", Title()); // "Bag Full!"

        // Both ways to sell must update the title: tapping the button for the selected item, or
        // dragging it from the slot.
        if (onlyTaps) _driver.TapDropTarget("sellButton");
        else _driver.Drag("slot1", "sell");
        Assert.Equal("Tas Ayu", Title());

        // Reads the title from the window two levels above the slot. Without such a window it
        // returns an empty text, and the comparison fails.
        string Title() => _driver.WaitFor<Widget>("slot1").Parent!.Parent is PaperWindow bag ? bag.Title : "";
    }

    [Fact]
    public void Quick_drop_of_unsellable_item_still_shows_reason()
    {
        // Drags straight from the item bar without opening the bag, so the reason has to come as a
        // notification.
        _driver.AddToBag(BambooRod).Drag(_driver.BarSlotOf(BambooRod), "sell").Wait(seconds: 0.5f);

        Assert.Equal("Sayang\ndijual", _driver.NotificationText);
    }

    [Fact]
    public void Bag_plays_sounds_when_opened_and_closed()
    {
        _driver.AddToBag(Apple).Tap("openBag");
        Assert.Contains(_driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.openInventory);

        _driver.PressKeys(Key.Escape);
        Assert.Contains(_driver.Stage.Sounds.Playing, static source => source.Sound == GLOBAL.SoundLibrary.closeInventory);
    }

    [Fact]
    public void Notification_appears_within_three_seconds_after_many_sales()
    {
        _driver.AddToBag(WateringCan, 5).Tap("openBag");
        // The fifth can is the last one by then and can't be sold, so a refusal follows the sales.
        for (int number = 1; number <= 5; number++) _driver.Drag($"slot{number}", "sell"); // tools don't stack

        // Must not have to wait behind the messages of all the sales before it.
        SystemLocator.UISystem.Notify("Eh!", icon: null);
        _driver.Wait(seconds: 3);
        Assert.Equal("Eh!", _driver.NotificationText);
    }

    private ItemData ItemNamed(string name) => _driver.Stage.Content.Get<ItemData>(name);
}
