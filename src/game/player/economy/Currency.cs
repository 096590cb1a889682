namespace economy;

/// <summary>What she pays with: coins, and the rarer tickets.</summary>
public enum Currency { Money, Ticket }
