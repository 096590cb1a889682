using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using actor;
using core;
using economy;
using localization;
using tovarine.util;

namespace item;

/// <summary>
/// The player's items (bag, chests, overflow) and known recipes. New items come in by <see cref="AddItem(IItem)"/> or, as gifts,
/// by <see cref="AddGift(IItem)"/>. The kinds of items are in <see cref="ItemDatabase"/>.
/// </summary>
public sealed class InventorySystem : IGameSystem
{
    private const int Version = 2; // older saves have no MomStorage
    private const int SlotCount = 15;

    // Limit for loading, in case a damaged save lists more. No screen shows as many.
    private const int MaxSlots = 100;

    // Unlocked slots of the first bag. A bigger bag unlocks more.
    private const int InitialSlotCount = 5;
    private const int OverflowSlotCount = 10;

    private static readonly JsonSerializerOptions s_options = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private readonly List<Recipe> _knownRecipes = [];
    private readonly StashedBag _stashedBag = new();
    private readonly Dictionary<int, Recipe> _recipeById = [];
    private readonly FullBag _fullBag = new();

    /// <summary>Raised when an item didn't fit into the bag and went to the overflow.</summary>
    public event Action? BagFull;

    public string Alias => "InventorySystem";
    public LocalizeString SavedPartName => LeftOutTexts.Things;

    // The following inventories are empty until the first game begins. Each new game replaces these objects.

    public Inventory Bag
    {
        get;
        private set
        {
            field.Changed -= EmptyLockedSlots;
            field = value;
            field.Changed += EmptyLockedSlots;
        }
    } = new(0);

    public IReadOnlyList<InventorySlot> BagSlots => Bag.Slots;

    /// <summary>The chest in the house of the player's mother.</summary>
    public Inventory MomStorage { get; private set; } = new(0);

    /// <summary>Items that didn't fit into the bag, until the player makes room.</summary>
    public Inventory Overflow { get; private set; } = new(0);

    /// <summary>Furniture that was put away while the bag was full.</summary>
    public Inventory Storage { get; private set; } = new(0);

    /// <summary>Recipes that the player knows, in the order of learning.</summary>
    public IReadOnlyList<Recipe> KnownRecipes => _knownRecipes;

    /// <summary>Items set aside while a cutscene plays. They still belong to the player.</summary>
    public IEnumerable<IItem> StashedItems => _stashedBag.Items.Except(Bag.Items);

    private IEnumerable<IItem> CarriedItems => Bag.Items.Union(_stashedBag.Items);
    private IEnumerable<IItem> AllItems => CarriedItems.Concat(Overflow.Items).Concat(MomStorage.Items).Concat(Storage.Items);

    public IEnumerator Initialize()
    {
        SystemLocator.EconomySystem.ItemBought += (item, quality) => AddItem(item, quality);
        BagFull += _fullBag.Show;
        foreach (Recipe recipe in Stage.Current.Content.All<Recipe>()) _recipeById.TryAdd(recipe.id, recipe);
        yield break;
    }

    /// <summary>
    /// Adds an item to the bag or, if that is full, to the overflow. A bigger bag isn't stored, but unlocks its slots.
    /// </summary>
    public void AddItem(IItem item)
    {
        if (item.Data is ScriptedItem bag)
        {
            UnlockSlots(bag.slotCapacity);
            foreach (InventorySlot overflowSlot in Overflow.Slots) Bag.MoveFrom(overflowSlot); // there may be room now
            return;
        }
        if (Bag.Add(item)) return;

        Overflow.Add(item);
        BagFull.RaiseSafely(Stage.Current.Log);
    }

    public void AddItem(ItemData data, ItemQuality quality, int count = 1)
    {
        for (int i = 0; i < count; i++)
        {
            if (ItemDatabase.CreateItem(data, quality) is { } item) AddItem(item);
        }
    }

    /// <summary>
    /// Adds a gift. Unlike <see cref="AddItem(IItem)"/>, it uses a locked slot if the bag is full, and moves the item up when
    /// another slot is free.
    /// </summary>
    public void AddGift(IItem item)
    {
        if (item.Data is ScriptedItem || !Bag.AddIgnoringLocks(item)) AddItem(item);
        else if (_stashedBag.IsEmpty && IsHiddenFromItemBar(item)) FullBag.Notify(item.Data);
    }

    public void AddGift(ItemData data, int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (ItemDatabase.CreateItem(data, ItemQuality.Biasa) is { } item) AddGift(item);
        }
    }

    public bool HasInBag(ItemData data) => CountInBag(data) > 0;
    public int CountInBag(ItemData data) => Bag.Items.Count(item => item.DataId == data.id);

    /// <summary>Whether the player has this kind of item in the bag or, during a cutscene, among the items set aside.</summary>
    public bool Carries(ItemData data) => CarriedItems.Any(item => item.Data == data);

    /// <summary>Number of matching items in all inventories, including those set aside for a cutscene.</summary>
    public int Count(Predicate<ItemData> matches) => AllItems.Count(item => matches(item.Data));

    /// <summary>Removes an item from the bag or the storage without releasing it, for example to place it in a room.</summary>
    public void RemoveItem(IItem item)
    {
        if (!Bag.Remove(item)) Storage.Remove(item);
    }

    /// <summary>Takes back an item that was placed in a room. It goes to the storage if the bag is full.</summary>
    public void StoreItem(IItem item)
    {
        if (!Bag.Add(item)) Storage.Add(item);
    }

    /// <summary>Removes up to this many items from the bag, lowest quality first. Includes items set aside for a cutscene.</summary>
    public void RemoveItem(ItemData data, int count)
    {
        foreach (IItem item in CarriedItems.Where(item => item.Data == data).OrderBy(static item => item.Quality).Take(count).ToArray())
        {
            Bag.Remove(item);
            _stashedBag.Remove(item);
        }
    }

    public void AddRecipe(Recipe recipe) => _knownRecipes.AddUnique(recipe);

    /// <summary>For each variant of the recipe: the matching items in the bag, and whether they are enough.</summary>
    public IReadOnlyList<(IReadOnlyList<IItem> items, bool isComplete)> CollectRecipeMaterials(Recipe recipe) =>
    [
        .. from variant in recipe.allEntry
           let selection = new IngredientSelection(variant).PickBestFrom(Bag)
           select (selection.Items, selection.IsComplete),
    ];

    /// <summary>Sets the contents of the bag aside for a cutscene, so that items received in it have room.</summary>
    public void HoldInventory() => _stashedBag.Stash(Bag);

    /// <summary>
    /// Makes sure that the bag has this many of an item that a cutscene needs. Fetches them from wherever the player keeps them.
    /// </summary>
    public void EnsureInBag(ItemData data, int count)
    {
        int missing = count - Bag.Items.Count(item => item.Data == data);
        foreach (IItem item in AllItems.Except(Bag.Items).Where(item => item.Data == data).Take(missing).ToArray())
        {
            if (MomStorage.Remove(item) || Overflow.Remove(item) || Storage.Remove(item)) AddGift(item);
            else _stashedBag.Unstash(item, Bag);
        }
    }

    /// <summary>Puts all items set aside back into the bag, for a cutscene in which the player opens it.</summary>
    public void UnstashAll()
    {
        foreach (IItem item in StashedItems.ToArray()) _stashedBag.Unstash(item, Bag);
    }

    /// <summary>
    /// Ends <see cref="HoldInventory"/>: returns the items to their slots, then adds what the player has received meanwhile.
    /// </summary>
    public void ReleaseInventory()
    {
        if (_stashedBag.IsEmpty) return;

        Array.ForEach(_stashedBag.Restore(Bag), AddGift);
        EmptyLockedSlots(); // slots are free if the cutscene has used up items
    }

    public void Clear() => _fullBag.Reset();

    public void NewGame()
    {
        Clear();
        _stashedBag.Clear();
        _knownRecipes.Clear();
        Bag = new Inventory(SlotCount) { Name = "Bag" };
        MomStorage = new Inventory(SlotCount) { Name = BagTexts.MomStorage };
        Overflow = new Inventory(OverflowSlotCount, grows: true);
        Storage = new Inventory(0, grows: true);
        UnlockSlots(InitialSlotCount);
        if (DebugSwitches.AddTestItems) GLOBAL.PlayerData.testItem.ForEach(test => AddItem(test.itemdata, ItemQuality.Biasa, test.count));
        GLOBAL.CraftingRecipes.ForEach(AddRecipe); // cooking recipes have to be learned
    }

    public object Save() => JsonSerializer.Serialize(
        new SerializeData
        {
            v = Version,
            bag = SavedSlot.Write(Bag),
            momInventory = SavedSlot.Write(MomStorage),
            recipe = [.. _knownRecipes.Select(static recipe => recipe.id)],
            overflow = Overflow.IsEmpty ? null : SavedSlot.Write(Overflow),
            storage = Storage.IsEmpty ? null : [.. SavedSlot.Write(Storage).Where(static slot => slot.data is { Length: > 0 })],
        },
        s_options);

    public void Load(SavedPart saved)
    {
        if (saved.ReadVersion("v", Version) == 0) throw new JsonException("The version is missing.");

        List<IItem> leftoverItems = [];
        Bag = Read(saved, "bag", Bag, leftoverItems);
        MomStorage = Read(saved, "momInventory", MomStorage, leftoverItems);
        Overflow = Read(saved, "overflow", Overflow, leftoverItems, grows: true);
        Storage = Read(saved, "storage", Storage, leftoverItems, grows: true);
        foreach (IItem item in leftoverItems) Overflow.Add(item);
        foreach (int id in saved.ReadList<int>("recipe"))
        {
            if (_recipeById.GetValueOrDefault(id) is { } recipe) AddRecipe(recipe);
            else saved.Skip($"there is no recipe {id}");
        }
    }

    /// <summary>
    /// Loads an inventory with as many slots as the save has. Items that don't fit are added to <paramref name="leftoverItems"/>.
    /// </summary>
    private static Inventory Read(SavedPart saved, string member, Inventory defaultInventory, List<IItem> leftoverItems, bool grows = false)
    {
        IReadOnlyList<SavedSlot> slots = saved.ReadList(member, replacement: new SavedSlot([], @lock: false));
        if (slots.Count == 0) return defaultInventory;

        var inventory = new Inventory(Math.Min(slots.Count, MaxSlots), grows) { Name = defaultInventory.Name };
        leftoverItems.AddRange(SavedSlot.Read(slots, inventory, saved.Skip));
        return inventory;
    }

    /// <summary>Moves items from locked slots to free ones.</summary>
    private void EmptyLockedSlots()
    {
        if (!_stashedBag.IsEmpty) return; // during a cutscene, the free slots are reserved

        foreach (InventorySlot lockedSlot in BagSlots.Where(static slot => slot is { Locked: true, Count: > 0 })) Bag.MoveFrom(lockedSlot);
    }

    /// <summary>Whether the item is alone in a locked slot, which the item bar doesn't show.</summary>
    private bool IsHiddenFromItemBar(IItem item) => BagSlots.Any(slot => slot is { Locked: true, Count: 1 } && slot.Items[0] == item);

    private void UnlockSlots(int count)
    {
        for (int i = 0; i < BagSlots.Count; i++) BagSlots[i].Locked = i >= count;
    }

    /// <summary>Saved form of the system. Overflow and storage are left out when empty.</summary>
    public sealed record SerializeData
    {
        public required int v { get; init; }
        public SavedSlot[]? bag { get; init; }
        public SavedSlot[]? momInventory { get; init; }
        public int[]? recipe { get; init; }
        public SavedSlot[]? overflow { get; init; }
        public SavedSlot[]? storage { get; init; }
    }
}
