using userInterface;

namespace item;

/// <summary>A window with item slots. An item that is dropped beside the slots goes to any free one.</summary>
internal abstract class ThingWindow(Kit kit, string title, string icon, bool isIndigo = false) : Panel(kit, title, icon, isIndigo)
{
    /// <summary>Handles such a drop. False if the item is already in this inventory.</summary>
    public Func<ItemSlotView, bool>? Dropped { get; set; }

    public override bool OnTouch(in Touch touch) =>
        touch is { Kind: TouchKind.Drop, Carried: ItemSlotView thing } && Dropped?.Invoke(thing) == true;
}
