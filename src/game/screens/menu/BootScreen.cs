using core;
using gameEvent;
using userInterface;

namespace screens;

/// <summary>
/// What she sees until the main menu is there. It listens to <see cref="BootProgressEvent"/>, so the event bus comes first.
/// </summary>
public sealed class BootScreen : Canvas
{
    private readonly WayHome _way;
    private readonly Label _reason;
    private readonly Note _trouble;

    public BootScreen(Kit kit)
    {
        _way = new WayHome(kit) { Name = "way", Anchor = Anchor.Top, Y = 780 };
        _reason = new Label("", kit.Text("speech")) { Name = "reason", Anchor = Anchor.Middle, TextAlign = TextAlign.Middle };
        _trouble = Trouble(kit);
        Children =
        [
            new Fill(kit.Color("paper")),
            kit.Sky("ui/dawn"),
            new TitlePage(kit, _way, _trouble),
            new Label($"v{kit.Stage.Machine.Version}", kit.Text("onGrass")) { Anchor = Anchor.BottomLeft, X = 40, Y = -28 },
        ];
    }

    /// <summary>The game cannot start. Says why, in one sentence; all that she can do then is to quit.</summary>
    public void Stop(string reason)
    {
        _way.IsVisible = false;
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

    protected override void OnUpdate() => _way.Walk(Stage.Now, Stage.DeltaSeconds);

    private void Hear(BootProgressEvent news) => _way.Hear(news.text, news.progress);

    /// <summary>Eni has fallen asleep on it.</summary>
    private Note Trouble(Kit kit) => new(kit)
    {
        Anchor = Anchor.Top,
        Y = 620,
        Width = 1200,
        IsVisible = false,
        Children =
        [
            _reason,
            new SleepingEni(kit)
            {
                Anchor = Anchor.TopRight,
                X = -60,
                Y = -208,
                Width = 216,
                Height = 156,
            },
            new CloseButton(kit, kit.Stage.Machine.Quit) { Name = "close" },
        ],
    };
}
