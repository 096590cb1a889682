using core;

namespace item;

/// <summary>Things that belong together for somebody: easy presents, what a garden gives.</summary>
public sealed class ItemDataCollection : DataCollection<ItemData>;

/// <summary>Names a thing where authors want one: this one, or any of a collection, drawn anew each time.</summary>
public readonly record struct ItemSearcher(ItemData? target = null, ItemDataCollection? collection = null)
{
    public ItemData? Get() => target ?? collection?.RandomItem();
}
