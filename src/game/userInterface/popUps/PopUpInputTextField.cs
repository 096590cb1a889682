namespace userInterface;

/// <summary>
/// A pop-up with a text field for a name. Names that the caller's rule refuses, or that contain letters missing in the font, are
/// red and can't be confirmed.
/// </summary>
public sealed class PopUpInputTextField : NotePopUp
{
    private const float ColorSeconds = 0.2f;

    private readonly InputField _input;
    private readonly TextButton _ok;
    private readonly Color _validColor;
    private readonly Color _invalidColor;
    private Action<string>? _onResult;
    private Func<string, bool>? _rule;
    private string _question = "", _startValue = "";

    public PopUpInputTextField(UITheme theme) : base(theme, spacing: 32)
    {
        _validColor = theme.Style("field").Color;
        _invalidColor = theme.Color("refused");
        _input = new InputField(theme) { Name = "input", Width = 560 };
        _ok = new TextButton(theme, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = OnOK, Shortcut = Key.Enter };
        AddBelowMessage(_input, _ok);
    }

    /// <param name="info">The text above the field.</param>
    /// <param name="onResult">Called with the confirmed name.</param>
    /// <param name="close">Runs when the player has closed it without a name.</param>
    /// <param name="rule">Whether a name can be confirmed. Null allows any.</param>
    /// <param name="startValue">The initial text.</param>
    /// <param name="canClose">Whether the player can close it without a name.</param>
    /// <param name="maxLength">The largest number of characters.</param>
    public PopUpInputTextField Set(
        string info, Action<string>? onResult, Action? close, Func<string, bool>? rule, string startValue, bool canClose, int maxLength)
    {
        OpenOrEnqueue(() =>
        {
            _question = info;
            _onResult = onResult;
            _rule = rule;
            CloseButton.IsVisible = canClose;
            _input.MaxLength = maxLength;
            SetStartValue(startValue);
        }, close);
        return this;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Input.Focused = _input;
    }

    private void OnOK()
    {
        string text = _input.Text;
        Action<string>? onResult = _onResult;
        CloseAndInvoke(() => onResult?.Invoke(text));
    }

    /// <summary>Sets the initial text. It isn't shown in red, even if the rule refuses it.</summary>
    private void SetStartValue(string text)
    {
        _input.Changed = null;
        _input.Text = _startValue = text;
        _input.SelectAll();
        _input.Changed = OnValueChanged;
        Stage.Tweens.Stop(_input);
        SetColor(_validColor);
        Validate(text);
    }

    private void OnValueChanged(string text)
    {
        Validate(text);
        if (!_ok.IsEnabled) _input.Shake();

        Color from = _input.Style.Color, to = _ok.IsEnabled ? _validColor : _invalidColor;
        Stage.Tweens.Stop(_input);
        Stage.Tweens.Run(0, 1, ColorSeconds, progress => SetColor(Color.Lerp(from, to, progress))).Named(_input);
    }

    private void SetColor(Color color) => _input.Style = _input.Style with { Color = color };

    /// <summary>
    /// Checks whether the name can be confirmed. Letters missing in the font are accepted only in the initial text, which the
    /// player has given before.
    /// </summary>
    private void Validate(string text)
    {
        bool canDisplay = text == _startValue || Stage.TextResources.CanShow(text, _input.Style);
        MessageLabel.Text = canDisplay ? _question : MenuTexts.UnsupportedCharacters;
        _ok.IsEnabled = canDisplay && _rule?.Invoke(text) != false;
    }
}
