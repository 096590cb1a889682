/*
 * Tests the inventory panel as a player uses it, with simulated taps, long presses, drags and keys
 * on a test stage. A test usually fills the bag with AddItems or FillBag, opens the panel with
 * OpenBag or OpenChest, and then acts on elements that Find looks up by name. Results are checked
 * in the slots of the inventory system and, through CanUse and CountIn, on the screen. The stage
 * must step after a panel opens and after changes that the screen has to show.
 */
using actor;
using core;
using userInterface;

namespace item.tests;

/// <summary>
/// The bag beside a chest or beside the overflow. On the screen, the slots of the bag are called slot1, slot2 and so on, and the
/// others chest1, chest2 and so on. A stack that is being split is shown as leftPart and rightPart.
/// </summary>
public sealed class InventoryPanelTests : IDisposable
{
    // A tool, which fills a slot by itself, and food.
    private const string WateringCan = "Gembor", Apple = "Apel", Egg = "Telur";
    private const string PlasticChair = "Kursi Plastik", Basket = "Tas Anyam";

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly InventorySystem _inventory;

    /// <summary>
    /// The inventory is fetched last, after the program has started and the systems are loaded,
    /// because the tests compare the panel with this object.
    /// </summary>
    public InventoryPanelTests()
    {
        _testStage.StartProgram();
        SystemRegistry.Load();
        _input = new InputSimulator(_testStage);
        _inventory = SystemLocator.InventorySystem;
    }

    /// <summary>
    /// xUnit calls this after each test, so errors found by the stage make that test fail too.
    /// </summary>
    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// The numbers fit a split into halves with the larger one on the left, after which toLeft
    /// moves one apple: 7 becomes 4 and 3, then 5 and 2, while 4 becomes 2 and 2, then 3 and 1.
    /// </summary>
    [Theory]
    [InlineData(7, "2 Apel", "5 Apel")]
    [InlineData(4, "Apel", "3 Apel")]
    public void Long_press_splits_a_stack_and_a_part_can_be_dragged_to_a_slot(int count, string moved, string stayed)
    {
        AddItems(Apple, count);
        OpenChest();

        LongPress("slot1");
        // While the two parts are shown, the slot itself has no picture and counts as empty on the
        // screen.
        Assert.Equal(0, CountIn("slot1"));
        Tap("toLeft");
        _input.PointAt(Find("rightPart")).DragTo(Find("chest3"));

        // Names on the screen count from 1 and slots from 0, so chest3 is Slots[2].
        Assert.Equal((moved, stayed), (Describe(_inventory.MomStorage.Slots[2]), Describe(_inventory.BagSlots[0])));
        Assert.False(_testStage.CanUse("leftPart"));
        // The first character is the count, "5 Apel" giving 5, so the test data must keep this
        // part to a single digit.
        Assert.Equal(int.Parse(stayed[..1]), CountIn("slot1"));
    }

    [Fact]
    public void Single_item_is_not_split()
    {
        AddItems(Egg, 1);
        OpenChest();
        LongPress("slot1");
        Assert.False(_testStage.CanUse("leftPart"));

        // The second egg joins the first one in slot1. The same long press must now split the
        // stack of two.
        AddItems(Egg, 1);
        LongPress("slot1");
        Assert.True(_testStage.CanUse("leftPart"));
    }

    /// <summary>
    /// Dropping a part on the egg must put all four apples back together in their slot and leave
    /// the egg where it is.
    /// </summary>
    [Fact]
    public void Part_of_a_split_stack_never_swaps_places_with_another_item()
    {
        AddItems(Apple, 4);
        AddItems(Egg, 1);
        OpenChest();
        LongPress("slot1");
        _input.PointAt(Find("leftPart")).DragTo(Find("slot2"));

        Assert.Equal(("4 Apel", "Telur"), (Describe(_inventory.BagSlots[0]), Describe(_inventory.BagSlots[1])));
    }

    [Fact]
    public void Tap_moves_a_stack_to_the_other_inventory_as_far_as_it_has_room()
    {
        AddItems(Apple, 8);
        // Add takes one item at a time, so the five apples are created one by one.
        for (int i = 0; i < 5; i++) _inventory.MomStorage.Add(ItemDatabase.CreateItem(Item(Apple), ItemQuality.Biasa)!);
        OpenChest();

        // A stack holds ten, so five of the eight apples fill up the chest's stack of five, and
        // the other three start a new one.
        Tap("slot1");
        Assert.Equal(["", "10 Apel", "3 Apel"],
            [Describe(_inventory.BagSlots[0]), .. _inventory.MomStorage.Slots.Take(2).Select(Describe)]);
        // The full stack goes back to the empty bag slot in one tap.
        Tap("chest1");
        Assert.Equal("10 Apel", Describe(_inventory.BagSlots[0]));
    }

    [Fact]
    public void Bag_with_an_overflow_can_be_closed()
    {
        FillBag();
        OpenBag();
        Assert.Equal(typeof(InventoryPanel), UISystem.Panels.TopType);

        // No panel may remain open afterwards, even though the overflow still holds the apples.
        _input.PressKeys(Key.Escape);
        Assert.Null(UISystem.Panels.TopType);
    }

    [Fact]
    public void Item_of_the_overflow_dropped_on_a_locked_slot_goes_to_a_free_one()
    {
        FillBag();
        OpenBag();
        // Selling one of the five tools makes slot2 the only free place, so the apples from the
        // overflow must end up in BagSlots[1].
        _input.PointAt(Find("slot2")).DragTo(Find("sell"));
        _input.PointAt(Find("chest1")).DragTo(Find("slot9")); // locked
        _testStage.Step();

        Assert.Equal(["Gembor", "2 Apel"], _inventory.BagSlots.Take(2).Select(Describe));
        Assert.False(_testStage.CanUse("chest1")); // the overflow is empty
    }

    [Fact]
    public void Overflow_list_shrinks_when_items_leave_it()
    {
        FillBag();
        OpenBag();
        // The bag is full, so each of these ten kinds starts a stack in the overflow. With the
        // apples that makes eleven, the last one being chest11.
        string[] itemNames = ["Pisang", "Telur", "Wader", "Mangga", "Stroberi", "Semangka", "Kelapa", "Bayam", "Cabai", "Tomat"];
        Array.ForEach(itemNames, itemName => AddItems(itemName, 1));
        _testStage.Step();
        Assert.True(_testStage.CanUse("chest11"));

        _input.PointAt(Find("chest1")).DragTo(Find("sell"));
        _testStage.Step();
        Assert.False(_testStage.CanUse("chest11"));
        // Tomat was added last and is expected in the first slot, so the overflow need not keep
        // its order when a stack leaves.
        Assert.Equal("Tomat", Describe(_inventory.Overflow.Slots[0]));
    }

    [Fact]
    public void Eating_makes_room_for_items_in_the_overflow()
    {
        const int energyBefore = 20;
        GLOBAL.Player.Energy = energyBefore;
        AddItems(Apple, 1);
        // The apple and four tools fill the five slots, and the fifth tool goes to the overflow.
        AddItems(WateringCan, 5);
        OpenBag();

        _input.PointAt(Find("slot1")).Press().PointAt(Find("slot2")); // dragging food shows the eat target
        _input.PointAt(Find("eat")).Release();
        _testStage.Step();
        // The eaten apple has left slot1 free, so the tool can move there from the overflow.
        Tap("chest1");

        Assert.Equal(energyBefore + Item(Apple).energyGain, GLOBAL.Player.Energy);
        Assert.Equal(WateringCan, Describe(_inventory.BagSlots[0]));
        Assert.True(_inventory.Overflow.IsEmpty);
    }

    [Fact]
    public void Overflow_is_discarded_only_after_a_confirmation()
    {
        FillBag();
        OpenBag();
        Tap("throwAllAway");
        Tap("no");
        Assert.Equal("2 Apel", Describe(_inventory.Overflow.Slots[0]));
    }

    [Fact]
    public void Discarding_the_overflow_keeps_items_that_must_not_be_discarded()
    {
        FillBag();
        // The bag is already full, so the chair goes to the overflow behind the apples.
        AddItems(PlasticChair, 1);
        OpenBag();
        Tap("throwAllAway");
        Tap("yes");

        // Empty slots are skipped, because the overflow may still have some after the apples are
        // gone.
        Assert.Equal([PlasticChair], _inventory.Overflow.Slots.Where(static slot => slot.Count > 0).Select(Describe));
        Assert.Null(UISystem.Panels.TopType);
    }

    /// <summary>
    /// A fixed seed makes each case repeat the same choices, so a failure can be reproduced.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void No_item_is_lost_by_random_drags_splits_and_closed_panels(int seed)
    {
        string[] slotNames = [.. Enumerable.Range(1, 15).SelectMany(i => (string[])[$"slot{i}", $"chest{i}"]), "leftPart", "rightPart"];
        string[] buttons = ["toLeft", "toRight", "closeSplit", "besideSplit"];
        var random = new Random(seed);
        AddItems(Basket, 1); // five more slots
        // Each kind comes in two qualities, which do not stack together. That makes eight stacks
        // for the ten open slots, so the overflow starts empty.
        foreach (string itemName in (string[])[Apple, "Pisang", Egg, "Wader"])
        {
            AddItems(itemName, 6);
            _inventory.AddItem(Item(itemName), ItemQuality.Bagus, 3);
        }
        int[] before = ItemIds();
        int timesSplit = 0;
        OpenChest();

        for (int moves = 0; moves < 1000; moves++)
        {
            string slotName = PickRandom(slotNames);
            // Counts rounds that begin with a split on the screen, so one split that stays open
            // for several rounds counts several times.
            if (_testStage.CanUse("leftPart")) timesSplit++;
            // If the first choice cannot be used, a second one is drawn, from the split buttons
            // while a stack is being split. If that fails too, the round is skipped.
            if (!_testStage.CanUse(slotName)) slotName = PickRandom(_testStage.CanUse("leftPart") ? buttons : slotNames);
            if (!_testStage.CanUse(slotName)) continue;
            // One round in eight taps on average, one presses long and one closes the panel. The
            // other five drag, and only the start of the drag is checked with CanUse.
            switch (random.Next(8))
            {
                case 0: Tap(slotName); break;
                case 1: LongPress(slotName); break;
                case 2: // the panel closes during a drag
                    _input.PointAt(Find(slotName)).Press().PointAt(Find(PickRandom(slotNames)));
                    // The panel is removed while the pointer is still down, so the release comes
                    // after the dragged element's panel is gone.
                    UISystem.Panels.Pop();
                    _input.Release();
                    OpenChest();
                    break;
                default: _input.PointAt(Find(slotName)).DragTo(Find(PickRandom(slotNames))); break;
            }
        }

        Assert.Equal(before, ItemIds());
        Assert.True(_inventory.Overflow.IsEmpty);
        // Proves that some moves reached the chest. Otherwise the test could pass without moving
        // anything.
        Assert.False(_inventory.MomStorage.IsEmpty);
        Assert.True(timesSplit > 20, "Chance has split too few stacks for this test.");

        string PickRandom(string[] names) => names[random.Next(names.Length)];
    }

    /// <summary>
    /// The first item speaks for the whole stack. A count of one is left out, so a single apple is
    /// "Apel" and two are "2 Apel".
    /// </summary>
    private static string Describe(InventorySlot slot) => slot.Count switch
    {
        0 => "",
        1 => slot.Items[0].Data.name,
        _ => $"{slot.Count} {slot.Items[0].Data.name}",
    };

    private ItemData Item(string name) => _testStage.Stage.Content.Get<ItemData>(name);
    private void AddItems(string itemName, int count) => _inventory.AddItem(Item(itemName), ItemQuality.Biasa, count);

    /// <summary>Fills the bag with five tools, so that two apples go to the overflow.</summary>
    private void FillBag()
    {
        // The tools must come first to take the five slots. Apples added before them would get a
        // slot.
        AddItems(WateringCan, 5);
        AddItems(Apple, 2);
    }

    /// <summary>
    /// Sorted, so only the set of items counts and not their places. The overflow is not included
    /// and needs its own check.
    /// </summary>
    private int[] ItemIds() =>
        [.. from slot in _inventory.BagSlots.Concat(_inventory.MomStorage.Slots) from item in slot.Items orderby item.Id select item.Id];

    private void OpenBag()
    {
        UISystem.Panels.Push<InventoryPanel>();
        _testStage.Step();
    }

    private void OpenChest()
    {
        InventoryPanel.Open(_inventory.MomStorage);
        _testStage.Step();
    }

    /// <summary>
    /// The name must exist on the screen at this moment, because the result is used without a null
    /// check.
    /// </summary>
    private Element Find(string name) => _testStage.Stage.Canvases.Find(name)!;

    /// <summary>Number of items that the player sees in a slot.</summary>
    private int CountIn(string slotName)
    {
        // Without a picture the result is 0 even if the slot has items, as during a split.
        var slotView = (ItemSlotView)Find(slotName);
        return slotView.ItemPicture is null ? 0 : slotView.Slot!.Count;
    }

    private void Tap(string name)
    {
        _testStage.Play(seconds: 0.2f); // until the opening animation is over
        _input.Tap(Find(name));
    }

    private void LongPress(string name)
    {
        // The two steps hold the press for 1 s. A single step of 0.5 s would end it before it
        // counts as long.
        _input.PointAt(Find(name)).Press();
        _testStage.Step(0.5f);
        _testStage.Step(0.5f); // a long press takes 0.8 s
        _input.Release();
    }
}
