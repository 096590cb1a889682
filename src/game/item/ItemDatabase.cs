namespace item;

/// <summary>
/// Registry and factory of all items. Start reading here: <see cref="ItemData"/> is a kind of item as authored,
/// <see cref="IItem"/> a single item, <see cref="Inventory"/> a container of items.
/// </summary>
public static class ItemDatabase
{
    private static readonly Dictionary<int, ItemData> s_items = [];
    private static IReadOnlyDictionary<Type, IItemFactory> s_factories = new Dictionary<Type, IItemFactory>();

    /// <summary>Called once, after the content has been loaded.</summary>
    /// <param name="factories">Item factories by type of the authored data.</param>
    public static void Initialize(IReadOnlyDictionary<Type, IItemFactory> factories)
    {
        s_factories = factories;
        s_items.Clear();
        foreach (ItemData item in Stage.Current.Content.All<ItemData>()) s_items.TryAdd(item.id, item);
    }

    /// <summary>The kind of item with this id. Null for an unknown id, for example in an old save.</summary>
    public static ItemData? GetItemData(int id) => s_items.GetValueOrDefault(id);

    public static IItem? CreateItem(int id, ItemQuality quality) => CreateItem(GetItemData(id), quality);
    public static IItem? CreateItem(ItemData? data, ItemQuality quality) => FactoryOf(data)?.CreateItem(data!, quality);

    /// <summary>Returns a used-up item to its pool. Its holders are notified by <see cref="IItem.Released"/>.</summary>
    public static void ReleaseItem(IItem? item)
    {
        if (item is not null) FactoryOf(GetItemData(item.DataId))?.ReleaseItem(item);
    }

    private static IItemFactory? FactoryOf(ItemData? data) => data is null ? null : s_factories.GetValueOrDefault(data.GetType());
}
