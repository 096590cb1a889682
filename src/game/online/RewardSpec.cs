using item;

namespace online;

/// <summary>A daily reward, as the server defines it.</summary>
/// <param name="kind">Kind of reward.</param>
/// <param name="item">The item, or null if the reward isn't one or the game doesn't know it.</param>
/// <param name="amount">Number of items, coins or tickets.</param>
/// <param name="dayIndex">Position in the order of the rewards.</param>
public sealed record RewardSpec(RewardKind kind, ItemData? item, int amount, int dayIndex);

/// <summary>What a daily reward consists of. A kind that this version doesn't know keeps its number.</summary>
public enum RewardKind { None, Item, Money, Ticket }
