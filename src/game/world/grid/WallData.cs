namespace environment;

/// <summary>A piece of wall. It joins itself to its neighbours.</summary>
public sealed class WallData : GridObjectData
{
    public required WallPieces pieces { get; init; }
}

public sealed class WallItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Wall;
}
