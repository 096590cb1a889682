namespace item;

/// <summary>
/// Assigns the player's items to the ingredients of a recipe. Each item counts once: a chilli that the dish requires isn't also
/// one of "any three vegetables". The recipe book assigns automatically; in the cooking basket, the player chooses where any item
/// of a type will do.
/// </summary>
public sealed class IngredientSelection(Recipe.AllEntry way)
{
    public Recipe.AllEntry Way => way;

    /// <summary>Ingredients that require a certain item come first.</summary>
    public IReadOnlyList<Material> Materials { get; } =
    [
        .. way.materials.Select(static asked => new Material(asked.Key, ItemType.None, asked.Value)),
        .. way.any.Select(static asked => new Material(null, asked.Key, asked.Value)),
    ];

    /// <summary>All assigned items, in the order of the ingredients.</summary>
    public IReadOnlyList<IItem> Pieces => [.. Materials.SelectMany(static material => material.Pieces)];
    public bool IsComplete => Materials.All(static material => material.Missing == 0);

    /// <summary>
    /// Assigns items from the bag, in the order of its slots. Where any item of a type will do, the lowest ids come first.
    /// </summary>
    public IngredientSelection PickFrom(Inventory bag)
    {
        PickThingsFrom(bag);
        foreach (Material material in Materials.Where(static material => material.Thing is null))
        {
            Fill(material, material.FindIn(bag).OrderBy(static piece => piece.DataId));
        }
        return this;
    }

    /// <summary>Assigns items only to the ingredients that require a certain one.</summary>
    public IngredientSelection PickThingsFrom(Inventory bag)
    {
        foreach (Material material in Materials.Where(static material => material.Thing is not null)) Fill(material, material.FindIn(bag));
        return this;
    }

    /// <summary>Assigns the items of the highest quality.</summary>
    public IngredientSelection PickBestFrom(Inventory bag)
    {
        foreach (Material material in Materials)
        {
            Fill(material, material.FindIn(bag).OrderByDescending(static piece => piece.Quality));
        }
        return this;
    }

    /// <summary>Assigns an item to the first ingredient that still needs it. False if none does.</summary>
    public bool Pick(IItem piece)
    {
        Material? needy = Has(piece) ? null : Materials.FirstOrDefault(material => material.Takes(piece));
        needy?.Add(piece);
        return needy is not null;
    }

    public bool Has(IItem piece) => Materials.Any(material => material.Pieces.Contains(piece));

    /// <summary>Whether an ingredient still needs an item like this.</summary>
    public bool Takes(IItem piece) => Materials.Any(material => material.Takes(piece));

    private void Fill(Material material, IEnumerable<IItem> pieces)
    {
        foreach (IItem piece in pieces.Where(piece => !Has(piece)).Take(material.Missing).ToArray()) material.Add(piece);
    }
}

/// <summary>An ingredient: a number of certain items, or of any items of a type.</summary>
public sealed class Material(ItemData? thing, ItemType kind, int count)
{
    private readonly List<IItem> _pieces = [];

    /// <summary>Null if any item of type <see cref="Kind"/> will do.</summary>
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
