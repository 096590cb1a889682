using System.Numerics;
using core;
using gameEvent;

namespace userInterface;

/// <summary>
/// What she sees until the main menu is there: Eni the goose, on her way home. It listens to
/// <see cref="BootProgressEvent"/>, so the event bus comes first.
/// </summary>
public sealed class BootScreen : Canvas
{
    private const float Way = 960;

    // Nobody knows yet how long it takes: so she walks the whole way in this time, and begins anew.
    private const float IdleSeconds = 10;

    // When news comes, she runs: ways a second.
    private const float Haste = 2.5f;

    private const double SecondsToRead = 0.7;
    private const double StepSeconds = 0.16;

    private readonly Piece[] _steps;
    private readonly Image _eni;
    private readonly Gauge _bar;
    private readonly Label _tip;
    private readonly Element _journey;
    private readonly Note _trouble;
    private readonly Label _reason;
    private string _news = LoadingTips.Random();
    private double _newsSince = double.NegativeInfinity;
    private float? _goal;
    private float _walked;

    public BootScreen(Kit kit)
    {
        _steps = [Eni(kit, "walk-1"), Eni(kit, "walk-2")];
        _eni = new Image(_steps[0]) { Width = 160, Height = 152, X = -80, Y = -140, Scale = new Vector2(-1, 1) };
        _bar = new Gauge(kit, "experience") { Name = "way", Width = Way, RunSeconds = 0 };
        _tip = new Label("", kit.Text("text")) { Anchor = Anchor.Top, Y = 80 };
        _reason = new Label("", kit.Text("speech")) { Name = "reason", Anchor = Anchor.Middle, TextAlign = TextAlign.Middle };
        _journey = new Element { Anchor = Anchor.Top, Y = 780, Width = Way, Children = [_bar, _eni, _tip] };
        _trouble = new Note(kit)
        {
            Anchor = Anchor.Top,
            Y = 620,
            Width = 1200,
            IsVisible = false,
            Children =
            [
                _reason,
                new Image(Eni(kit, "sleep")) { Anchor = Anchor.TopRight, X = -60, Y = -208, Width = 216, Height = 156 },
                new CloseButton(kit, kit.Stage.Machine.Quit) { Name = "close" },
            ],
        };
        Children =
        [
            new Fill(kit.Color("paper")),
            new Image(new Piece(kit.Stage.Pictures.Get("ui/dawn"), Margins: 1)) { Width = Length.Fill, Height = Length.Fill },
            new TitlePage(kit, _journey, _trouble),
            new Label($"v{kit.Stage.Machine.Version}", kit.Text("onGrass")) { Anchor = Anchor.BottomLeft, X = 40, Y = -28 },
        ];
    }

    /// <summary>The game cannot start. Says why, in one sentence; all that she can do then is to quit.</summary>
    public void Stop(string reason)
    {
        _journey.IsVisible = false;
        _reason.Text = reason;
        _trouble.IsVisible = true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EVENT.Register<BootProgressEvent>(Hear);
    }

    protected override void OnDisable()
    {
        EVENT.Remove<BootProgressEvent>(Hear);
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        Walk(Stage.DeltaSeconds);
        if (_tip.Text == _news || Stage.Now - _newsSince < SecondsToRead) return;

        _tip.Text = _news;
        _newsSince = Stage.Now;
    }

    /// <summary>Several parts of the start count from 0 to 1, one after the other. She never walks back.</summary>
    private void Hear(BootProgressEvent news)
    {
        _news = news.text;
        _goal = MathF.Max(_goal ?? _walked, news.progress);
    }

    private void Walk(float seconds)
    {
        _walked = _goal is { } goal ? MathF.Min(goal, _walked + Haste * seconds) : (_walked + seconds / IdleSeconds) % 1;
        _bar.Value = _walked;
        _eni.Shift = new Vector2(Way * _walked, 0);
        _eni.Piece = _steps[(int)(Stage.Now / StepSeconds) % _steps.Length];
    }

    private static Piece Eni(Kit kit, string pose) => kit.Stage.Pictures.Get("places/outdoor/eni-" + pose);
}
