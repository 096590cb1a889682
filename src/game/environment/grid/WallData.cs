namespace environment;

/// <summary>Kind of wall. Each cell is drawn so that it joins its neighbours.</summary>
public sealed class WallData : GridObjectData
{
    public required WallPieces pieces { get; init; }
}

/// <summary>A piece of wall, in the bag or built in the room.</summary>
public sealed class WallItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Wall;
}
