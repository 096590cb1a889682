using userInterface;

namespace item;

/// <summary>Icon of a received item in <see cref="PopUpGetItem"/>. It can't be dragged.</summary>
public sealed class GetItemView : ItemSlot
{
    public GetItemView(UITheme theme, Picture icon, int count = 1, ItemQuality quality = ItemQuality.Biasa) : base(theme)
    {
        IsRemovable = false;
        Show(icon, count > 1 ? count : 0, (int)quality);
    }
}
