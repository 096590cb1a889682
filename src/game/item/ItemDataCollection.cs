using core;

namespace item;

/// <summary>A set of items for authors, such as easy presents or the crops of a garden.</summary>
public sealed class ItemDataCollection : DataCollection<ItemData>;

/// <summary>A reference to an item in content files: either a certain one, or a random one of a collection each time.</summary>
public readonly record struct ItemSearcher(ItemData? target = null, ItemDataCollection? collection = null)
{
    public ItemData? Get() => target ?? collection?.RandomItem();
}
