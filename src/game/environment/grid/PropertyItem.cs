using item;

namespace environment;

/// <summary>A piece of furniture.</summary>
public sealed class PropertyItem : HouseItem, IInteractable
{
    public PropertyData propertyData => (PropertyData)Data;

    public override GridLayer Layer
    {
        get
        {
            if (Parent is not null) return GridLayer.Container;

            return propertyData.isCarpet ? GridLayer.Carpet : GridLayer.Property;
        }
    }

    /// <summary>Contents of the furniture, or null if it stores no items.</summary>
    public Inventory? inventory { get; private set; }

    /// <summary>Whether the furniture can't be moved or removed. Also true while there are items in it.</summary>
    public override bool IsLock => base.IsLock || inventory is { IsEmpty: false };

    /// <summary>The cells that its top covers in the picture. Empty if no items can stand on it.</summary>
    public IEnumerable<GridPoint> Surface =>
        propertyData.isContainer ? propertyData.containerSize.Rotate(Facing).CellsFrom(Cell + propertyData.offsetContainer) : [];

    /// <summary>What the player can do with the furniture, or null.</summary>
    internal ObjectUse? Use => ObjectUses.Of(propertyData.propertyInteraction);
    public bool IsUsable => Use is not null;

    public void Interact() => Use?.Begin(propertyData.tier, inventory);

    /// <summary>Replaces the inventory by an empty one with this number of slots.</summary>
    internal Inventory SetInventory(int slots) => inventory = new Inventory(slots) { Name = Data.Name };

    protected override void OnCreate()
    {
        inventory = null;
        if (propertyData.propertyInteraction == PropertyInteraction.Inventory) SetInventory(propertyData.inventorySlot);
    }
}
