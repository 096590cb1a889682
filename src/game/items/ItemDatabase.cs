namespace item;

/// <summary>
/// Knows everything that can be owned, and makes the pieces of it. The front door of this folder: <see cref="ItemData"/>
/// is what authors write, <see cref="IItem"/> a piece, <see cref="Inventory"/> where pieces lie.
/// </summary>
public static class ItemDatabase
{
    private static readonly Dictionary<int, ItemData> _items = [];
    private static IReadOnlyDictionary<Type, IItemFactory> _factories = new Dictionary<Type, IItemFactory>();

    /// <summary>Comes once, when the content has been loaded.</summary>
    /// <param name="factories">Who makes the pieces, by the class of what authors wrote.</param>
    public static void Initialize(IReadOnlyDictionary<Type, IItemFactory> factories)
    {
        _factories = factories;
        _items.Clear();
        foreach (ItemData item in Stage.Current.Content.All<ItemData>()) _items.TryAdd(item.id, item);
    }

    /// <summary>Null when nothing has this id: an old save may know things that are gone.</summary>
    public static ItemData? GetItemData(int id) => _items.GetValueOrDefault(id);

    public static IItem? CreateItem(int id, ItemQuality quality) => CreateItem(GetItemData(id), quality);
    public static IItem? CreateItem(ItemData? data, ItemQuality quality) => FactoryOf(data)?.CreateItem(data!, quality);

    /// <summary>The piece is used up. Whoever holds it lets go of it by himself.</summary>
    public static void ReleaseItem(IItem? item)
    {
        if (item is not null) FactoryOf(GetItemData(item.DataId))?.ReleaseItem(item);
    }

    private static IItemFactory? FactoryOf(ItemData? data) => data is null ? null : _factories.GetValueOrDefault(data.GetType());
}
