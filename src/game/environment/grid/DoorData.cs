namespace environment;

/// <summary>Kind of door for inner walls that the player has built. It is always open.</summary>
public sealed class DoorData : GridObjectData
{
    /// <summary>Door frame, for a wall that runs from left to right.</summary>
    public required Picture front { get; init; }

    /// <summary>Doorstep, for a wall that runs from front to back.</summary>
    public required Picture side { get; init; }

    public override bool CanRotate => true;

    /// <summary>The wall cells at both sides of the door. The door needs a wall in each of them.</summary>
    public GridPoint[] SidesAt(GridPoint cell, Facing facing)
    {
        GridPoint step = facing is Facing.Right or Facing.Left ? new(0, 1) : new(1, 0);
        GridPoint[] doorCells = [.. gridSize.Rotate(facing).CellsFrom(cell)];
        return [doorCells[0] - step, doorCells[^1] + step];
    }
}

/// <summary>A door, in the bag or built into a wall of the room.</summary>
public sealed class DoorItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Door;

    /// <summary>Whether people walk through the door to the left or right.</summary>
    public bool IsSideways => Facing is Facing.Right or Facing.Left;
}
