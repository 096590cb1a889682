namespace item;

/// <summary>
/// Stores the contents of the player's bag while a cutscene plays, so that items received in it have room. Remembers the slot of
/// each item.
/// </summary>
internal sealed class StashedBag
{
    private readonly List<(InventorySlot Place, IItem Piece)> _things = [];
    private readonly HashSet<IItem> _inHand = [];

    public bool IsEmpty => _things.Count == 0;

    /// <summary>All stored items, including those put back into the bag for the cutscene.</summary>
    public IEnumerable<IItem> Pieces => _things.Select(static thing => thing.Piece);

    public void Put(Inventory bag)
    {
        _things.AddRange(bag.Slots.SelectMany(static slot => slot.Items, static (slot, piece) => (slot, piece)));
        bag.Clear();
    }

    /// <summary>Puts an item back into the bag because the cutscene needs it. Its old slot stays reserved.</summary>
    public void TakeOut(IItem piece, Inventory bag)
    {
        if (!bag.AddBeyond(piece)) return;

        _inHand.Add(piece);
        piece.Released += Remove; // items are pooled: the same object may come back as another item
    }

    public void Remove(IItem piece) => _things.RemoveAll(thing => thing.Piece == piece);

    /// <summary>
    /// Returns all items to their slots, except those used up meanwhile. Result: the items received during the cutscene, which
    /// have no slot yet.
    /// </summary>
    public IItem[] PutBack(Inventory bag)
    {
        IItem[] atHand = [.. bag.Pieces], presents = [.. atHand.Except(Pieces)];
        bag.Clear();
        foreach ((InventorySlot place, IItem piece) in _things)
        {
            if (!_inHand.Contains(piece) || atHand.Contains(piece)) place.TryAdd(piece, isBeyond: true);
        }
        Clear();
        return presents;
    }

    public void Clear()
    {
        foreach (IItem piece in _inHand) piece.Released -= Remove;
        _things.Clear();
        _inHand.Clear();
    }
}
