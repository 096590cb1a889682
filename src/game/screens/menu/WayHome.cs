using System.Numerics;
using userInterface;

namespace screens;

/// <summary>
/// How far the start of the game has come: Eni the goose walks home to the village, and tells what is done there meanwhile.
/// </summary>
public sealed class WayHome : Element
{
    private const float Distance = 960;

    // Nobody knows yet how long it takes: she walks the whole way in this time, and begins anew.
    private const float IdleSeconds = 10;

    // As soon as there is news, she runs.
    private const float WaysPerSecond = 2.5f;

    private const double SecondsToRead = 0.7;
    private const double StepSeconds = 0.16;

    private readonly Piece[] _steps;
    private readonly Image _eni;
    private readonly Gauge _bar;
    private readonly Label _tip;
    private string _news = "";
    private double _readAt;
    private float? _goal;

    public WayHome(Kit kit)
    {
        _steps = [kit.Stage.Pictures.Get("places/outdoor/eni-walk-1"), kit.Stage.Pictures.Get("places/outdoor/eni-walk-2")];
        _eni = Goose(_steps[0]);
        _bar = new Gauge(kit, "experience") { Width = Distance, RunSeconds = 0 };
        _tip = new Label("", kit.Text("text")) { Anchor = Anchor.Top, Y = 80 };
        Width = Distance;
        Children = [_bar, new Rehearsal { Children = [Goose(_steps[1])] }, _eni, _tip]; // all waits for a step that is not there
    }

    public Color TipColor { init => _tip.Style = _tip.Style with { Color = value }; }

    /// <summary>From 0 to 1.</summary>
    public float Walked => _bar.Value;

    /// <summary>Several parts of the start count from 0 to 1, one after the other. She never walks back.</summary>
    public void Hear(string news, float progress)
    {
        _news = news;
        _goal = MathF.Max(_goal ?? Walked, progress);
    }

    /// <summary>Comes every frame.</summary>
    public void Walk(double now, float seconds)
    {
        _bar.Value = _goal is { } goal ? MathF.Min(goal, Walked + WaysPerSecond * seconds) : (Walked + seconds / IdleSeconds) % 1;
        _eni.Shift = new Vector2(Distance * Walked, 0);
        _eni.Piece = _steps[(int)(now / StepSeconds) % _steps.Length];
        if (now >= _readAt) Tell(now);
    }

    private static Image Goose(Piece step) =>
        new(step) { Width = 160, Height = 152, X = -80, Y = -140, Scale = new Vector2(-1, 1) };

    private void Tell(double now)
    {
        if (_tip.Text == _news) return;
        _tip.Text = _news;
        _readAt = now + SecondsToRead;
    }
}
