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
/// Everything that she carries and stores, and the recipes she knows. Whatever she gets comes through
/// <see cref="AddItem(IItem)"/> or, from somebody, <see cref="AddGift(IItem)"/>. What things are is known by
/// <see cref="ItemDatabase"/>.
/// </summary>
public sealed class InventorySystem : IGameSystem
{
    private const int Version = 2; // before it, saves did not know her mother's storage
    private const int SlotCount = 15;

    // More than any screen could show.
    private const int MostSlots = 100;

    // Until she buys a better bag.
    private const int FirstSlotCount = 5;
    private const int OverflowSlotCount = 10;

    private static readonly JsonSerializerOptions s_options = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private readonly List<Recipe> _knownRecipes = [];
    private readonly BagAside _heldItems = new();
    private readonly Dictionary<int, Recipe> _recipeById = [];
    private readonly FullBag _fullBag = new();

    /// <summary>Something did not fit into the bag and lies in the overflow.</summary>
    public event Action? BagFull;

    public string Alias => "InventorySystem";
    public LocalizeString Keeps => LeftOutTexts.Things;

    // There is nothing in them before the first game begins. Each game has new ones.

    public Inventory Bag
    {
        get;
        private set
        {
            field.Changed -= MoveUp;
            field = value;
            field.Changed += MoveUp;
        }
    } = new(0);

    public IReadOnlyList<InventorySlot> BagSlots => Bag.Slots;

    /// <summary>At her mother's house.</summary>
    public Inventory MomStorage { get; private set; } = new(0);

    /// <summary>Takes what the bag has no room for, until she has sorted it out.</summary>
    public Inventory Overflow { get; private set; } = new(0);

    /// <summary>What she has put away while she furnished, and the bag had no room for.</summary>
    public Inventory Storage { get; private set; } = new(0);

    /// <summary>In the order in which she learned them.</summary>
    public IReadOnlyList<Recipe> KnownRecipes => _knownRecipes;

    /// <summary>What lies aside while a scene plays. It is still hers.</summary>
    public IEnumerable<IItem> PutAside => _heldItems.Pieces.Except(Bag.Pieces);

    private IEnumerable<IItem> Carried => Bag.Pieces.Union(_heldItems.Pieces);
    private IEnumerable<IItem> Everything => Carried.Concat(Overflow.Pieces).Concat(MomStorage.Pieces).Concat(Storage.Pieces);

    public IEnumerator Initialize()
    {
        SystemLocator.EconomySystem.ItemBought += (item, quality) => AddItem(item, quality);
        BagFull += _fullBag.Show;
        foreach (Recipe recipe in Stage.Current.Content.All<Recipe>()) _recipeById.TryAdd(recipe.id, recipe);
        yield break;
    }

    /// <summary>Gives it to her. A bigger bag takes the place of the old one at once.</summary>
    public void AddItem(IItem item)
    {
        if (item.Data is ScriptedItem bag)
        {
            OpenSlots(bag.slotCapacity);
            foreach (InventorySlot waiting in Overflow.Slots) Bag.MoveFrom(waiting); // now there is room
            return;
        }
        if (Bag.Add(item)) return;

        Overflow.Add(item);
        BagFull.Tell(Stage.Current.Log);
    }

    public void AddItem(ItemData data, ItemQuality quality, int count = 1)
    {
        for (; count > 0; count--)
        {
            if (ItemDatabase.CreateItem(data, quality) is { } item) AddItem(item);
        }
    }

    /// <summary>
    /// Somebody gives it to her. That always has room: if need be in a pocket that takes nothing else, until a place is free.
    /// </summary>
    public void AddGift(IItem item)
    {
        if (item.Data is ScriptedItem || !Bag.AddBeyond(item)) AddItem(item);
        else if (_heldItems.IsEmpty && IsOutOfSight(item)) FullBag.Mention(item.Data);
    }

    public void AddGift(ItemData data, int count)
    {
        for (; count > 0; count--)
        {
            if (ItemDatabase.CreateItem(data, ItemQuality.Biasa) is { } item) AddGift(item);
        }
    }

    public bool HasInBag(ItemData data) => CountInBag(data) > 0;
    public int CountInBag(ItemData data) => Bag.Pieces.Count(piece => piece.DataId == data.id);

    /// <summary>She has it with her, also while a scene has put her bag aside.</summary>
    public bool Carries(ItemData data) => Carried.Any(piece => piece.Data == data);

    /// <summary>How many pieces of this are hers, wherever they lie: also while her bag is put aside, and in her mother's chest.</summary>
    public int Count(Predicate<ItemData> isMeant) => Everything.Count(piece => isMeant(piece.Data));

    /// <summary>Takes it out of the bag or the storage: it stands in a room now, say.</summary>
    public void RemoveItem(IItem item)
    {
        if (!Bag.Remove(item)) Storage.Remove(item);
    }

    /// <summary>Takes something back that stood in a room. There is always room for it.</summary>
    public void PutAway(IItem item)
    {
        if (!Bag.Add(item)) Storage.Add(item);
    }

    /// <summary>Takes up to so many pieces of a kind out of the bag, also while it is put aside. The better ones she keeps.</summary>
    public void RemoveItem(ItemData data, int count)
    {
        foreach (IItem piece in Carried.Where(piece => piece.Data == data).OrderBy(static piece => piece.Quality).Take(count).ToArray())
        {
            Bag.Remove(piece);
            _heldItems.Remove(piece);
        }
    }

    public void AddRecipe(Recipe recipe) => _knownRecipes.AddUnique(recipe);

    /// <summary>For each way to make it: the pieces that the bag has for it, and whether they are all it takes.</summary>
    public IReadOnlyList<(IReadOnlyList<IItem> pieces, bool isComplete)> CollectRecipeMaterials(Recipe recipe) =>
    [
        .. from way in recipe.allEntry
           let picking = new Picking(way).PickBestFrom(Bag)
           select (picking.Pieces, picking.IsComplete),
    ];

    /// <summary>Puts the bag aside while a scene plays: what she gets there finds room.</summary>
    public void HoldInventory() => _heldItems.Put(Bag);

    /// <summary>In a scene she needs so many of this, and has them somewhere: they are at hand now.</summary>
    public void TakeOut(ItemData data, int count)
    {
        int missing = count - Bag.Pieces.Count(piece => piece.Data == data);
        foreach (IItem piece in Everything.Except(Bag.Pieces).Where(piece => piece.Data == data).Take(missing).ToArray())
        {
            if (MomStorage.Remove(piece) || Overflow.Remove(piece) || Storage.Remove(piece)) AddGift(piece);
            else _heldItems.TakeOut(piece, Bag);
        }
    }

    /// <summary>In a scene she looks into her bag: what she had is there, too.</summary>
    public void TakeOutAll()
    {
        foreach (IItem piece in PutAside.ToArray()) _heldItems.TakeOut(piece, Bag);
    }

    /// <summary>
    /// All that she had goes back where it lay. What she has got meanwhile takes the room that is left, or waits for some.
    /// </summary>
    public void ReleaseInventory()
    {
        if (_heldItems.IsEmpty) return;

        Array.ForEach(_heldItems.PutBack(Bag), AddGift);
        MoveUp(); // the scene may have taken something from her
    }

    public void Clear() => _fullBag.Forget();

    public void NewGame()
    {
        Clear();
        _heldItems.Clear();
        _knownRecipes.Clear();
        Bag = new Inventory(SlotCount) { Name = "Bag" };
        MomStorage = new Inventory(SlotCount) { Name = BagTexts.MomStorage };
        Overflow = new Inventory(OverflowSlotCount, grows: true);
        Storage = new Inventory(0, grows: true);
        OpenSlots(FirstSlotCount);
        if (DebugSwitches.AddTestItems) GLOBAL.PlayerData.testItem.ForEach(test => AddItem(test.itemdata, ItemQuality.Biasa, test.count));
        GLOBAL.CraftingRecipes.ForEach(AddRecipe); // cooking has to be learned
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
        if (saved.ReadVersion("v", Version) == 0) throw new JsonException("It does not say its version.");

        List<IItem> spare = [];
        Bag = Read(saved, "bag", Bag, spare);
        MomStorage = Read(saved, "momInventory", MomStorage, spare);
        Overflow = Read(saved, "overflow", Overflow, spare, grows: true);
        Storage = Read(saved, "storage", Storage, spare, grows: true);
        foreach (IItem piece in spare) Overflow.Add(piece);
        foreach (int id in saved.ReadList<int>("recipe"))
        {
            if (_recipeById.GetValueOrDefault(id) is { } recipe) AddRecipe(recipe);
            else saved.LeaveOut($"there is no recipe {id}");
        }
    }

    /// <summary>An inventory has as many slots as the save tells of. What has no room there any more is to spare.</summary>
    private static Inventory Read(SavedPart saved, string member, Inventory usual, List<IItem> spare, bool grows = false)
    {
        IReadOnlyList<SavedSlot> slots = saved.ReadList(member, instead: new SavedSlot([], false));
        if (slots.Count == 0) return usual;

        var inventory = new Inventory(Math.Min(slots.Count, MostSlots), grows) { Name = usual.Name };
        spare.AddRange(SavedSlot.Read(slots, inventory, saved.LeaveOut));
        return inventory;
    }

    /// <summary>What has been waiting in a locked slot takes the room that is free now.</summary>
    private void MoveUp()
    {
        if (!_heldItems.IsEmpty) return; // a scene plays, and the places are not free at all

        foreach (InventorySlot waiting in BagSlots.Where(static slot => slot is { Locked: true, Count: > 0 })) Bag.MoveFrom(waiting);
    }

    /// <summary>It has a locked slot for itself, and those she does not see at hand.</summary>
    private bool IsOutOfSight(IItem item) => BagSlots.Any(slot => slot is { Locked: true, Count: 1 } && slot.Items[0] == item);

    private void OpenSlots(int count)
    {
        for (int i = 0; i < BagSlots.Count; i++) BagSlots[i].Locked = i >= count;
    }

    /// <summary>Its part of a save. Overflow and storage are only there while something lies in them.</summary>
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
