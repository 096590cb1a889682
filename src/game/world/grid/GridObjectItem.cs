using item;
using tovarine.util;

namespace environment;

/// <summary>One piece of what can stand in a place. It lies in a bag or a shop, or it knows where it stands.</summary>
public abstract class GridObjectItem : IItem
{
    private Action<IItem>? _released;

    public int Id { get; } = IdUtil.NewId();
    public GridObjectData Data { get; private set; } = null!;
    public int DataId => Data.id;
    public ItemType ItemType => Data.type;
    public int MaxStack => Data.maxStack;
    public ItemQuality Quality { get; private set; }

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

    public void AddListener(Action<IItem> handler) => _released += handler;
    public void RemoveListener(Action<IItem> handler) => _released -= handler;
}
