/*
 * Draws the clock on a status card whose width follows its text. Setting the date or calling
 * ShowPhase measures both texts again through UpdateWidth, so the order of these calls doesn't
 * matter. The time has no part in the width.
 */
namespace userInterface;

/// <summary>The HUD's clock: time, date and part of the day.</summary>
public class ClockView : Element
{
    // The card grows with a long date or a long name for the part of the day.
    private const float MinCardWidth = 518;
    private const float TextX = 166;
    /// <summary>
    /// Serves only to calculate the width: the tag itself hangs from the right edge, and this
    /// reserves the room to its left.
    /// </summary>
    private const float PhaseX = 352;
    private const float RightMargin = 48;

    private readonly UITheme _theme;
    private readonly Label _time;
    private readonly Label _date;
    private readonly TextBlock _textMeasurer;
    private readonly Tag _phase;
    private readonly Image _sky;
    private readonly Image _weather;

    public ClockView(UITheme theme)
    {
        _theme = theme;
        _time = new Label("", theme.Style("time")) { X = TextX, Y = 13 };
        _date = new Label("", theme.Style("small")) { X = TextX, Y = 82, Wraps = false };
        _phase = new Tag(theme, "") { Anchor = Anchor.TopRight, X = -26, Y = 26 };
        _sky = new Image();
        _weather = theme.CreateIconOn("day-morning", "sun-morning");
        _weather.Name = "weather";
        _textMeasurer = new TextBlock(theme.Stage.TextResources, _date.Style);
        Width = MinCardWidth;
        Children = [new Image(theme.Picture("status")) { X = 68, Y = 8, Width = Length.Fill }, _time, _date, _phase, _sky, _weather];
    }

    public string Time { get => _time.Text; set => _time.Text = value; }
    public string Date
    {
        get => _date.Text;
        set
        {
            _date.Text = value;
            UpdateWidth();
        }
    }

    /// <summary>Shows the sky for morning, noon, evening or night, and the weather.</summary>
    public void ShowPhase(string sky, string phaseName, bool isRainy = false)
    {
        _sky.Source = _theme.Picture($"day-{sky}");
        // The night has a moon, other skies a sun of their own: "noon" gives "sun-noon". Rain
        // replaces either icon, but the sky picture stays.
        string clearSkyIcon = sky == "night" ? "moon" : $"sun-{sky}";
        _weather.Source = _theme.Icon(isRainy ? "rain" : clearSkyIcon);
        _phase.Text = phaseName;
        UpdateWidth();
    }

    private void UpdateWidth()
    {
        // The text that reaches furthest right decides. A date 400 wide ends at 566 and a phase
        // name 100 wide at 452, so the width is 566 + 48 = 614. With a date of 300, 514 is raised
        // to 518.
        float contentWidth = MathF.Max(TextX + MeasureWidth(_date.Text), PhaseX + MeasureWidth(_phase.Text));
        Width = MathF.Max(MinCardWidth, contentWidth + RightMargin);
    }

    private float MeasureWidth(string text)
    {
        _textMeasurer.Text = text;
        return _textMeasurer.Size.X;
    }
}
