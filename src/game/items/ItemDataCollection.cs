using core;

namespace item;

/// <summary>Things that belong together for somebody: easy presents, what a garden gives.</summary>
public sealed class ItemDataCollection : DataCollection<ItemData>;
