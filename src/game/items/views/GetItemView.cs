using userInterface;

namespace item;

/// <summary>Shows one thing that she has just got, in a <see cref="PopUpGetItem"/>. From there it cannot be dragged.</summary>
public sealed class GetItemView : ItemSlot
{
    public GetItemView(Kit kit, Picture icon, int count = 1, ItemQuality quality = ItemQuality.Biasa) : base(kit)
    {
        IsLoose = false;
        Show(icon, count > 1 ? count : 0, (int)quality);
    }
}
