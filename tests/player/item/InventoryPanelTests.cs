using actor;
using core;
using engine.tests;
using flows;
using userInterface;

namespace item.tests;

public sealed class InventoryPanelTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly InventorySystem _items;

    public InventoryPanelTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        SystemRegistry.Load();
        _hand = new Hand(_quiet);
        _items = SystemLocator.InventorySystem;
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData(7, "2 Apel", "5 Apel")]
    [InlineData(4, "Apel", "3 Apel")]
    public void Long_press_splits_a_stack_and_a_part_can_be_dragged_to_a_slot(int count, string moved, string stayed)
    {
        Give("Apel", count);
        OpenChest();

        LongPress("slot1");
        Assert.Equal(0, CountIn("slot1"));
        Tap("toLeft");
        _hand.PointAt(Find("rightPart")).DragTo(Find("chest3"));

        Assert.Equal((moved, stayed), (Describe(_items.MomStorage.Slots[2]), Describe(_items.BagSlots[0])));
        Assert.False(_quiet.Has("leftPart"));
        Assert.Equal(int.Parse(stayed[..1]), CountIn("slot1"));
    }

    [Fact]
    public void Split_part_never_swaps_places_and_a_single_item_is_not_split()
    {
        Give("Apel", 4);
        Give("Telur", 1);
        OpenChest();

        LongPress("slot2");
        Assert.False(_quiet.Has("leftPart"));
        LongPress("slot1");
        _hand.PointAt(Find("leftPart")).DragTo(Find("slot2"));

        Assert.Equal(("4 Apel", "Telur"), (Describe(_items.BagSlots[0]), Describe(_items.BagSlots[1])));
    }

    [Fact]
    public void Tap_moves_a_stack_to_the_other_inventory_as_far_as_it_has_room()
    {
        Give("Apel", 8);
        for (int i = 0; i < 5; i++) _items.MomStorage.Add(ItemDatabase.CreateItem(Item("Apel"), ItemQuality.Biasa)!);
        OpenChest();

        Tap("slot1");
        Assert.Equal(["", "10 Apel", "3 Apel"],
            [Describe(_items.BagSlots[0]), .. _items.MomStorage.Slots.Take(2).Select(Describe)]);
        Tap("chest1");
        Assert.Equal("10 Apel", Describe(_items.BagSlots[0]));
    }

    [Fact]
    public void Overflow_is_shown_beside_the_open_bag_until_there_is_room()
    {
        Fill();
        OpenBag();
        _hand.Strike(Key.Escape);
        Assert.Null(UISystem.Panels.TopType);

        OpenBag();
        _hand.PointAt(Find("slot2")).DragTo(Find("sell"));
        _hand.PointAt(Find("chest1")).DragTo(Find("slot9")); // locked slot: goes to a free one
        _quiet.Step();

        Assert.Equal(["Gembor", "2 Apel"], _items.BagSlots.Take(2).Select(Describe));
        Assert.False(_quiet.Has("chest1"));
    }

    [Fact]
    public void Overflow_list_shrinks_when_items_leave_it()
    {
        Fill();
        OpenBag();
        string[] things = ["Pisang", "Telur", "Wader", "Mangga", "Stroberi", "Semangka", "Kelapa", "Bayam", "Cabai", "Tomat"];
        Array.ForEach(things, thing => Give(thing, 1));
        _quiet.Step();
        Assert.True(_quiet.Has("chest11"));

        _hand.PointAt(Find("chest1")).DragTo(Find("sell"));
        _quiet.Step();
        Assert.False(_quiet.Has("chest11"));
        Assert.Equal("Tomat", Describe(_items.Overflow.Slots[0]));
    }

    [Fact]
    public void Eating_makes_room_for_items_in_the_overflow()
    {
        GLOBAL.Player.Energy = 20;
        Give("Apel", 1);
        Give("Gembor", 5);
        OpenBag();

        _hand.PointAt(Find("slot1")).Press().PointAt(Find("slot2")); // dragging food shows the eat target
        _hand.PointAt(Find("eat")).Release();
        _quiet.Step();
        Tap("chest1");

        int strength = 20 + Item("Apel").energyGain;
        Assert.Equal((strength, "Gembor", true), (GLOBAL.Player.Energy, Describe(_items.BagSlots[0]), _items.Overflow.IsEmpty));
    }

    [Fact]
    public void Discarding_the_overflow_keeps_items_that_must_not_be_discarded()
    {
        Fill();
        Give("Kursi Plastik", 1);
        OpenBag();

        Tap("throwAllAway");
        Tap("no");
        Assert.Equal("2 Apel", Describe(_items.Overflow.Slots[0]));
        Tap("throwAllAway");
        Tap("yes");

        Assert.Equal(["Kursi Plastik"], _items.Overflow.Slots.Where(static slot => slot.Count > 0).Select(Describe));
        Assert.Null(UISystem.Panels.TopType);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void No_item_is_lost_by_random_drags_splits_and_closed_panels(int seed)
    {
        string[] places = [.. Enumerable.Range(1, 15).SelectMany(i => (string[])[$"slot{i}", $"chest{i}"]), "leftPart", "rightPart"];
        string[] buttons = ["toLeft", "toRight", "closeSplit", "besideSplit"];
        var chance = new Random(seed);
        Give("Tas Anyam", 1);
        foreach (string thing in (string[])["Apel", "Pisang", "Telur", "Wader"])
        {
            Give(thing, 6);
            _items.AddItem(Item(thing), ItemQuality.Bagus, 3);
        }
        int[] before = Pieces();
        int divided = 0;
        OpenChest();

        for (int moves = 0; moves < 1000; moves++)
        {
            string place = Any(places);
            if (_quiet.Has("leftPart")) divided++;
            if (!_quiet.Has(place)) place = Any(_quiet.Has("leftPart") ? buttons : places);
            if (!_quiet.Has(place)) continue;
            switch (chance.Next(8))
            {
                case 0: Tap(place); break;
                case 1: LongPress(place); break;
                case 2: // the panel closes during a drag
                    _hand.PointAt(Find(place)).Press().PointAt(Find(Any(places)));
                    UISystem.Panels.Pop();
                    _hand.Release();
                    OpenChest();
                    break;
                default: _hand.PointAt(Find(place)).DragTo(Find(Any(places))); break;
            }
        }

        Assert.Equal(before, Pieces());
        Assert.True(_items.Overflow.IsEmpty && !_items.MomStorage.IsEmpty && divided > 20);
        string Any(string[] names) => names[chance.Next(names.Length)];
    }

    private static string Describe(InventorySlot slot) =>
        slot.Count == 0 ? "" : slot.Count == 1 ? slot.Items[0].Data.name : $"{slot.Count} {slot.Items[0].Data.name}";

    private ItemData Item(string name) => _quiet.Stage.Content.Get<ItemData>(name);
    private void Give(string thing, int count) => _items.AddItem(Item(thing), ItemQuality.Biasa, count);

    /// <summary>Fills the bag with five tools, so that two apples go to the overflow.</summary>
    private void Fill()
    {
        Give("Gembor", 5);
        Give("Apel", 2);
    }

    private int[] Pieces() =>
        [.. _items.BagSlots.Concat(_items.MomStorage.Slots).SelectMany(static slot => slot.Items).Select(static piece => piece.Id).Order()];

    private void OpenBag()
    {
        UISystem.Panels.Push<InventoryPanel>();
        _quiet.Step();
    }

    private void OpenChest()
    {
        InventoryPanel.Open(_items.MomStorage);
        _quiet.Step();
    }

    private Element Find(string name) => _quiet.Stage.Canvases.Find(name)!;
    private int CountIn(string place) => ((ItemSlotView)Find(place)).Thing is null ? 0 : ((ItemSlotView)Find(place)).Slot!.Count;

    private void Tap(string name)
    {
        _quiet.Play(seconds: 0.2f); // until the opening animation is over
        _hand.Tap(Find(name));
    }

    private void LongPress(string name)
    {
        _hand.PointAt(Find(name)).Press();
        _quiet.Step(0.5f);
        _quiet.Step(0.5f);
        _hand.Release();
    }
}
