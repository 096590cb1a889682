namespace environment;

/// <summary>A piece of furniture: in a bag, in a room, or on a table.</summary>
public sealed class PropertyItem : GridObjectItem
{
    public PropertyData propertyData => (PropertyData)Data;

    public override GridLayer Layer => Parent is null ? GridLayer.Property : GridLayer.Container;

    /// <summary>The cells in which its top is seen, if other things can stand there.</summary>
    public IEnumerable<GridPoint> Surface =>
        propertyData.isContainer ? propertyData.containerSize.Rotate(Facing).CellsFrom(Cell + propertyData.offsetContainer) : [];
}
