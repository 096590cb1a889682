using item;

namespace environment;

/// <summary>What can be bought, carried and put into a place: floors, walls, furniture, seeds.</summary>
public abstract class GridObjectData : ItemData
{
    /// <summary>The room it takes while it faces <see cref="Facing.Top"/>.</summary>
    public GridSize gridSize { get; init; } = GridSize._1x1;

    public virtual bool CanRotate => false;
}
