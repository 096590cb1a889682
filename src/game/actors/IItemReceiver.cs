using item;

namespace actor;

/// <summary>Waits for a villager to be given something.</summary>
public interface IItemReceiver
{
    /// <summary>False when it has taken the thing; true leaves it to whoever comes next.</summary>
    bool Offer(IItem item);
}
