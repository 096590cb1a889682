using System.Numerics;

namespace userInterface;

/// <summary>A thing in its place, as large as the row that it stands in has room for. She can only look at it.</summary>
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
