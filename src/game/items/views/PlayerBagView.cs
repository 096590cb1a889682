using userInterface;

namespace item;

/// <summary>The strip on the lower edge of the screen: the first things of her bag, at hand while she walks about.</summary>
public sealed class PlayerBagView : Element
{
    // As many as fit the tray.
    private const int Places = 5;

    private readonly ItemSlotView[] _views;

    public PlayerBagView(Kit kit)
    {
        _views = [.. Enumerable.Range(0, Places).Select(_ => new ItemSlotView(kit))];
        Anchor = Anchor.Bottom;
        Children = [new Tray(kit, _views) { Width = 912 }];
    }

    /// <summary>Shows these slots and follows them, until <see cref="Unset"/>.</summary>
    public void Set(IReadOnlyList<InventorySlot> slots)
    {
        Unset();
        for (int i = 0; i < Places && i < slots.Count; i++) _views[i].Set(slots[i]);
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());
}
