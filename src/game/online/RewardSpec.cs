using item;

namespace online;

/// <summary>A daily present, as the server describes it.</summary>
/// <param name="kind">What it is.</param>
/// <param name="item">The thing, if it is one that the game knows.</param>
/// <param name="amount">How many things, coins or tickets.</param>
/// <param name="dayIndex">Its place among the others.</param>
public sealed record RewardSpec(RewardKind kind, ItemData? item, int amount, int dayIndex);

public enum RewardKind { None, Item, Money, Ticket }
