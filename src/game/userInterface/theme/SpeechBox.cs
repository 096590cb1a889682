namespace userInterface;

/// <summary>
/// Text box of a dialogue that reveals its text letter by letter. The whole page is laid out at once, so no word jumps to the next
/// line.
/// </summary>
public class SpeechBox : Image
{
    private const string WhisperStart = "<i>", WhisperEnd = "</i>";

    private readonly Label _text;
    private readonly TextStyle _normalStyle;
    private readonly TextStyle _smallStyle;
    private readonly TextBlock _revealedText;
    private readonly TapHint _tapHint;

    public SpeechBox(UITheme theme) : base(theme.Picture("speech-box"))
    {
        _normalStyle = theme.Style("speech");
        _smallStyle = theme.Style("longSpeech");
        _text = new Label("", _normalStyle) { LongStyle = _smallStyle, LinesBeforeShrink = 2 };
        _revealedText = new TextBlock(theme.Stage.TextResources, _normalStyle);
        Padding = theme.GetPadding("speech-box");
        _tapHint = new TapHint(theme) { Anchor = Anchor.BottomRight, X = 62, Y = 12 };
        Children = [_text, _tapHint];
    }

    /// <summary>The text of the page. A new page is hidden until <see cref="Reveal"/> reveals it.</summary>
    public string Page
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            _text.Style = value.StartsWith(WhisperStart, StringComparison.Ordinal) ? _smallStyle : _normalStyle;
            Reveal("");
            _tapHint.IsVisible = false;
        }
    }

    /// <summary>Whether a part of the page is still to appear.</summary>
    public bool IsTyping => _text.VisibleCharacters < _text.CharacterCount;

    /// <summary>Marks a page as whispered: it is shown in small italics.</summary>
    public static string ToWhisper(string page) => WhisperStart + page + WhisperEnd;

    /// <summary>Reveals the beginning of the page.</summary>
    /// <param name="beginning">This beginning, with all its tags.</param>
    public void Reveal(string beginning)
    {
        _revealedText.Text = beginning;
        _text.VisibleCharacters = _revealedText.CharacterCount;
    }

    /// <summary>Shows an arrow beside the fully revealed page if a tap leads to the next one. Call every frame.</summary>
    public void UpdateTapHint(bool hasNextPage) => _tapHint.IsVisible = hasNextPage && !IsTyping;
}
