namespace environment;

/// <summary>Kind of furniture.</summary>
public sealed class PropertyData : GridObjectData
{
    /// <summary>Whether the item lies flat on the floor, so people can walk on it.</summary>
    public bool isCarpet { get; init; }

    /// <summary>Whether other items can stand on the furniture.</summary>
    public bool isContainer { get; init; }

    /// <summary>Size of the area in which other items can stand: the cells that the top of the furniture covers in the picture.</summary>
    public GridSize containerSize { get; init; } = GridSize._1x1;

    /// <summary>Offset from the lower left cell of the furniture to that of the area in which other items can stand.</summary>
    public GridPoint offsetContainer { get; init; }

    public PropertyInteraction propertyInteraction { get; init; }

    /// <summary>Icon of the sign above the furniture, or null if the player can't use it.</summary>
    internal string? UseIcon => ObjectUses.Of(propertyInteraction)?.Icon;

    /// <summary>Number of slots, for furniture that stores items.</summary>
    public int inventorySlot { get; init; } = 5;

    /// <summary>Quality of a stove or workbench. Recipes need a certain tier.</summary>
    public int tier { get; init; } = 1;

    /// <summary>Front view, for <see cref="Facing.Top"/>.</summary>
    public required Picture top { get; init; }

    /// <summary>View from the right. Also used for the left, mirrored.</summary>
    public Picture? right { get; init; }
    public Picture? bottom { get; init; }

    /// <summary>Whether the furniture can be rotated. False if there are no pictures for the other sides.</summary>
    public override bool CanRotate => right is not null && bottom is not null;
}

/// <summary>What the player can do with a piece of furniture, or with a similar object that belongs to a place.</summary>
public enum PropertyInteraction { None, Inventory, Bed, Cooking, Crafting, DressUp }
