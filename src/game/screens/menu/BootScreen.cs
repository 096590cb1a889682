using core;
using gameEvent;
using userInterface;

namespace screens;

/// <summary>
/// The screen that is visible until the main menu has loaded. It shows the progress from <see cref="BootProgressEvent"/>, so the
/// event bus must start first.
/// </summary>
public sealed class BootScreen : Canvas
{
    private readonly BootProgressView _way;
    private readonly Label _reason;
    private readonly PopUpPaper _trouble;

    public BootScreen(UITheme theme)
    {
        _way = new BootProgressView(theme) { Name = "way", Anchor = Anchor.Top, Y = 780 };
        _reason = new Label("", theme.Text("speech")) { Name = "reason", Anchor = Anchor.Middle, TextAlign = TextAlign.Middle };
        _trouble = Trouble(theme);
        Children =
        [
            new Fill(theme.Color("paper")),
            theme.Sky("ui/dawn"),
            new TitlePage(theme, _way, _trouble),
            new Label($"v{theme.Stage.Platform.Version}", theme.Text("onGrass")) { Anchor = Anchor.BottomLeft, X = 40, Y = -28 },
        ];
    }

    /// <summary>Shows why the game can't start, in one sentence. The only button then quits the program.</summary>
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

    /// <summary>The window with the error message, with the sleeping goose Eni on top.</summary>
    private PopUpPaper Trouble(UITheme theme) => new(theme)
    {
        Anchor = Anchor.Top,
        Y = 620,
        Width = 1200,
        IsVisible = false,
        Children =
        [
            _reason,
            new SleepingEni(theme)
            {
                Anchor = Anchor.TopRight,
                X = -60,
                Y = -208,
                Width = 216,
                Height = 156,
            },
            new CloseButton(theme, theme.Stage.Platform.Quit) { Name = "close" },
        ],
    };
}
