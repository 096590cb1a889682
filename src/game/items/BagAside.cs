namespace item;

/// <summary>Her things while a scene plays: put aside, so that what she gets there finds room. Each knows where it lay.</summary>
internal sealed class BagAside
{
    private readonly List<(InventorySlot Place, IItem Piece)> _things = [];
    private readonly HashSet<IItem> _inHand = [];

    public bool IsEmpty => _things.Count == 0;

    /// <summary>Also those that she has taken out meanwhile.</summary>
    public IEnumerable<IItem> Pieces => _things.Select(static thing => thing.Piece);

    public void Put(Inventory bag)
    {
        _things.AddRange(bag.Slots.SelectMany(static slot => slot.Items, static (slot, piece) => (slot, piece)));
        bag.Clear();
    }

    /// <summary>She needs one of them in the scene. It still has its place.</summary>
    public void TakeOut(IItem piece, Inventory bag)
    {
        if (!bag.AddBeyond(piece)) return;

        _inHand.Add(piece);
        piece.Released += Remove; // what she gets next may be made of this very piece
    }

    public void Remove(IItem piece) => _things.RemoveAll(thing => thing.Piece == piece);

    /// <summary>
    /// All goes back where it lay, but for what she has used up. Returns what she has got meanwhile: it has no place yet.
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
