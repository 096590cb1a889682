namespace item;

/// <summary>A slot in the form in which saves hold it: its pieces, oldest first, and whether it is locked. Old chests do not say that.</summary>
public readonly record struct SavedSlot(SavedSlot.Piece[]? data, bool? @lock = null)
{
    public static SavedSlot[] Write(Inventory inventory) =>
        [.. from slot in inventory.Slots select new SavedSlot([.. from item in slot.Items select new Piece(item.DataId, (int)item.Quality)], slot.Locked)];

    /// <summary>What the game does not know any more is left out. The log tells of it.</summary>
    public static void Read(SavedSlot[] saved, Inventory into)
    {
        for (int i = 0; i < saved.Length; i++)
        {
            foreach (Piece piece in saved[i].data ?? [])
            {
                if (piece.Make() is { } item) into.Slots[i].TryAdd(item);
            }
            into.Slots[i].Locked = saved[i].@lock ?? false;
        }
    }

    /// <summary>Which thing it is, and how good.</summary>
    public readonly record struct Piece(int i, int q)
    {
        internal IItem? Make()
        {
            var quality = (ItemQuality)q;
            IItem? item = ItemDatabase.CreateItem(i, Enum.IsDefined(quality) ? quality : ItemQuality.Biasa);
            if (item is null || item.Quality != quality) Stage.Current.Log.Warning($"A save holds item {i} of quality {q}. It becomes {item?.ToString() ?? "nothing"}.");
            return item;
        }
    }
}
