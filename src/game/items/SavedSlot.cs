namespace item;

/// <summary>
/// A slot in the form in which saves hold it: its pieces, oldest first, and whether it is locked. Those
/// of furniture never are, and do not say so.
/// </summary>
public readonly record struct SavedSlot(SavedSlot.Piece[]? data, bool? @lock)
{
    public static SavedSlot[] Write(Inventory inventory) =>
        [.. from slot in inventory.Slots
            select new SavedSlot([.. from item in slot.Items select new Piece(item.DataId, (int)item.Quality)], slot.Locked)];

    /// <summary>Fills an inventory slot by slot. Returns the pieces that have no room there: stacks may have been higher once.</summary>
    /// <param name="saved">The slots.</param>
    /// <param name="into">Is empty.</param>
    /// <param name="leaveOut">Hears of what the game does not know any more.</param>
    public static IReadOnlyList<IItem> Read(IReadOnlyList<SavedSlot> saved, Inventory into, Action<string> leaveOut)
    {
        List<IItem> spare = [];
        for (int i = 0; i < saved.Count; i++)
        {
            InventorySlot? slot = i < into.Slots.Count ? into.Slots[i] : null;
            foreach (Piece piece in saved[i].data ?? [])
            {
                if (piece.Make(leaveOut) is { } item && slot?.TryAdd(item) != true) spare.Add(item);
            }
            slot?.Locked = saved[i].@lock ?? false;
        }
        return spare;
    }

    /// <summary>Which thing it is, and how good.</summary>
    public readonly record struct Piece(int i, int q)
    {
        internal IItem? Make(Action<string> leaveOut)
        {
            ItemQuality quality = Enum.IsDefined((ItemQuality)q) ? (ItemQuality)q : ItemQuality.Biasa;
            IItem? item = ItemDatabase.CreateItem(i, quality);
            if (item is null || (int)quality != q) leaveOut($"item {i} of quality {q} becomes {item?.ToString() ?? "nothing"}");
            return item;
        }
    }
}
