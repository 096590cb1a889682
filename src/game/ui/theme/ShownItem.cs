using System.Numerics;

namespace userInterface;

/// <summary>An item slot for display only, scaled to the given size.</summary>
public sealed class ShownItem : ItemSlot
{
    public ShownItem(Kit kit, float side) : base(kit)
    {
        Scale = new Vector2(side / Side);
        Pivot = Anchor.TopLeft;
        IsLoose = false;
        IsTouchable = false;
    }
}
