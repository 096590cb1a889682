namespace environment;

/// <summary>Kind of floor. Its picture may cover several cells; each cell shows its part.</summary>
public sealed class FloorData : GridObjectData
{
    public required Picture sprite { get; init; }

    public override bool CanRotate => true;
}

/// <summary>A piece of floor, in the bag or laid in the room.</summary>
public sealed class FloorItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Floor;
}
