namespace userInterface;

/// <summary>What somebody says. It appears letter by letter; a click shows all of it.</summary>
public class SpeechBox : Image
{
    private const double SecondsPerLetter = 0.04;

    private readonly Label _text;
    private double _start = double.NegativeInfinity;

    public SpeechBox(Kit kit) : base(kit.Piece("speech-box"))
    {
        _text = new Label("", kit.Text("speech"));
        Padding = kit.Inside("speech-box");
        Children = [_text];
    }

    public bool IsAllShown => ShownLetters >= _text.LetterCount;

    private double Now => Canvas?.Stage.Now ?? 0;
    private int ShownLetters => (int)Math.Min((Now - _start) / SecondsPerLetter, int.MaxValue);

    public void Say(string text)
    {
        _text.Text = text;
        _start = Now;
    }

    public void ShowAll() => _start = double.NegativeInfinity;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind != TouchKind.Click || IsAllShown) return false;
        ShowAll();
        return true;
    }

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        _text.ShownLetters = ShownLetters;
    }
}
