namespace environment;

/// <summary>A door for a wall that she has put up herself. It always stands open.</summary>
public sealed class DoorData : GridObjectData
{
    /// <summary>Its frame, as one sees it in a wall that runs from left to right.</summary>
    public required Picture front { get; init; }

    /// <summary>Its sill, on which one walks through a wall that runs away from us.</summary>
    public required Picture side { get; init; }

    public override bool CanRotate => true;
}

public sealed class DoorItem : HouseItem
{
    public override GridLayer Layer => GridLayer.Door;

    /// <summary>Whether it leads to the left and to the right.</summary>
    public bool IsSideways => Facing is Facing.Right or Facing.Left;
}
