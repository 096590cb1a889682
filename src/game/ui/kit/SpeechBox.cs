namespace userInterface;

/// <summary>What somebody says. The whole page is laid out at once, so that no word jumps to the next line while it is written.</summary>
public class SpeechBox : Image
{
    private readonly Label _text;
    private readonly TextBlock _written;

    public SpeechBox(Kit kit) : base(kit.Piece("speech-box"))
    {
        TextStyle style = kit.Text("speech");
        _text = new Label("", style) { LongStyle = kit.Text("longSpeech"), UsualLines = 2 };
        _written = new TextBlock(kit.Stage.Texts, style);
        Padding = kit.Inside("speech-box");
        Children = [_text];
    }

    /// <summary>A new page is empty until something is written.</summary>
    public string Page
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            Write("");
        }
    }

    /// <summary>Shows this much of the page: its beginning, with all tags.</summary>
    public void Write(string soFar)
    {
        _written.Text = soFar;
        _text.ShownLetters = _written.LetterCount;
    }
}
