namespace userInterface;

/// <summary>What somebody says. The whole page is laid out at once, so that no word jumps to the next line while it is written.</summary>
public class SpeechBox : Image
{
    private const string Whisper = "<i>", WhisperEnd = "</i>";

    private readonly Label _text;
    private readonly TextStyle _usual;
    private readonly TextStyle _small;
    private readonly TextBlock _written;

    // Beside the words, never on them.
    private readonly TapSign _more;

    public SpeechBox(Kit kit) : base(kit.Piece("speech-box"))
    {
        _usual = kit.Text("speech");
        _small = kit.Text("longSpeech");
        _text = new Label("", _usual) { LongStyle = _small, UsualLines = 2 };
        _written = new TextBlock(kit.Stage.Texts, _usual);
        Padding = kit.Inside("speech-box");
        _more = new TapSign(kit) { Anchor = Anchor.BottomRight, X = 62, Y = 12 };
        Children = [_text, _more];
    }

    /// <summary>A new page is empty until something is written.</summary>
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

    /// <summary>The same page, said so softly that its letters are small and lean over.</summary>
    public static string Whispered(string page) => Whisper + page + WhisperEnd;

    /// <summary>Shows this much of the page: its beginning, with all tags.</summary>
    public void Write(string soFar)
    {
        _written.Text = soFar;
        _text.ShownLetters = _written.LetterCount;
    }

    /// <summary>Comes every frame. An arrow bobs beside a page that is written to its end, when a tap leads on from there.</summary>
    public void Invite(bool leadsOn) => _more.IsVisible = leadsOn && _text.ShownLetters >= _text.LetterCount;
}
