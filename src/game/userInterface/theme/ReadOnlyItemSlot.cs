using System.Numerics;

namespace userInterface;

/// <summary>An item slot for display only, scaled to the given size.</summary>
public sealed class ReadOnlyItemSlot : ItemSlot
{
    public ReadOnlyItemSlot(UITheme theme, float size) : base(theme)
    {
        Scale = new Vector2(size / SlotSize);
        Pivot = Anchor.TopLeft;
        IsRemovable = false;
        IsTouchable = false;
    }
}
