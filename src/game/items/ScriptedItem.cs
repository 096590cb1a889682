namespace item;

/// <summary>A bigger bag. She never has it as a thing: what she gets is the room in it.</summary>
public sealed class ScriptedItem : ItemData
{
    /// <summary>How many slots of the bag she can use with it.</summary>
    public required int slotCapacity { get; init; }
}

/// <summary>A bigger bag on its way to her. Nobody buys back an old one.</summary>
public sealed class ScriptedItemInstance : Item;
