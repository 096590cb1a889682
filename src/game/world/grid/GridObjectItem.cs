using item;

namespace environment;

/// <summary>One piece of what can stand in a place. It lies in a bag or a shop, or it knows where it stands.</summary>
public abstract class GridObjectItem : Item, ISellable
{
    public new GridObjectData Data => (GridObjectData)base.Data;

    public abstract GridLayer Layer { get; }
    public GridCellKey Key => new(Layer, Cell);

    /// <summary>The place it stands in, or null.</summary>
    public WorldGrid? World { get; internal set; }

    /// <summary>The lower left cell that it stands on.</summary>
    public GridPoint Cell { get; internal set; }
    public Facing Facing { get; set; }

    /// <summary>The furniture that carries it, or null for what stands on the floor.</summary>
    public PropertyItem? Parent { get; set; }

    /// <summary>Nobody can move it or take it away.</summary>
    public virtual bool IsLock { get; set; }

    /// <summary>The room it takes as it is turned now.</summary>
    public GridSize Size => Data.gridSize.Rotate(Facing);

    /// <summary>Whether it is seen in this cell: a tall thing also hides the rows behind it.</summary>
    public bool Covers(GridPoint cell) =>
        Size.CellsFrom(Cell).Any(own => own.x == cell.x && own.y <= cell.y && cell.y <= own.y + Data.gridSize.height);

    internal void ForgetPlace() => (World, Parent, Cell, Facing) = (null, null, default, Facing.Top);

    protected override void OnRelease()
    {
        ForgetPlace();
        IsLock = false;
    }
}
