using actor;
using core;
using engine.tests;
using flows;
using userInterface;

namespace item.tests;

public sealed class InventoryPanelTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly InventorySystem _inventory;

    public InventoryPanelTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        SystemRegistry.Load();
        _input = new InputSimulator(_testStage);
        _inventory = SystemLocator.InventorySystem;
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData(7, "2 Apel", "5 Apel")]
    [InlineData(4, "Apel", "3 Apel")]
    public void Long_press_splits_a_stack_and_a_part_can_be_dragged_to_a_slot(int count, string moved, string stayed)
    {
        AddItems("Apel", count);
        OpenChest();

        LongPress("slot1");
        Assert.Equal(0, CountIn("slot1"));
        Tap("toLeft");
        _input.PointAt(Find("rightPart")).DragTo(Find("chest3"));

        Assert.Equal((moved, stayed), (Describe(_inventory.MomStorage.Slots[2]), Describe(_inventory.BagSlots[0])));
        Assert.False(_testStage.CanUse("leftPart"));
        Assert.Equal(int.Parse(stayed[..1]), CountIn("slot1"));
    }

    [Fact]
    public void Split_part_never_swaps_places_and_a_single_item_is_not_split()
    {
        AddItems("Apel", 4);
        AddItems("Telur", 1);
        OpenChest();

        LongPress("slot2");
        Assert.False(_testStage.CanUse("leftPart"));
        LongPress("slot1");
        _input.PointAt(Find("leftPart")).DragTo(Find("slot2"));

        Assert.Equal(("4 Apel", "Telur"), (Describe(_inventory.BagSlots[0]), Describe(_inventory.BagSlots[1])));
    }

    [Fact]
    public void Tap_moves_a_stack_to_the_other_inventory_as_far_as_it_has_room()
    {
        AddItems("Apel", 8);
        for (int i = 0; i < 5; i++) _inventory.MomStorage.Add(ItemDatabase.CreateItem(Item("Apel"), ItemQuality.Biasa)!);
        OpenChest();

        Tap("slot1");
        Assert.Equal(["", "10 Apel", "3 Apel"],
            [Describe(_inventory.BagSlots[0]), .. _inventory.MomStorage.Slots.Take(2).Select(Describe)]);
        Tap("chest1");
        Assert.Equal("10 Apel", Describe(_inventory.BagSlots[0]));
    }

    [Fact]
    public void Overflow_is_shown_beside_the_open_bag_until_there_is_room()
    {
        FillBag();
        OpenBag();
        _input.PressKeys(Key.Escape);
        Assert.Null(UISystem.Panels.TopType);

        OpenBag();
        _input.PointAt(Find("slot2")).DragTo(Find("sell"));
        _input.PointAt(Find("chest1")).DragTo(Find("slot9")); // locked slot: goes to a free one
        _testStage.Step();

        Assert.Equal(["Gembor", "2 Apel"], _inventory.BagSlots.Take(2).Select(Describe));
        Assert.False(_testStage.CanUse("chest1"));
    }

    [Fact]
    public void Overflow_list_shrinks_when_items_leave_it()
    {
        FillBag();
        OpenBag();
        string[] itemNames = ["Pisang", "Telur", "Wader", "Mangga", "Stroberi", "Semangka", "Kelapa", "Bayam", "Cabai", "Tomat"];
        Array.ForEach(itemNames, itemName => AddItems(itemName, 1));
        _testStage.Step();
        Assert.True(_testStage.CanUse("chest11"));

        _input.PointAt(Find("chest1")).DragTo(Find("sell"));
        _testStage.Step();
        Assert.False(_testStage.CanUse("chest11"));
        Assert.Equal("Tomat", Describe(_inventory.Overflow.Slots[0]));
    }

    [Fact]
    public void Eating_makes_room_for_items_in_the_overflow()
    {
        GLOBAL.Player.Energy = 20;
        AddItems("Apel", 1);
        AddItems("Gembor", 5);
        OpenBag();

        _input.PointAt(Find("slot1")).Press().PointAt(Find("slot2")); // dragging food shows the eat target
        _input.PointAt(Find("eat")).Release();
        _testStage.Step();
        Tap("chest1");

        int expectedEnergy = 20 + Item("Apel").energyGain;
        Assert.Equal((expectedEnergy, "Gembor", true),
            (GLOBAL.Player.Energy, Describe(_inventory.BagSlots[0]), _inventory.Overflow.IsEmpty));
    }

    [Fact]
    public void Discarding_the_overflow_keeps_items_that_must_not_be_discarded()
    {
        FillBag();
        AddItems("Kursi Plastik", 1);
        OpenBag();

        Tap("throwAllAway");
        Tap("no");
        Assert.Equal("2 Apel", Describe(_inventory.Overflow.Slots[0]));
        Tap("throwAllAway");
        Tap("yes");

        Assert.Equal(["Kursi Plastik"], _inventory.Overflow.Slots.Where(static slot => slot.Count > 0).Select(Describe));
        Assert.Null(UISystem.Panels.TopType);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void No_item_is_lost_by_random_drags_splits_and_closed_panels(int seed)
    {
        string[] slotNames = [.. Enumerable.Range(1, 15).SelectMany(i => (string[])[$"slot{i}", $"chest{i}"]), "leftPart", "rightPart"];
        string[] buttons = ["toLeft", "toRight", "closeSplit", "besideSplit"];
        var random = new Random(seed);
        AddItems("Tas Anyam", 1);
        foreach (string itemName in (string[])["Apel", "Pisang", "Telur", "Wader"])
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
            if (_testStage.CanUse("leftPart")) timesSplit++;
            if (!_testStage.CanUse(slotName)) slotName = PickRandom(_testStage.CanUse("leftPart") ? buttons : slotNames);
            if (!_testStage.CanUse(slotName)) continue;
            switch (random.Next(8))
            {
                case 0: Tap(slotName); break;
                case 1: LongPress(slotName); break;
                case 2: // the panel closes during a drag
                    _input.PointAt(Find(slotName)).Press().PointAt(Find(PickRandom(slotNames)));
                    UISystem.Panels.Pop();
                    _input.Release();
                    OpenChest();
                    break;
                default: _input.PointAt(Find(slotName)).DragTo(Find(PickRandom(slotNames))); break;
            }
        }

        Assert.Equal(before, ItemIds());
        Assert.True(_inventory.Overflow.IsEmpty && !_inventory.MomStorage.IsEmpty && timesSplit > 20);
        string PickRandom(string[] names) => names[random.Next(names.Length)];
    }

    private static string Describe(InventorySlot slot) =>
        slot.Count == 0 ? "" : slot.Count == 1 ? slot.Items[0].Data.name : $"{slot.Count} {slot.Items[0].Data.name}";

    private ItemData Item(string name) => _testStage.Stage.Content.Get<ItemData>(name);
    private void AddItems(string itemName, int count) => _inventory.AddItem(Item(itemName), ItemQuality.Biasa, count);

    /// <summary>Fills the bag with five tools, so that two apples go to the overflow.</summary>
    private void FillBag()
    {
        AddItems("Gembor", 5);
        AddItems("Apel", 2);
    }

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

    private Element Find(string name) => _testStage.Stage.Canvases.Find(name)!;
    private int CountIn(string slotName) =>
        ((ItemSlotView)Find(slotName)).ItemPicture is null ? 0 : ((ItemSlotView)Find(slotName)).Slot!.Count;

    private void Tap(string name)
    {
        _testStage.Play(seconds: 0.2f); // until the opening animation is over
        _input.Tap(Find(name));
    }

    private void LongPress(string name)
    {
        _input.PointAt(Find(name)).Press();
        _testStage.Step(0.5f);
        _testStage.Step(0.5f);
        _input.Release();
    }
}
