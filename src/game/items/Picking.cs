namespace item;

/// <summary>
/// What of her things goes into one way of a recipe. Each piece serves once: the chilli that a dish needs is not also one of
/// any three vegetables. The recipe book picks for her; over a basket she chooses by hand where any thing of a kind will do.
/// </summary>
public sealed class Picking(Recipe.AllEntry way)
{
    /// <summary>The way that they are for.</summary>
    public Recipe.AllEntry Way => way;

    /// <summary>What has to be one certain thing comes first.</summary>
    public IReadOnlyList<Material> Materials { get; } =
    [
        .. way.materials.Select(static asked => new Material(asked.Key, ItemType.None, asked.Value)),
        .. way.any.Select(static asked => new Material(null, asked.Key, asked.Value)),
    ];

    /// <summary>All that has been picked, in the order of the materials.</summary>
    public IReadOnlyList<IItem> Pieces => [.. Materials.SelectMany(static material => material.Pieces)];
    public bool IsComplete => Materials.All(static material => material.Missing == 0);

    /// <summary>Picks what lies in the bag, as it lies there. Of a kind the simplest things go in first.</summary>
    public Picking PickFrom(Inventory bag)
    {
        PickThingsFrom(bag);
        foreach (Material material in Materials.Where(static material => material.Thing is null))
        {
            Fill(material, material.FindIn(bag).OrderBy(static piece => piece.DataId));
        }
        return this;
    }

    /// <summary>The same only for what has to be one certain thing.</summary>
    public Picking PickThingsFrom(Inventory bag)
    {
        foreach (Material material in Materials.Where(static material => material.Thing is not null)) Fill(material, material.FindIn(bag));
        return this;
    }

    /// <summary>Picks the best pieces that lie in the bag.</summary>
    public Picking PickBestFrom(Inventory bag)
    {
        foreach (Material material in Materials)
        {
            Fill(material, material.FindIn(bag).OrderByDescending(static piece => piece.Quality));
        }
        return this;
    }

    /// <summary>Puts a piece to the first material that still needs one like it. False when there is none.</summary>
    public bool Pick(IItem piece)
    {
        Material? needy = Has(piece) ? null : Materials.FirstOrDefault(material => material.Takes(piece));
        needy?.Add(piece);
        return needy is not null;
    }

    public bool Has(IItem piece) => Materials.Any(material => material.Pieces.Contains(piece));

    /// <summary>Whether something still needs a piece like this one.</summary>
    public bool Takes(IItem piece) => Materials.Any(material => material.Takes(piece));

    private void Fill(Material material, IEnumerable<IItem> pieces)
    {
        foreach (IItem piece in pieces.Where(piece => !Has(piece)).Take(material.Missing).ToArray()) material.Add(piece);
    }
}

/// <summary>So many pieces of a thing, or of any things of a kind.</summary>
public sealed class Material(ItemData? thing, ItemType kind, int count)
{
    private readonly List<IItem> _pieces = [];

    /// <summary>Null when anything of the <see cref="Kind"/> will do.</summary>
    public ItemData? Thing => thing;
    public ItemType Kind => kind;
    public int Count => count;
    public int Missing => count - _pieces.Count;
    public IReadOnlyList<IItem> Pieces => _pieces;

    internal List<IItem> FindIn(Inventory bag)
    {
        List<IItem> pieces = [];
        if (thing is null) bag.CollectItems(pieces, kind);
        else bag.CollectItems(pieces, thing);
        return pieces;
    }

    internal bool Takes(IItem piece) => Missing > 0 && (thing is null ? piece.ItemType == kind : piece.Data == thing);

    internal void Add(IItem piece) => _pieces.Add(piece);
}
