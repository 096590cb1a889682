namespace environment;

/// <summary>A piece of furniture.</summary>
public sealed class PropertyData : GridObjectData
{
    /// <summary>It lies flat, and people walk over it.</summary>
    public bool isCarpet { get; init; }

    /// <summary>Other things can stand on it, in the cells that its top covers on the picture.</summary>
    public bool isContainer { get; init; }
    public GridSize containerSize { get; init; } = GridSize._1x1;
    public GridPoint offsetContainer { get; init; }

    public PropertyInteraction propertyInteraction { get; init; }

    /// <summary>The icon of what she can do with it, if there is anything.</summary>
    internal string? UseIcon => ThingUses.Of(propertyInteraction)?.Icon;

    /// <summary>How much it holds, if it can be opened.</summary>
    public int inventorySlot { get; init; } = 5;

    /// <summary>How good a stove or workbench is: harder recipes need a higher one.</summary>
    public int tier { get; init; } = 1;

    /// <summary>The front, which it shows until it is turned.</summary>
    public required Picture top { get; init; }

    /// <summary>Its side. Mirrored, it is also the left one.</summary>
    public Picture? right { get; init; }
    public Picture? bottom { get; init; }

    /// <summary>What was drawn only from the front cannot be turned.</summary>
    public override bool CanRotate => right is not null && bottom is not null;
}

/// <summary>What furniture does for whoever uses it.</summary>
public enum PropertyInteraction { None, Inventory, Bed, Cooking, Crafting, DressUp }
