namespace userInterface;

/// <summary>
/// Lets her type a name. While the rule of the caller refuses it, or nobody could read it, it stands there in red and cannot be confirmed.
/// </summary>
public sealed class PopUpInputTextField : NotePopUp
{
    private const float BlushSeconds = 0.2f;

    private readonly InputField _input;
    private readonly TextButton _ok;
    private readonly Color _allowed;
    private readonly Color _refused;
    private Action<string>? _result;
    private Func<string, bool>? _rule;
    private string _question = "", _proposal = "";

    public PopUpInputTextField(Kit kit) : base(kit, spacing: 32)
    {
        _allowed = kit.Text("field").Color;
        _refused = kit.Color("refused");
        _input = new InputField(kit) { Name = "input", Width = 560 };
        _ok = new TextButton(kit, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = OnOK, Shortcut = Key.Enter };
        Offer(_input, _ok);
    }

    /// <param name="info">What she is asked for.</param>
    /// <param name="result">Gets the name that she has confirmed.</param>
    /// <param name="close">Runs when she has closed it without one.</param>
    /// <param name="rule">Whether a name can be confirmed; without a rule any can.</param>
    /// <param name="startValue">What stands there at first.</param>
    /// <param name="noClose">Whether she must give a name.</param>
    /// <param name="mostLetters">How many there is room for.</param>
    public PopUpInputTextField Set(
        string info, Action<string>? result, Action? close, Func<string, bool>? rule, string startValue, bool noClose, int mostLetters)
    {
        Serve(() =>
        {
            (_question, _result, _rule) = (info, result, rule);
            CloseButton.IsVisible = !noClose;
            _input.MaxLength = mostLetters;
            Begin(startValue);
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
        Action<string>? result = _result;
        Leave(() => result?.Invoke(text));
    }

    /// <summary>A first text that is not allowed yet, such as an empty one, is no reason to blush.</summary>
    private void Begin(string text)
    {
        _input.Changed = null;
        _input.Text = _proposal = text;
        _input.SelectAll();
        _input.Changed = OnValueChanged;
        Stage.Tweens.Stop(_input);
        Dye(_allowed);
        Judge(text);
    }

    private void OnValueChanged(string text)
    {
        Judge(text);
        if (!_ok.IsEnabled) _input.Shake();

        Color from = _input.Style.Color, to = _ok.IsEnabled ? _allowed : _refused;
        Stage.Tweens.Stop(_input);
        Stage.Tweens.Run(0, 1, BlushSeconds, share => Dye(Color.Mix(from, to, share))).Named(_input);
    }

    private void Dye(Color color) => _input.Style = _input.Style with { Color = color };

    /// <summary>Nobody could read a name of boxes, however often it is said. One that she has given before she may keep.</summary>
    private void Judge(string text)
    {
        bool isLegible = text == _proposal || Stage.Texts.CanShow(text, _input.Style);
        Words.Text = isLegible ? _question : MenuTexts.UnknownLetters;
        _ok.IsEnabled = isLegible && _rule?.Invoke(text) != false;
    }
}
