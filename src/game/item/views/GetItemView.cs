using userInterface;

namespace item;

/// <summary>
/// Slot with an item that can't be dragged: one that the player has received, or is about to discard with the whole overflow.
/// </summary>
public sealed class GetItemView : ItemSlot
{
    public GetItemView(UITheme theme, Picture icon, int count = 1, ItemQuality quality = ItemQuality.Biasa) : base(theme)
    {
        IsRemovable = false;
        Show(icon, count > 1 ? count : 0, (int)quality);
    }
}
