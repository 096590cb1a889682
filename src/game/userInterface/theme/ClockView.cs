namespace userInterface;

/// <summary>The HUD's clock: time, date and part of the day.</summary>
public class ClockView : Element
{
    // The card grows with a long date or a long name for the part of the day.
    private const float UsualWidth = 518;
    private const float WordsX = 166;
    private const float PhaseX = 352;
    private const float End = 48;

    private readonly UITheme _theme;
    private readonly Label _time;
    private readonly Label _date;
    private readonly TextBlock _ruler;
    private readonly Tag _phase;
    private readonly Image _sky;
    private readonly Image _sun;

    public ClockView(UITheme theme)
    {
        _theme = theme;
        _time = new Label("", theme.Text("time")) { X = WordsX, Y = 13 };
        _date = new Label("", theme.Text("small")) { X = WordsX, Y = 82, Wraps = false };
        _phase = new Tag(theme, "") { Anchor = Anchor.TopRight, X = -26, Y = 26 };
        _sky = new Image();
        _sun = theme.IconOn("day-morning", "sun-morning");
        _sun.Name = "weather";
        _ruler = new TextBlock(theme.Stage.TextResources, _date.Style);
        Width = UsualWidth;
        Children = [new Image(theme.Picture("status")) { X = 68, Y = 8, Width = Length.Fill }, _time, _date, _phase, _sky, _sun];
    }

    public string Time { get => _time.Text; set => _time.Text = value; }
    public string Date
    {
        get => _date.Text;
        set
        {
            _date.Text = value;
            Fit();
        }
    }

    /// <summary>Shows the sky for morning, noon, evening or night, and the weather.</summary>
    public void ShowPhase(string sky, string word, bool isRainy = false)
    {
        _sky.Source = _theme.Picture($"day-{sky}");
        _sun.Source = _theme.Icon(isRainy ? "rain" : sky == "night" ? "moon" : $"sun-{sky}");
        _phase.Text = word;
        Fit();
    }

    private void Fit() =>
        Width = MathF.Max(UsualWidth, MathF.Max(WordsX + WidthOf(_date.Text), PhaseX + WidthOf(_phase.Text)) + End);

    private float WidthOf(string words)
    {
        _ruler.Text = words;
        return _ruler.Size.X;
    }
}
