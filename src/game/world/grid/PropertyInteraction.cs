namespace environment;

/// <summary>What furniture does for whoever uses it.</summary>
public enum PropertyInteraction { None, Inventory, Bed, Cooking, Crafting, DressUp }
