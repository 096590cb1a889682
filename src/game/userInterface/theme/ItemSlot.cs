namespace userInterface;

/// <summary>A slot in a bag, a chest or a shop.</summary>
public class ItemSlot : Slot
{
    /// <summary>Width and height without the selection ring.</summary>
    protected const float SlotSize = 128;

    private readonly UITheme _theme;
    private readonly Image _ring;
    private readonly Image _qualityBadge = new() { X = -8, Y = -8, IsVisible = false };
    private readonly Image _countBadge;
    private readonly Label _countLabel;
    private readonly float _digitWidth;

    public ItemSlot(UITheme theme) : base(theme.GetIconBounds("slot-filled"))
    {
        _theme = theme;
        _countLabel = new Label("", theme.Style("count"));
        _countBadge = new Image(theme.Picture("badge-count"))
        {
            Anchor = Anchor.TopRight,
            X = 6,
            Y = 94,
            Align = Anchor.Center,
            Padding = theme.GetPadding("badge-count"),
            IsVisible = false,
            Children = [_countLabel],
        };
        _ring = new Image(theme.Picture("slot-ring")) { Anchor = Anchor.Center, IsVisible = false };
        Width = Height = SlotSize;
        _digitWidth = new TextBlock(theme.Stage.TextResources, _countLabel.Style) { Text = "0" }.Size.X;
        Align = Anchor.TopLeft;
        Children = [_ring, _qualityBadge, _countBadge];
        UpdateLook();
    }

    public bool IsLocked { get; set { field = value; UpdateLook(); } }

    /// <summary>Whether the slot is selected. The buttons beside the slots then apply to it.</summary>
    public bool IsHighlighted { get => _ring.IsVisible; set => _ring.IsVisible = value; }

    /// <summary>Distance from the upper edge of the slot to the item count.</summary>
    public float CountY { init => _countBadge.Y = value; }

    /// <summary>Shows an item, or an empty slot for null. A count or quality of 0 is not shown.</summary>
    public void Show(UIPicture? picture, int count = 0, int quality = 0)
    {
        ItemPicture = picture;
        _countLabel.Text = count.ToString();
        _countBadge.Width = _countBadge.Padding.Size.X + _digitWidth * _countLabel.Text.Length;
        _countBadge.IsVisible = count > 0;
        _qualityBadge.Source = quality > 0 ? _theme.Picture($"badge-quality-{quality}") : null;
        _qualityBadge.IsVisible = quality > 0;
        UpdateLook();
    }

    private void UpdateLook()
    {
        string unlockedLook = ItemPicture is null ? "slot-empty" : "slot-filled";
        Look = _theme.Look(IsLocked ? "slot-locked" : unlockedLook);
    }
}
