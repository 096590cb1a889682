using System.Numerics;
using userInterface;

namespace screens;

/// <summary>
/// Progress bar with the goose Eni walking along it, and a text below. Used while the game starts and while a place loads.
/// </summary>
public sealed class BootProgressView : Element
{
    private const float Distance = 960;

    // Until the first progress is reported, the goose walks the whole way in this time, again and again.
    private const float IdleSeconds = 10;

    // Speed towards the reported progress, in lengths of the bar per second.
    private const float WaysPerSecond = 2.5f;

    private const double SecondsToRead = 0.7;
    private const double StepSeconds = 0.16;

    private readonly UIPicture[] _steps;
    private readonly Image _eni;
    private readonly Gauge _bar;
    private readonly Label _tip;
    private string _news = "";
    private double _readAt;
    private float? _goal;

    public BootProgressView(UITheme theme)
    {
        _steps = [theme.Stage.Pictures.Get("places/outdoor/eni-walk-1"), theme.Stage.Pictures.Get("places/outdoor/eni-walk-2")];
        _eni = Goose(_steps[0]);
        _bar = new Gauge(theme, "experience") { Width = Distance, RunSeconds = 0 };
        _tip = new Label("", theme.Text("text")) { Anchor = Anchor.Top, Y = 80 };
        Width = Distance;
        // Draws the second step invisibly, so that its picture is loaded before it is needed.
        Children = [_bar, new PicturePreloader { Children = [Goose(_steps[1])] }, _eni, _tip];
    }

    public Color TipColor { init => _tip.Style = _tip.Style with { Color = value }; }

    /// <summary>The visible progress, from 0 to 1.</summary>
    public float Walked => _bar.Value;

    /// <summary>
    /// Sets the text and the progress. The bar never moves back, though each part of the start counts from 0 to 1 again.
    /// </summary>
    public void Hear(string news, float progress)
    {
        _news = news;
        _goal = MathF.Max(_goal ?? Walked, progress);
    }

    /// <summary>Moves the goose and updates the text. Call every frame.</summary>
    public void Walk(double now, float seconds)
    {
        _bar.Value = _goal is { } goal ? MathF.Min(goal, Walked + WaysPerSecond * seconds) : (Walked + seconds / IdleSeconds) % 1;
        _eni.Shift = new Vector2(Distance * Walked, 0);
        _eni.Source = _steps[(int)(now / StepSeconds) % _steps.Length];
        if (now >= _readAt) Tell(now);
    }

    private static Image Goose(UIPicture step) =>
        new(step) { Width = 160, Height = 152, X = -80, Y = -140, Scale = new Vector2(-1, 1) };

    private void Tell(double now)
    {
        if (_tip.Text == _news) return;
        _tip.Text = _news;
        _readAt = now + SecondsToRead;
    }
}
