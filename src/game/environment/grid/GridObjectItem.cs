using item;

namespace environment;

/// <summary>
/// Base class of the items on a grid. Such an item can also be in a bag or a shop; then it has no <see cref="World"/>.
/// </summary>
public abstract class GridObjectItem : Item, ISellable
{
    public new GridObjectData Data => (GridObjectData)base.Data;

    public abstract GridLayer Layer { get; }
    public GridCellKey Key => new(Layer, Cell);

    /// <summary>The grid on which the item is placed, or null.</summary>
    public WorldGrid? World { get; internal set; }

    /// <summary>The lower left of the item's cells.</summary>
    public GridPoint Cell { get; internal set; }
    public Facing Facing { get; set; }

    /// <summary>The table or other furniture on which the item stands, or null if it stands on the floor.</summary>
    public PropertyItem? Parent { get; set; }

    /// <summary>Whether the item can't be moved or removed.</summary>
    public virtual bool IsLock { get; set; }

    /// <summary>Size with the current rotation.</summary>
    public GridSize Size => Data.gridSize.Rotate(Facing);

    /// <summary>Whether the item's picture covers this cell. A tall item also covers cells behind it.</summary>
    public bool Covers(GridPoint cell) =>
        Size.CellsFrom(Cell).Any(ground => ground.x == cell.x && ground.y <= cell.y && cell.y <= ground.y + Data.gridSize.height);

    internal void ClearPlacement()
    {
        World = null;
        Parent = null;
        Cell = default;
        Facing = Facing.Top;
    }

    protected override void OnRelease()
    {
        ClearPlacement();
        IsLock = false;
    }
}
