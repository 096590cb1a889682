namespace item;

/// <summary>
/// Saved form of a slot: its items, oldest first, and whether it is locked. The slots of furniture are never locked, and leave
/// that out.
/// </summary>
public readonly record struct SavedSlot(SavedSlot.Piece[]? data, bool? @lock)
{
    public static SavedSlot[] Write(Inventory inventory) =>
        [.. from slot in inventory.Slots
            select new SavedSlot([.. from item in slot.Items select new Piece(item.DataId, (int)item.Quality)], slot.Locked)];

    /// <summary>
    /// Fills an inventory slot by slot. Returns the items that don't fit, for example because stacks were larger once.
    /// </summary>
    /// <param name="saved">The saved slots.</param>
    /// <param name="into">An empty inventory.</param>
    /// <param name="leaveOut">Called with a message for each item or quality that the game doesn't know.</param>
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

    /// <summary>An item: id of its kind, and its quality.</summary>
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
