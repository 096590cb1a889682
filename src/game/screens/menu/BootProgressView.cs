using System.Numerics;
using userInterface;

namespace screens;

/// <summary>
/// Progress bar with the goose Eni walking along it, and a text below. Used while the game starts and while a place loads.
/// </summary>
public sealed class BootProgressView : Element
{
    private const float BarWidth = 960;

    // Until the first progress is reported, the goose walks the whole way in this time, again and again.
    private const float IdleSeconds = 10;

    // Speed towards the reported progress, in lengths of the bar per second.
    private const float MaxProgressPerSecond = 2.5f;

    private const double MinTextSeconds = 0.7;

    // Time between two steps of the goose.
    private const double StepSeconds = 0.16;

    private readonly UIPicture[] _walkPictures;
    private readonly Image _goose;
    private readonly Gauge _bar;
    private readonly Label _label;
    private string _text = "";
    private double _nextTextTime;
    private float? _reportedProgress;

    public BootProgressView(UITheme theme)
    {
        _walkPictures = [theme.Stage.Pictures.Get("places/outdoor/eni-walk-1"), theme.Stage.Pictures.Get("places/outdoor/eni-walk-2")];
        _goose = CreateGoose(_walkPictures[0]);
        _bar = new Gauge(theme, "experience") { Width = BarWidth, AnimationSeconds = 0 };
        _label = new Label("", theme.Style("text")) { Anchor = Anchor.Top, Y = 80 };
        Width = BarWidth;
        // Draws the second step invisibly, so that its picture is loaded before the goose takes it.
        Children = [_bar, new PicturePreloader { Children = [CreateGoose(_walkPictures[1])] }, _goose, _label];
    }

    public Color TextColor { init => _label.Style = _label.Style with { Color = value }; }

    /// <summary>The visible progress, from 0 to 1.</summary>
    public float VisibleProgress => _bar.Value;

    /// <summary>
    /// Sets the text and the progress. The bar never moves back, though each part of the start counts from 0 to 1 again.
    /// </summary>
    public void Report(string text, float progress)
    {
        _text = text;
        _reportedProgress = MathF.Max(_reportedProgress ?? VisibleProgress, progress);
    }

    /// <summary>Moves the goose and updates the text. Call every frame.</summary>
    public void Animate(double now, float seconds)
    {
        _bar.Value = _reportedProgress is { } reported
            ? MathF.Min(reported, VisibleProgress + MaxProgressPerSecond * seconds)
            : (VisibleProgress + seconds / IdleSeconds) % 1;
        _goose.Shift = new Vector2(BarWidth * VisibleProgress, 0);
        _goose.Source = _walkPictures[(int)(now / StepSeconds) % _walkPictures.Length];
        if (now >= _nextTextTime) ShowText(now);
    }

    private static Image CreateGoose(UIPicture picture) =>
        new(picture) { Width = 160, Height = 152, X = -80, Y = -140, Scale = new Vector2(-1, 1) };

    private void ShowText(double now)
    {
        if (_label.Text == _text) return;

        _label.Text = _text;
        _nextTextTime = now + MinTextSeconds;
    }
}
