using item;

namespace actor;

/// <summary>Accepts items that the player gives to a villager, for example for a quest.</summary>
public interface IItemReceiver
{
    /// <summary>The item it waits for. If the player has it, the villager's menu offers to hand it over.</summary>
    ItemData? RequestedItem { get; }

    /// <summary>How many of it are still missing.</summary>
    int CountLeft => 1;

    /// <summary>Offers an item. False if it was accepted; true passes it on to the next receiver.</summary>
    bool Offer(IItem item);

    /// <summary>Takes all that are still missing out of the player's bag.</summary>
    void TakeFromBag();
}
