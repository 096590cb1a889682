namespace userInterface;

/// <summary>Leads to something that the village still waits for. Its picture is pale, and a tap says why.</summary>
public class SoonButton : IconButton
{
    private const double ReadSeconds = 1.5;

    // Narrow enough for both words to stand below each other.
    private const float TextWidth = 116;

    private readonly Label _word;
    private double _readUntil;

    public SoonButton(Kit kit, string icon, string piece) : base(kit, icon, piece)
    {
        _word = new Label(MenuTexts.Soon, kit.Text("gauge")) { Y = -6, MaxWidth = TextWidth, TextAlign = TextAlign.Middle };
        Sound = ButtonSound.Error;
        Add(_word);
    }

    protected override void OnClick()
    {
        base.OnClick();
        _readUntil = Now + ReadSeconds;
    }

    protected override void PaintFace(in Brush brush)
    {
        bool speaks = brush.Now < _readUntil;
        _word.Opacity = speaks ? 1 : 0;
        Icon.Opacity = speaks ? 0 : Kit.OffOpacity;
    }
}
