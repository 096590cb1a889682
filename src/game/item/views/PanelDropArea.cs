using System.Numerics;
using userInterface;

namespace item;

/// <summary>
/// A drop target that stays visible while nothing is dragged. It is highlighted while an accepted item is over it.
/// </summary>
internal sealed class PanelDropArea : LabeledDropArea
{
    private const float IconSize = 88;

    // Extends the hit area by half of the gap to the next target, so that no drop falls between them.
    private const float HitMargin = 8;

    private readonly UITheme _theme;
    private readonly string _icon, _defaultText;
    private readonly Image _iconImage;
    private readonly Image _background;
    private readonly Label _label;

    public PanelDropArea(UITheme theme, string icon, string text, Action<InventorySlot, int> dropAction) : base(dropAction)
    {
        _theme = theme;
        _icon = icon;
        _defaultText = text;
        _iconImage = new Image(theme.Icon(icon)) { Width = IconSize, Height = IconSize };
        _label = new Label(text, theme.Style("answer")) { TextAlign = TextAlign.Center };
        _background = new Image(theme.Picture("drop"))
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Align = Anchor.Center,
            IsTouchable = false,
            Children =
            [
                new Column
                {
                    Spacing = 8,
                    Align = Anchor.Top,
                    Children = [_iconImage, _label],
                },
            ],
        };
        Children = [_background];
    }

    /// <summary>Disables the target and shows a lock on it.</summary>
    public void Lock()
    {
        Offer(BagTexts.AvailableLater.GetText(_defaultText), isAccepted: false);
        _iconImage.Source = _theme.Icon("lock");
    }

    /// <summary>
    /// Resets text and icon after a drag. Keeps <see cref="LabeledDropArea.AcceptsDrop"/>, which is set when the next drag begins.
    /// </summary>
    public void Reset()
    {
        _iconImage.Source = _theme.Icon(_icon);
        ShowText(_defaultText, isAccepted: true);
        _background.Source = _theme.Picture("drop");
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave)
        {
            bool isHighlighted = AcceptsDrop && touch is { Kind: TouchKind.Enter, Dragged: not null };
            _background.Source = _theme.Picture(isHighlighted ? "drop-hover" : "drop");
        }
        return base.OnTouch(touch);
    }

    protected override bool HitTest(Vector2 point) => new Rect(default, Size).Inset(-HitMargin).Contains(point);

    protected override void ShowText(string text, bool isAccepted)
    {
        _label.Text = text;
        _background.Opacity = isAccepted ? 1 : UITheme.DisabledOpacity;
    }
}
