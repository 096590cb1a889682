using localization;

namespace item;

/// <summary>
/// A bag, a chest, a table to put things on: a row of slots. One that grows has room for everything: it opens another slot
/// where it needs one. It only keeps pieces: <see cref="ItemDatabase"/> makes them and takes them back.
/// </summary>
public sealed class Inventory
{
    private readonly List<InventorySlot> _slots = [];
    private readonly bool _grows;

    public Inventory(int slots, bool grows = false)
    {
        _grows = grows;
        for (int i = 0; i < slots; i++) _slots.Add(new InventorySlot(this));
    }

    /// <summary>Something was put into a slot or taken out. The slot has told it before.</summary>
    public event Action? Changed;

    /// <summary>What the player reads above it, in the language of now.</summary>
    public string Name { get => Spoken.Anew(field); set; } = "";
    public IReadOnlyList<InventorySlot> Slots => _slots;

    /// <summary>The slots in which something lies.</summary>
    public IEnumerable<InventorySlot> Stacks => _slots.Where(static slot => slot.Count > 0);
    public IEnumerable<IItem> Pieces => _slots.SelectMany(static slot => slot.Items);
    public bool IsEmpty => _slots.TrueForAll(static slot => slot.Count == 0);

    /// <summary>No place is free. A stack may still grow.</summary>
    public bool IsFull => _slots.TrueForAll(static slot => slot.Locked || slot.Count > 0);

    /// <summary>Puts it into the first slot that takes it. False when there is none.</summary>
    public bool Add(IItem item)
    {
        foreach (InventorySlot slot in _slots)
        {
            if (slot.TryAdd(item)) return true;
        }
        if (!_grows) return false;

        _slots.Add(new InventorySlot(this));
        return _slots[^1].TryAdd(item);
    }

    /// <summary>The same, and then into a locked slot. It stays locked: what is taken out of it does not go back.</summary>
    public bool AddBeyond(IItem item) => Add(item) || _slots.Any(slot => slot.TryAdd(item, isBeyond: true));

    /// <summary>Takes over what fits of a stack that lies somewhere else. What moves up there meanwhile stays.</summary>
    public void MoveFrom(InventorySlot source)
    {
        int left = source.Count;
        foreach (InventorySlot slot in _slots) left -= slot.MoveFrom(source, left);
    }

    /// <summary>Takes it out, wherever it lies. False when it is not here.</summary>
    public bool Remove(IItem item)
    {
        foreach (InventorySlot slot in _slots)
        {
            if (slot.Remove(item)) return true;
        }
        return false;
    }

    public void Clear() => _slots.ForEach(static slot => slot.Clear());

    /// <summary>Fills the list anew with all pieces of this kind.</summary>
    public void CollectItems(List<IItem> pieces, ItemType type) => Collect(pieces, first => first.ItemType == type);

    /// <summary>Fills the list anew with all pieces of this thing, of whatever quality.</summary>
    public void CollectItems(List<IItem> pieces, ItemData data) => Collect(pieces, first => first.DataId == data.id);

    internal void Tell() => Changed.Tell(Stage.Current.Log);

    private void Collect(List<IItem> pieces, Predicate<IItem> isWanted)
    {
        pieces.Clear();
        foreach (InventorySlot slot in _slots)
        {
            if (slot.Count > 0 && isWanted(slot.Items[0])) pieces.AddRange(slot.Items);
        }
    }
}
