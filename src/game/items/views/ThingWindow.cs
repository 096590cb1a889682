using userInterface;

namespace item;

/// <summary>A window full of places for things. What she lets go beside them is put where there is room.</summary>
internal abstract class ThingWindow(Kit kit, string title, string icon, bool isIndigo = false) : Panel(kit, title, icon, isIndigo)
{
    /// <summary>Answers whether it has come from elsewhere.</summary>
    public Func<ItemSlotView, bool>? Dropped { get; set; }

    public override bool OnTouch(in Touch touch) =>
        touch is { Kind: TouchKind.Drop, Carried: ItemSlotView thing } && Dropped?.Invoke(thing) == true;
}
