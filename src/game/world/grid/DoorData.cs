namespace environment;

/// <summary>A door for a wall that she has put up herself. It always stands open.</summary>
public sealed class DoorData : GridObjectData
{
    /// <summary>Its frame, as one sees it in a wall that runs from left to right.</summary>
    public required Picture front { get; init; }

    /// <summary>Its sill, on which one walks through a wall that runs away from us.</summary>
    public required Picture side { get; init; }

    public override bool CanRotate => true;

    /// <summary>The two cells beside it, in which its wall has to go on.</summary>
    public GridPoint[] SidesAt(GridPoint cell, Facing facing)
    {
        GridPoint step = facing is Facing.Right or Facing.Left ? new(0, 1) : new(1, 0);
        GridPoint[] own = [.. gridSize.Rotate(facing).CellsFrom(cell)];
        return [own[0] - step, own[^1] + step];
    }
}

public sealed class DoorItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Door;

    /// <summary>Whether it leads to the left and to the right.</summary>
    public bool IsSideways => Facing is Facing.Right or Facing.Left;
}
