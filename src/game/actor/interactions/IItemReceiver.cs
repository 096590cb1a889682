using item;

namespace actor;

/// <summary>Accepts items that the player gives to a villager, for example for a quest.</summary>
public interface IItemReceiver
{
    /// <summary>The item it waits for. If the player has it, the villager's menu offers to hand it over.</summary>
    ItemData? RequestedItem { get; }

    /// <summary>How many of it are still missing.</summary>
    int CountLeft => 1;

    /// <summary>Takes an item that the player has given to the villager. False if the receiver doesn't want it.</summary>
    bool TryAccept(IItem item);

    /// <summary>Takes all that are still missing out of the player's bag.</summary>
    void TakeFromBag();
}
