namespace userInterface;

/// <summary>A button with a text and an optional icon before it.</summary>
public class TextButton : UIButton
{
    private readonly Color _disabledColor;
    private readonly Label _label;
    private readonly Image _icon;
    private TextStyle _style;

    /// <summary>Creates a button. A main button has the accent colour. Each screen has at most one.</summary>
    public TextButton(UITheme theme, string text, string? icon = null, bool isMain = false)
    {
        string background = isMain ? "button-main" : "button-second";
        _disabledColor = theme.Color("off");
        _style = theme.Style("button");
        _label = new Label(text, _style);
        _icon = new Image(icon is null ? null : theme.Icon(icon)) { IsVisible = icon is not null };
        Look = theme.Look(background);
        Padding = theme.GetPadding(background);
        Children = [new Row { Spacing = 20, Align = Anchor.Center, Children = [_icon, _label] }];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    /// <summary>Icon before the text, or null.</summary>
    public UIPicture? Icon
    {
        get => _icon.Source;
        set
        {
            _icon.Source = value;
            _icon.IsVisible = value is not null;
        }
    }

    public TextStyle Style
    {
        get => _style;
        set
        {
            _style = value;
            UpdateStyle();
        }
    }

    /// <summary>Style for a text that wouldn't fit on one line otherwise.</summary>
    public TextStyle? LongStyle
    {
        get;
        set
        {
            field = value;
            UpdateStyle();
        }
    }

    protected override void OnEnabledChanged()
    {
        base.OnEnabledChanged();
        UpdateStyle();
    }

    private void UpdateStyle()
    {
        _label.Style = WithStateColor(_style);
        _label.LongStyle = LongStyle is { } longStyle ? WithStateColor(longStyle) : null;
        _icon.Opacity = IsEnabledOnCanvas ? 1 : UITheme.DisabledOpacity;
    }

    private TextStyle WithStateColor(TextStyle style) => IsEnabledOnCanvas ? style : style with { Color = _disabledColor };
}
