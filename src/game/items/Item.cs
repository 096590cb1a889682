using economy;
using tovarine.util;

namespace item;

/// <summary>
/// What all pieces have in common. None is made twice: the bread that she ate today may be the soap that she buys
/// tomorrow. <see cref="ItemFactory{T}"/> lends them out and takes them back.
/// </summary>
public abstract class Item : IItem
{
    public event Action<IItem>? Released;

    public int Id { get; } = IdUtil.NewId();

    /// <summary>What it is a piece of.</summary>
    public ItemData Data { get; private set; } = null!;
    public int DataId => Data.id;
    public ItemType ItemType => Data.type;
    public int MaxStack => Data.maxStack;
    public CurrencyAmounts Price => Data.price;
    public ItemQuality Quality { get; private set; }

    /// <summary>It has been lent and not come back yet.</summary>
    internal bool IsOut { get; private set; }

    public override string ToString() => $"{GetType().Name}[d.i {DataId}][i.i {Id}]";

    internal void Begin(ItemData data, ItemQuality quality)
    {
        (Data, Quality, IsOut) = (data, quality, true);
        OnCreate();
    }

    internal void End()
    {
        IsOut = false;
        Action<IItem>? holders = Released;
        Released = null;
        holders.Tell(this, Stage.Current.Log);
        OnRelease();
    }

    /// <summary>It is a piece of something now.</summary>
    protected virtual void OnCreate() { }

    /// <summary>It is gone, and nobody holds it any more. Cleans up for the next use.</summary>
    protected virtual void OnRelease() { }
}
