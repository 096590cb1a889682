/*
 * Tests inventories and their slots on their own, with simple fake items instead of the game's.
 * CreateItems makes items of one kind and CreateBag puts given stacks into given slots. Most tests
 * then do one kind of operation and compare the counts of the slots. The last one mixes random
 * moves, swaps, splits and locks and checks after each step that the items and stacks are still
 * intact.
 */
namespace item.tests;

/// <summary>Slots and stacks, with items that stack up to four.</summary>
public sealed class InventoryTests : IDisposable
{
    // Ids of items.
    private const int Apple = 55, Wader = 100;

    /// <summary>
    /// The expected counts in the tests are worked out from this limit, so changing it means
    /// changing them too.
    /// </summary>
    private const int MaxStack = 4;

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Item_goes_to_the_first_slot_that_accepts_it()
    {
        var bag = new Inventory(4);
        bag.Slots[1].Locked = true;
        FakeItem[] items = [new(Apple), new(Apple, ItemQuality.Bagus), .. CreateItems(Apple, 4)];
        Assert.All(items, item => Assert.True(bag.Add(item)));

        // A full stack of apples, the locked slot, the better apple, and the fifth of the others.
        Assert.Equal([4, 0, 1, 1], bag.Slots.Select(slot => slot.Count));
        // Three slots hold apples and the fourth is locked, so another kind finds no place and Add
        // returns false.
        Assert.False(bag.Add(new FakeItem(Wader)));
    }

    [Fact]
    public void Growing_inventory_accepts_any_number_of_items()
    {
        // Starts without a slot and adds one when needed: nine apples need three.
        var storage = new Inventory(0, grows: true);

        Assert.All(CreateItems(Apple, 9), item => Assert.True(storage.Add(item)));

        Assert.Equal([4, 4, 1], storage.Slots.Select(slot => slot.Count));
    }

    [Fact]
    public void Moving_a_stack_fills_the_other_one_and_leaves_the_rest()
    {
        // The first stack has room for one more apple, so three of the four stay behind.
        Inventory bag = CreateBag(CreateItems(Apple, 3), CreateItems(Apple, 4));
        bag.Slots[0].MoveFrom(bag.Slots[1]);
        Assert.Equal([4, 3], bag.Slots.Select(slot => slot.Count));
    }

    [Fact]
    public void Stacks_of_different_kinds_do_not_join()
    {
        Inventory bag = CreateBag(CreateItems(Apple, 2), CreateItems(Wader, 2));
        bag.Slots[0].MoveFrom(bag.Slots[1]);
        Assert.Equal([2, 2], bag.Slots.Select(slot => slot.Count));
    }

    [Fact]
    public void Stacks_of_different_kinds_can_swap_places()
    {
        // MoveFrom would leave these stacks alone, but Swap exchanges them as a whole, even though
        // the first one is full.
        Inventory bag = CreateBag(CreateItems(Apple, 4), CreateItems(Wader, 2));
        bag.Slots[0].Swap(bag.Slots[1]);
        Assert.Equal([Wader, Apple], bag.Slots.Select(slot => slot.DataId));
        Assert.Equal([2, 4], bag.Slots.Select(slot => slot.Count));
    }

    [Fact]
    public void Slot_and_inventory_raise_Changed_once_for_each_change()
    {
        FakeItem[] apples = CreateItems(Apple, 3);
        // The empty array gives the bag a second slot with nothing in it, as a target for the move
        // below.
        Inventory bag = CreateBag(apples, []);
        List<string> events = [];
        bag.Changed += () => events.Add("bag");
        bag.Slots[0].Changed += slot => events.Add($"first {slot.Count}");
        bag.Slots[1].Changed += slot => events.Add($"second {slot.Count}");

        // Using the item raises Released, and the slot must remove it without being told by the
        // test.
        apples[0].Use();
        bag.Slots[1].MoveFrom(bag.Slots[0]);
        bag.Remove(apples[1]);
        bag.Remove(apples[1]); // no longer in the bag: raises nothing
        bag.Clear();

        // The slot reports before its bag. The move of two apples gives one event per slot, the
        // target's first, and Clear raises nothing for the slot that is already empty.
        Assert.Equal(["first 2", "bag", "second 2", "bag", "first 0", "bag", "second 1", "bag", "second 0", "bag"], events);
    }

    [Fact]
    public void No_item_is_lost_or_duplicated_by_random_moves_swaps_and_splits()
    {
        var random = new Random(Seed: 7); // any number
        IEnumerable<FakeItem> bestApples = Enumerable.Range(0, 12).Select(_ => new FakeItem(Apple, ItemQuality.Premium));
        // Three kinds of twelve items make nine stacks of four, which fit into the ten slots of
        // the bag.
        FakeItem[] items = [.. CreateItems(Apple, 12), .. CreateItems(Wader, 12), .. bestApples];
        Inventory bag = new(10), chest = new(5), splitBox = new(2);
        Assert.All(items, item => Assert.True(bag.Add(item)));
        InventorySlot[] slots = [.. bag.Slots, .. chest.Slots, .. splitBox.Slots];

        for (int i = 0; i < 20_000; i++)
        {
            // Both can be the same slot, so moving or swapping a slot with itself is tested as
            // well.
            InventorySlot from = random.GetItems(slots, 1)[0], to = random.GetItems(slots, 1)[0];
            switch (random.Next(5))
            {
                case 0: to.MoveFrom(from); break;
                case 1: to.Swap(from); break;
                // Half of the stack, rounded up: a stack of 3 gives 2, and an empty one gives 0.
                case 2: splitBox.Slots[random.Next(2)].MoveFrom(from, (from.Count + 1) / 2); break;
                case 3: foreach (InventorySlot splitSlot in splitBox.Slots) to.MoveFrom(splitSlot); break;
                // Locks and unlocks at random, so the other operations also meet locked slots,
                // both empty and filled.
                default: to.Locked = !to.Locked; break;
            }

            // A lost item lowers the number of distinct ones. An item in two places does not, but
            // it raises the sum checked next.
            Assert.Equal(items.Length, slots.SelectMany(slot => slot.Items).Distinct().Count());
            Assert.Equal(items.Length, slots.Sum(slot => slot.Count));
            Assert.All(slots, static slot => Assert.InRange(slot.Count, 0, MaxStack));
            Assert.All(slots, static slot => Assert.All(slot.Items, item => Assert.True(IItem.IsSameItem(item, slot.Items[0]))));
        }
    }

    private static FakeItem[] CreateItems(int id, int count) => [.. Enumerable.Range(0, count).Select(_ => new FakeItem(id))];

    /// <summary>
    /// Fills each slot directly, because Add would join stacks of the same kind. A stack larger
    /// than MaxStack makes the assertion fail.
    /// </summary>
    private static Inventory CreateBag(params FakeItem[][] stacks)
    {
        var bag = new Inventory(stacks.Length);
        for (int i = 0; i < stacks.Length; i++) Assert.All(stacks[i], item => Assert.True(bag.Slots[i].TryAdd(item)));
        return bag;
    }

    private sealed class FakeItem(int id, ItemQuality quality = ItemQuality.Biasa) : IItem
    {
        public event Action<IItem>? Released;

        /// <summary>
        /// The same for all fake items, so the tests tell them apart only as objects.
        /// </summary>
        public int Id => 0;
        public ItemData Data { get; } = new() { name = "piece", id = id, icon = null!, itemName = default, itemDescription = default };
        public int DataId => id;
        public ItemType ItemType => ItemType.None;
        public ItemQuality Quality => quality;
        /// <summary>
        /// The class name is needed, because MaxStack alone would mean this property and call
        /// itself without end.
        /// </summary>
        public int MaxStack => InventoryTests.MaxStack;

        /// <summary>
        /// Stands for using the item up. Whoever holds it learns of this only through the event,
        /// and without a listener nothing happens.
        /// </summary>
        public void Use() => Released?.Invoke(this);
    }
}
