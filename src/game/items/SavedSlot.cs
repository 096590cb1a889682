namespace item;

/// <summary>A slot in the form in which saves hold it: its pieces, oldest first, and whether it is locked. Those of furniture never are, and do not say so.</summary>
public readonly record struct SavedSlot(SavedSlot.Piece[]? data, bool? @lock)
{
    public static SavedSlot[] Write(Inventory inventory) =>
        [.. from slot in inventory.Slots select new SavedSlot([.. from item in slot.Items select new Piece(item.DataId, (int)item.Quality)], slot.Locked)];

    /// <summary>Fills an inventory with as many slots. What the game does not know any more is left out, and the log tells of it.</summary>
    public static Inventory Read(SavedSlot[] saved, Inventory into)
    {
        for (int i = 0; i < saved.Length; i++)
        {
            foreach (Piece piece in saved[i].data ?? [])
            {
                if (piece.Make() is { } item) into.Slots[i].TryAdd(item);
            }
            into.Slots[i].Locked = saved[i].@lock ?? false;
        }
        return into;
    }

    /// <summary>Which thing it is, and how good.</summary>
    public readonly record struct Piece(int i, int q)
    {
        internal IItem? Make()
        {
            ItemQuality quality = Enum.IsDefined((ItemQuality)q) ? (ItemQuality)q : ItemQuality.Biasa;
            IItem? item = ItemDatabase.CreateItem(i, quality);
            if (item is null || (int)quality != q) Stage.Current.Log.Warning($"A save holds item {i} of quality {q}. It becomes {item?.ToString() ?? "nothing"}.");
            return item;
        }
    }
}
