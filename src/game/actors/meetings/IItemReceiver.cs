using item;

namespace actor;

/// <summary>Waits for a villager to be given something.</summary>
public interface IItemReceiver
{
    /// <summary>What it waits for.</summary>
    ItemData? Wanted { get; }

    /// <summary>How many of it.</summary>
    int CountLeft => 1;

    /// <summary>False when it has taken the thing; true leaves it to whoever comes next.</summary>
    bool Offer(IItem item);

    /// <summary>Takes all that it still wants out of her bag.</summary>
    void TakeAll();
}
