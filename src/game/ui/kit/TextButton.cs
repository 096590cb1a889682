namespace userInterface;

/// <summary>A button with a word on it, and a picture before the word if it has one.</summary>
public class TextButton : UIButton
{
    private readonly Color _offColor;
    private readonly Label _label;
    private readonly Image _icon;
    private TextStyle _style;

    /// <summary>The main one is turmeric; a screen has one. All others are paper.</summary>
    public TextButton(Kit kit, string text, string? icon = null, bool isMain = false)
    {
        string piece = isMain ? "button-main" : "button-second";
        _offColor = kit.Color("off");
        _style = kit.Text("button");
        _label = new Label(text, _style);
        _icon = new Image(icon is null ? null : kit.Icon(icon)) { IsVisible = icon is not null };
        Look = kit.Look(piece);
        Padding = kit.Inside(piece);
        Children = [new Row { Spacing = 20, Align = Anchor.Middle, Children = [_icon, _label] }];
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    /// <summary>Before the word.</summary>
    public Piece? Icon
    {
        get => _icon.Piece;
        set
        {
            _icon.Piece = value;
            _icon.IsVisible = value is not null;
        }
    }

    /// <summary>For a word that is larger than on other buttons.</summary>
    public TextStyle Style
    {
        get => _style;
        set
        {
            _style = value;
            Dress();
        }
    }

    /// <summary>What it wears when it would not fit on one line otherwise.</summary>
    public TextStyle? LongStyle
    {
        get;
        set
        {
            field = value;
            Dress();
        }
    }

    protected override void OnEnabledChanged()
    {
        base.OnEnabledChanged();
        Dress();
    }

    private void Dress()
    {
        _label.Style = Shown(_style);
        _label.LongStyle = LongStyle is { } small ? Shown(small) : null;
        _icon.Opacity = IsEnabledOnCanvas ? 1 : Kit.OffOpacity;
    }

    private TextStyle Shown(TextStyle style) => IsEnabledOnCanvas ? style : style with { Color = _offColor };
}
