namespace userInterface;

/// <summary>
/// Text box of a dialogue that reveals its text letter by letter. The layout is that of the whole page, so that no word jumps to
/// the next line.
/// </summary>
public class SpeechBox : Image
{
    private const string Whisper = "<i>", WhisperEnd = "</i>";

    private readonly Label _text;
    private readonly TextStyle _usual;
    private readonly TextStyle _small;
    private readonly TextBlock _written;

    // Lies beside the text.
    private readonly TapHint _more;

    public SpeechBox(UITheme theme) : base(theme.Picture("speech-box"))
    {
        _usual = theme.Text("speech");
        _small = theme.Text("longSpeech");
        _text = new Label("", _usual) { LongStyle = _small, LinesBeforeShrink = 2 };
        _written = new TextBlock(theme.Stage.TextResources, _usual);
        Padding = theme.Inside("speech-box");
        _more = new TapHint(theme) { Anchor = Anchor.BottomRight, X = 62, Y = 12 };
        Children = [_text, _more];
    }

    /// <summary>The text of the page. A new page is hidden until <see cref="Write"/> reveals it.</summary>
    public string Page
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            _text.Style = value.StartsWith(Whisper, StringComparison.Ordinal) ? _small : _usual;
            Write("");
            _more.IsVisible = false;
        }
    }

    /// <summary>Whether a part of the page is still to appear.</summary>
    public bool IsWriting => _text.ShownLetters < _text.LetterCount;

    /// <summary>Marks a page as whispered: it is shown in small italics.</summary>
    public static string Whispered(string page) => Whisper + page + WhisperEnd;

    /// <summary>Reveals the beginning of the page.</summary>
    /// <param name="soFar">This beginning, with all its tags.</param>
    public void Write(string soFar)
    {
        _written.Text = soFar;
        _text.ShownLetters = _written.LetterCount;
    }

    /// <summary>Shows an arrow beside the fully revealed page if a tap leads to the next one. Call every frame.</summary>
    public void Invite(bool leadsOn) => _more.IsVisible = leadsOn && !IsWriting;
}
