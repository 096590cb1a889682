using economy;
using tovarine.util;

namespace item;

/// <summary>
/// Base class of items. The objects are pooled: <see cref="ItemFactory{T}"/> reuses a released one, perhaps as another kind of
/// item.
/// </summary>
public abstract class Item : IItem
{
    public event Action<IItem>? Released;

    public int Id { get; } = IdUtil.NewId();

    public ItemData Data { get; private set; } = null!;
    public int DataId => Data.id;
    public ItemType ItemType => Data.type;
    public int MaxStack => Data.maxStack;
    public CurrencyAmounts Price => Data.price;
    public ItemQuality Quality { get; private set; }

    /// <summary>Whether the object is in use, and not in the pool.</summary>
    internal bool IsInUse { get; private set; }

    public override string ToString() => $"{GetType().Name}[d.i {DataId}][i.i {Id}]";

    internal void Begin(ItemData data, ItemQuality quality)
    {
        Data = data;
        Quality = quality;
        IsInUse = true;
        OnCreate();
    }

    internal void End()
    {
        IsInUse = false;
        Action<IItem>? listeners = Released;
        Released = null;
        listeners.RaiseSafely(this, Stage.Current.Log);
        OnRelease();
    }

    /// <summary>Called when the object has been taken from the pool and has its data.</summary>
    protected virtual void OnCreate() { }

    /// <summary>Called after all holders have dropped their reference. Resets the object for the next use.</summary>
    protected virtual void OnRelease() { }
}
