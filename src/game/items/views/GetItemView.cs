using userInterface;

namespace item;

/// <summary>Icon of a received item in <see cref="PopUpGetItem"/>. It can't be dragged.</summary>
public sealed class GetItemView : ItemSlot
{
    public GetItemView(Kit kit, Picture icon, int count = 1, ItemQuality quality = ItemQuality.Biasa) : base(kit)
    {
        IsLoose = false;
        Show(icon, count > 1 ? count : 0, (int)quality);
    }
}
