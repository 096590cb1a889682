namespace item;

/// <summary>
/// Assigns the player's items to the ingredients of a recipe. Each item counts once: a chilli that the dish requires isn't also
/// one of "any three vegetables". The recipe book assigns automatically; in the cooking basket, the player chooses where any item
/// of a type will do.
/// </summary>
public sealed class IngredientSelection(Recipe.AllEntry variant)
{
    public Recipe.AllEntry Variant => variant;

    /// <summary>The ingredients of the recipe. Those that require a certain item come first.</summary>
    public IReadOnlyList<NeededIngredient> Ingredients { get; } =
    [
        .. variant.materials.Select(static entry => new NeededIngredient(itemData: entry.Key, ItemType.None, count: entry.Value)),
        .. variant.any.Select(static entry => new NeededIngredient(itemData: null, itemType: entry.Key, count: entry.Value)),
    ];

    /// <summary>All assigned items, in the order of the ingredients.</summary>
    public IReadOnlyList<IItem> Items => [.. Ingredients.SelectMany(static ingredient => ingredient.Items)];
    public bool IsComplete => Ingredients.All(static ingredient => ingredient.Missing == 0);

    /// <summary>
    /// Assigns items from the bag, in the order of its slots. Where any item of a type will do, the lowest ids come first.
    /// </summary>
    public IngredientSelection PickFrom(Inventory bag)
    {
        PickSpecificItemsFrom(bag);
        foreach (NeededIngredient ingredient in Ingredients.Where(static ingredient => ingredient.ItemData is null))
        {
            Fill(ingredient, ingredient.FindIn(bag).OrderBy(static item => item.DataId));
        }
        return this;
    }

    /// <summary>Assigns items only to the ingredients that require a certain one.</summary>
    public IngredientSelection PickSpecificItemsFrom(Inventory bag)
    {
        foreach (NeededIngredient ingredient in Ingredients.Where(static ingredient => ingredient.ItemData is not null))
        {
            Fill(ingredient, ingredient.FindIn(bag));
        }
        return this;
    }

    /// <summary>Assigns the items of the highest quality.</summary>
    public IngredientSelection PickBestFrom(Inventory bag)
    {
        foreach (NeededIngredient ingredient in Ingredients)
        {
            Fill(ingredient, ingredient.FindIn(bag).OrderByDescending(static item => item.Quality));
        }
        return this;
    }

    /// <summary>
    /// Assigns an item to the first ingredient that still needs it. False if none does, or if the item is assigned already.
    /// </summary>
    public bool Pick(IItem item)
    {
        NeededIngredient? match = Has(item) ? null : Ingredients.FirstOrDefault(ingredient => ingredient.Accepts(item));
        match?.Add(item);
        return match is not null;
    }

    public bool Has(IItem item) => Ingredients.Any(ingredient => ingredient.Items.Contains(item));

    /// <summary>Whether an ingredient still needs an item like this.</summary>
    public bool Accepts(IItem item) => Ingredients.Any(ingredient => ingredient.Accepts(item));

    private void Fill(NeededIngredient ingredient, IEnumerable<IItem> items)
    {
        foreach (IItem item in items.Where(item => !Has(item)).Take(ingredient.Missing).ToArray()) ingredient.Add(item);
    }
}

/// <summary>An ingredient of a recipe, a number of certain items or of any items of a type, with the items assigned to it.</summary>
public sealed class NeededIngredient(ItemData? itemData, ItemType itemType, int count)
{
    private readonly List<IItem> _items = [];

    /// <summary>The required item, or null if any item of type <see cref="ItemType"/> will do.</summary>
    public ItemData? ItemData => itemData;
    public ItemType ItemType => itemType;
    public int Count => count;
    public int Missing => count - _items.Count;
    public IReadOnlyList<IItem> Items => _items;

    internal List<IItem> FindIn(Inventory bag)
    {
        List<IItem> items = [];
        if (itemData is null) bag.CollectItems(items, itemType);
        else bag.CollectItems(items, itemData);
        return items;
    }

    internal bool Accepts(IItem item) => Missing > 0 && (itemData is null ? item.ItemType == itemType : item.Data == itemData);

    internal void Add(IItem item) => _items.Add(item);
}
