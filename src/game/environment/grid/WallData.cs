namespace environment;

/// <summary>Kind of wall. Each cell is drawn so that it joins its neighbours.</summary>
public sealed class WallData : GridObjectData
{
    public required WallPieces pieces { get; init; }
}

public sealed class WallItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Wall;
}
