namespace item;

/// <summary>
/// Saved form of a slot: its items, oldest first, and whether it is locked. The slots of furniture are never locked, and leave
/// that out.
/// </summary>
public readonly record struct SavedSlot(SavedSlot.SavedItem[]? data, bool? @lock)
{
    public static SavedSlot[] Write(Inventory inventory) =>
        [.. from slot in inventory.Slots
            select new SavedSlot([.. from item in slot.Items select new SavedItem(item.DataId, (int)item.Quality)], slot.Locked)];

    /// <summary>
    /// Fills an inventory slot by slot. Returns the items that don't fit, for example because stacks were larger once.
    /// </summary>
    /// <param name="saved">The saved slots.</param>
    /// <param name="inventory">An empty inventory.</param>
    /// <param name="reportSkipped">Called with a message for each item or quality that the game doesn't know.</param>
    public static IReadOnlyList<IItem> Read(IReadOnlyList<SavedSlot> saved, Inventory inventory, Action<string> reportSkipped)
    {
        List<IItem> leftoverItems = [];
        for (int i = 0; i < saved.Count; i++)
        {
            InventorySlot? slot = i < inventory.Slots.Count ? inventory.Slots[i] : null;
            foreach (SavedItem savedItem in saved[i].data ?? [])
            {
                if (savedItem.CreateItem(reportSkipped) is { } item && slot?.TryAdd(item) != true) leftoverItems.Add(item);
            }
            slot?.Locked = saved[i].@lock ?? false;
        }
        return leftoverItems;
    }

    /// <summary>An item: id of its kind, and its quality.</summary>
    public readonly record struct SavedItem(int i, int q)
    {
        internal IItem? CreateItem(Action<string> reportSkipped)
        {
            ItemQuality quality = Enum.IsDefined((ItemQuality)q) ? (ItemQuality)q : ItemQuality.Biasa;
            IItem? item = ItemDatabase.CreateItem(i, quality);
            if (item is null || (int)quality != q) reportSkipped($"item {i} of quality {q} becomes {item?.ToString() ?? "nothing"}");
            return item;
        }
    }
}
