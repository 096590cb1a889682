using item;

namespace actor;

/// <summary>Accepts items that the player gives to a villager, for example for a quest.</summary>
public interface IItemReceiver
{
    /// <summary>The kind of item to hand over. The villager's menu offers it while the player has one.</summary>
    ItemData? RequestedItem { get; }

    /// <summary>How many requested items are still missing.</summary>
    int CountLeft => 1;

    /// <summary>Takes an item that the player has given to the villager. False if the receiver doesn't want it.</summary>
    bool TryAccept(IItem item);

    /// <summary>Takes the missing items out of the player's bag, as far as there are enough.</summary>
    void TakeFromBag();
}
