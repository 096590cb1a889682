namespace item;

/// <summary>
/// Registry and factory of all items. Start reading here: <see cref="ItemData"/> is a kind of item as authored,
/// <see cref="IItem"/> a single item, <see cref="Inventory"/> a container of items.
/// </summary>
public static class ItemDatabase
{
    private static readonly Dictionary<int, ItemData> _items = [];
    private static IReadOnlyDictionary<Type, IItemFactory> _factories = new Dictionary<Type, IItemFactory>();

    /// <summary>Called once, after the content has been loaded.</summary>
    /// <param name="factories">Item factories by type of the authored data.</param>
    public static void Initialize(IReadOnlyDictionary<Type, IItemFactory> factories)
    {
        _factories = factories;
        _items.Clear();
        foreach (ItemData item in Stage.Current.Content.All<ItemData>()) _items.TryAdd(item.id, item);
    }

    /// <summary>Null for an unknown id, for example in an old save.</summary>
    public static ItemData? GetItemData(int id) => _items.GetValueOrDefault(id);

    public static IItem? CreateItem(int id, ItemQuality quality) => CreateItem(GetItemData(id), quality);
    public static IItem? CreateItem(ItemData? data, ItemQuality quality) => FactoryOf(data)?.CreateItem(data!, quality);

    /// <summary>Returns a used-up item to its pool. Its holders are notified by <see cref="IItem.Released"/>.</summary>
    public static void ReleaseItem(IItem? item)
    {
        if (item is not null) FactoryOf(GetItemData(item.DataId))?.ReleaseItem(item);
    }

    private static IItemFactory? FactoryOf(ItemData? data) => data is null ? null : _factories.GetValueOrDefault(data.GetType());
}
