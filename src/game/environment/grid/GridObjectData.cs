using item;

namespace environment;

/// <summary>Base class for kinds of items that can be placed on a grid: floors, walls, doors, furniture and seeds.</summary>
public abstract class GridObjectData : ItemData
{
    /// <summary>Size while it faces <see cref="Facing.Top"/>.</summary>
    public GridSize gridSize { get; init; } = GridSize._1x1;

    public virtual bool CanRotate => false;
}
