/*
 * Tests the bag panel through a simulated hand that presses, drags and taps named elements, and
 * then reads the inventory behind it. The constructor boots the game on a quiet stage and loads
 * its systems before it takes the inventory. Element names count from 1 and slots from 0, so
 * chest3 is MomStorage.Slots[2]. OpenChest shows the storage under the chest names; after Push
 * they stand for the overflow. Both step the stage once before elements are looked up.
 */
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
    private readonly InventorySystem _hers;

    public InventoryPanelTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        SystemRegistry.Load();
        _hand = new Hand(_quiet);
        _hers = SystemLocator.InventorySystem;
    }

    public void Dispose() => _quiet.EndWell();

    /// <summary>
    /// After toLeft, 7 apples lie as 5 and 2, and 4 apples as 3 and 1; the right part is the one
    /// she drags.
    /// </summary>
    [Theory]
    [InlineData(7, "2 Apel", "5 Apel")]
    [InlineData(4, "Apel", "3 Apel")]
    public void A_long_press_divides_a_stack_and_a_part_of_it_goes_where_she_drags_it(int count, string moved, string stayed)
    {
        Give("Apel", count);
        OpenChest();

        Hold("slot1");
        // The slot looks empty while its stack is divided, and shows a count again once the rest
        // is back.
        Assert.Equal(0, CountIn("slot1"));
        Tap("toLeft");
        _hand.PointAt(Find("rightPart")).DragTo(Find("chest3"));

        Assert.Equal((moved, stayed), (Tell(_hers.MomStorage.Slots[2]), Tell(_hers.BagSlots[0])));
        Assert.False(_quiet.Has("leftPart"));
        // Reads only the first character, so a new case must leave 2 to 9 pieces: a single piece
        // is told without a number.
        Assert.Equal(int.Parse(stayed[..1]), CountIn("slot1"));
    }

    [Fact]
    public void A_part_never_trades_places_and_a_single_thing_is_not_divided()
    {
        Give("Apel", 4);
        Give("Telur", 1);
        OpenChest();

        Hold("slot2");
        Assert.False(_quiet.Has("leftPart"));
        Hold("slot1");
        // An egg lies in slot2, so the part goes back and the four apples are whole again.
        _hand.PointAt(Find("leftPart")).DragTo(Find("slot2"));

        Assert.Equal(("4 Apel", "Telur"), (Tell(_hers.BagSlots[0]), Tell(_hers.BagSlots[1])));
    }

    [Fact]
    public void A_tap_brings_a_stack_to_the_other_side_as_far_as_it_has_room()
    {
        Give("Apel", 8);
        for (int i = 0; i < 5; i++) _hers.MomStorage.Add(ItemDatabase.CreateItem(Item("Apel"), ItemQuality.Biasa)!);
        OpenChest();

        Tap("slot1");
        // The chest had 5 apples: 5 more fill that stack to 10, and the last 3 begin a second one.
        Assert.Equal(["", "10 Apel", "3 Apel"],
            [Tell(_hers.BagSlots[0]), .. _hers.MomStorage.Slots.Take(2).Select(Tell)]);
        Tap("chest1");
        Assert.Equal("10 Apel", Tell(_hers.BagSlots[0]));
    }

    [Fact]
    public void What_does_not_fit_is_shown_whenever_she_opens_her_bag_until_there_is_room()
    {
        Fill();
        Push();
        _hand.Strike(Key.Escape);
        Assert.Null(UISystem.Panels.TopType);

        Push();
        // The bag is full and the two apples wait as chest1; selling what lies in slot2 frees the
        // place where they end up.
        _hand.PointAt(Find("slot2")).DragTo(Find("sell"));
        _hand.PointAt(Find("chest1")).DragTo(Find("slot9")); // that place is locked: it goes where there is room
        _quiet.Step();

        Assert.Equal(["Gembor", "2 Apel"], _hers.BagSlots.Take(2).Select(Tell));
        Assert.False(_quiet.Has("chest1"));
    }

    [Fact]
    public void A_long_list_of_what_does_not_fit_becomes_short_again()
    {
        Fill();
        Push();
        string[] things = ["Pisang", "Telur", "Wader", "Mangga", "Stroberi", "Semangka", "Kelapa", "Bayam", "Cabai", "Tomat"];
        Array.ForEach(things, thing => Give(thing, 1));
        _quiet.Step();
        // Two apples and ten other things make eleven stacks in the overflow.
        Assert.True(_quiet.Has("chest11"));

        _hand.PointAt(Find("chest1")).DragTo(Find("sell"));
        _quiet.Step();
        Assert.False(_quiet.Has("chest11"));
        // The last stack has moved into the gap that the first one left.
        Assert.Equal("Tomat", Tell(_hers.Overflow.Slots[0]));
    }

    [Fact]
    public void A_meal_makes_room_too()
    {
        GLOBAL.Player.Energy = 20;
        Give("Apel", 1);
        // Four fit beside the apple; the fifth waits as chest1.
        Give("Gembor", 5);
        Push();

        _hand.PointAt(Find("slot1")).Press().PointAt(Find("slot2")); // a meal has its place as soon as she has lifted it
        _hand.PointAt(Find("eat")).Release();
        _quiet.Step();
        Tap("chest1");

        int strength = 20 + Item("Apel").energyGain;
        Assert.Equal((strength, "Gembor", true), (GLOBAL.Player.Energy, Tell(_hers.BagSlots[0]), _hers.Overflow.IsEmpty));
    }

    [Fact]
    public void She_can_throw_it_all_away_but_for_what_is_dear_to_her()
    {
        Fill();
        Give("Kursi Plastik", 1);
        Push();

        Tap("throwAllAway");
        Tap("no");
        Assert.Equal("2 Apel", Tell(_hers.Overflow.Slots[0]));
        Tap("throwAllAway");
        Tap("yes");

        Assert.Equal(["Kursi Plastik"], _hers.Overflow.Slots.Where(static slot => slot.Count > 0).Select(Tell));
        Assert.Null(UISystem.Panels.TopType);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void However_she_drags_divides_and_gives_up_no_piece_is_lost(int seed)
    {
        string[] places = [.. Enumerable.Range(1, 15).SelectMany(i => (string[])[$"slot{i}", $"chest{i}"]), "leftPart", "rightPart"];
        string[] buttons = ["toLeft", "toRight", "closeSplit", "besideSplit"];
        // The seed fixes the moves, so a failing run can be repeated.
        var chance = new Random(seed);
        Give("Tas Anyam", 1);
        foreach (string thing in (string[])["Apel", "Pisang", "Telur", "Wader"])
        {
            Give(thing, 6);
            _hers.AddItem(Item(thing), ItemQuality.Bagus, 3);
        }
        int[] before = Pieces();
        int divided = 0;
        OpenChest();

        for (int moves = 0; moves < 1000; moves++)
        {
            string place = Any(places);
            if (_quiet.Has("leftPart")) divided++;
            // A place that is not on screen is replaced by a button of the open split, or else by
            // another place; if that is missing too, the move is skipped.
            if (!_quiet.Has(place)) place = Any(_quiet.Has("leftPart") ? buttons : places);
            if (!_quiet.Has(place)) continue;
            switch (chance.Next(8))
            {
                case 0: Tap(place); break;
                case 1: Hold(place); break;
                case 2: // the panel closes while she holds something in the air
                    _hand.PointAt(Find(place)).Press().PointAt(Find(Any(places)));
                    UISystem.Panels.Pop();
                    _hand.Release();
                    OpenChest();
                    break;
                // Numbers 3 to 7 come here, so five moves in eight are drags.
                default: _hand.PointAt(Find(place)).DragTo(Find(Any(places))); break;
            }
        }

        Assert.Equal(before, Pieces());
        // Pieces does not look into the overflow, so that must be empty for the comparison to
        // count everything. The other conditions prove that the run did move things and divide
        // stacks.
        Assert.True(_hers.Overflow.IsEmpty && !_hers.MomStorage.IsEmpty && divided > 20);
        string Any(string[] names) => names[chance.Next(names.Length)];
    }

    private static string Tell(InventorySlot slot) =>
        slot.Count == 0 ? "" : slot.Count == 1 ? slot.Items[0].Data.name : $"{slot.Count} {slot.Items[0].Data.name}";

    private ItemData Item(string name) => _quiet.Stage.Content.Get<ItemData>(name);
    private void Give(string thing, int count) => _hers.AddItem(Item(thing), ItemQuality.Biasa, count);

    /// <summary>Five tools, and two apples beside them.</summary>
    private void Fill()
    {
        Give("Gembor", 5);
        Give("Apel", 2);
    }

    private int[] Pieces() =>
        [.. _hers.BagSlots.Concat(_hers.MomStorage.Slots).SelectMany(static slot => slot.Items).Select(static piece => piece.Id).Order()];

    private void Push()
    {
        UISystem.Panels.Push<InventoryPanel>();
        _quiet.Step();
    }

    private void OpenChest()
    {
        InventoryPanel.Open(_hers.MomStorage);
        _quiet.Step();
    }

    private Element Find(string name) => _quiet.Stage.Canvases.Find(name)!;
    /// <summary>
    /// Thing is asked first: when the place shows nothing the count is 0, whatever its slot holds.
    /// </summary>
    private int CountIn(string place) => ((ItemSlotView)Find(place)).Thing is null ? 0 : ((ItemSlotView)Find(place)).Slot!.Count;

    private void Tap(string name)
    {
        _quiet.Play(seconds: 0.2f); // windows open in a moment
        _hand.Tap(Find(name));
    }

    private void Hold(string name)
    {
        _hand.PointAt(Find(name)).Press();
        // The hand stays down for two steps of half a second, which makes this a long press and
        // not a tap.
        _quiet.Step(0.5f);
        _quiet.Step(0.5f);
        _hand.Release();
    }
}
