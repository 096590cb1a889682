namespace userInterface;

/// <summary>A slot in a bag, a chest or a shop.</summary>
public class ItemSlot : Slot
{
    protected const float Side = 128; // without the selection ring

    private readonly UITheme _theme;
    private readonly Image _ring;
    private readonly Image _star = new() { X = -8, Y = -8, IsVisible = false };
    private readonly Image _countPlate;
    private readonly Label _count;
    private readonly float _digitWidth;

    public ItemSlot(UITheme theme) : base(theme.IconPlace("slot-filled"))
    {
        _theme = theme;
        _count = new Label("", theme.Text("count"));
        _countPlate = new Image(theme.Picture("badge-count"))
        {
            Anchor = Anchor.TopRight,
            X = 6,
            Y = 94,
            Align = Anchor.Middle,
            Padding = theme.Inside("badge-count"),
            IsVisible = false,
            Children = [_count],
        };
        _ring = new Image(theme.Picture("slot-ring")) { Anchor = Anchor.Middle, IsVisible = false };
        Width = Height = Side;
        _digitWidth = new TextBlock(theme.Stage.TextResources, _count.Style) { Text = "0" }.Size.X;
        Align = Anchor.TopLeft;
        Children = [_ring, _star, _countPlate];
        Dress();
    }

    public bool IsLocked { get; set { field = value; Dress(); } }

    /// <summary>Whether the slot is selected. The buttons beside the slots then apply to it.</summary>
    public bool IsChosen { get => _ring.IsVisible; set => _ring.IsVisible = value; }

    /// <summary>Distance from the upper edge of the slot to the item count.</summary>
    public float CountY { init => _countPlate.Y = value; }

    /// <summary>Shows an item, or an empty slot for null. A count or quality of 0 is not shown.</summary>
    public void Show(UIPicture? thing, int count = 0, int quality = 0)
    {
        Thing = thing;
        _count.Text = count.ToString();
        _countPlate.Width = _countPlate.Padding.Size.X + _digitWidth * _count.Text.Length;
        _countPlate.IsVisible = count > 0;
        _star.Source = quality > 0 ? _theme.Picture($"badge-quality-{quality}") : null;
        _star.IsVisible = quality > 0;
        Dress();
    }

    private void Dress() => Look = _theme.Look(IsLocked ? "slot-locked" : Thing is null ? "slot-empty" : "slot-filled");
}
