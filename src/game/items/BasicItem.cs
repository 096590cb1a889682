namespace item;

/// <summary>A piece without a will of its own: bread, fish, soap.</summary>
public sealed class BasicItem : Item, ISellable;
