using System.Numerics;

namespace userInterface;

/// <summary>An item slot for display only, scaled to the given size.</summary>
public sealed class ShownItem : ItemSlot
{
    public ShownItem(UITheme theme, float side) : base(theme)
    {
        Scale = new Vector2(side / Side);
        Pivot = Anchor.TopLeft;
        IsRemovable = false;
        IsTouchable = false;
    }
}
