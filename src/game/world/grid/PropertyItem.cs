using item;

namespace environment;

/// <summary>A piece of furniture: in a bag, in a room, or on a table.</summary>
public sealed class PropertyItem : HouseItem, IInteractable
{
    public PropertyData propertyData => (PropertyData)Data;
    public override GridLayer Layer =>
        Parent is not null ? GridLayer.Container : propertyData.isCarpet ? GridLayer.Carpet : GridLayer.Property;

    /// <summary>What lies in it, if it can be opened.</summary>
    public Inventory? inventory { get; private set; }

    /// <summary>A full chest stays where it is.</summary>
    public override bool IsLock => base.IsLock || inventory is { IsEmpty: false };

    /// <summary>The cells in which its top is seen, if other things can stand there.</summary>
    public IEnumerable<GridPoint> Surface =>
        propertyData.isContainer ? propertyData.containerSize.Rotate(Facing).CellsFrom(Cell + propertyData.offsetContainer) : [];

    /// <summary>What she can do with it, if anything.</summary>
    internal ThingUse? Use => ThingUses.Of(propertyData.propertyInteraction);
    public bool IsUsable => Use is not null;

    public void Interact() => Use?.Begin(propertyData.tier, inventory);

    /// <summary>Makes it empty, with so many slots.</summary>
    internal Inventory SetInventory(int slots) => inventory = new Inventory(slots) { Name = Data.Name };

    protected override void OnCreate()
    {
        inventory = null;
        if (propertyData.propertyInteraction == PropertyInteraction.Inventory) SetInventory(propertyData.inventorySlot);
    }
}
