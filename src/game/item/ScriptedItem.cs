namespace item;

/// <summary>A bigger bag. It is never stored as an item, but unlocks slots of the player's bag.</summary>
public sealed class ScriptedItem : ItemData
{
    /// <summary>Number of unlocked slots.</summary>
    public required int slotCapacity { get; init; }
}

/// <summary>A bigger bag before it is applied. Not <see cref="ISellable"/>: shops don't buy it back.</summary>
public sealed class ScriptedItemInstance : Item;
