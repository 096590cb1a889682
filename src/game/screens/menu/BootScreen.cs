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
    private readonly BootProgressView _progressView;
    private readonly Label _errorLabel;
    private readonly PopUpWindow _errorWindow;

    public BootScreen(UITheme theme)
    {
        _progressView = new BootProgressView(theme) { Name = "bootProgress", Anchor = Anchor.Top, Y = 780 };
        _errorLabel = new Label("", theme.Style("speech")) { Name = "reason", Anchor = Anchor.Center, TextAlign = TextAlign.Center };
        _errorWindow = CreateErrorWindow(theme);
        Children =
        [
            new Fill(theme.Color("paper")),
            theme.CreateScreenBackground("ui/dawn"),
            new TitlePage(theme, _progressView, _errorWindow),
            new Label($"v{theme.Stage.Platform.Version}", theme.Style("onGrass")) { Anchor = Anchor.BottomLeft, X = 40, Y = -28 },
        ];
    }

    /// <summary>Shows why the game can't start, in one sentence. The only button then quits the program.</summary>
    public void ShowError(string message)
    {
        _progressView.IsVisible = false;
        _errorLabel.Text = message;
        _errorWindow.IsVisible = true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EVENT.Register<BootProgressEvent>(OnProgress);
    }

    protected override void OnDisable()
    {
        EVENT.Remove<BootProgressEvent>(OnProgress);
        base.OnDisable();
    }

    protected override void OnUpdate() => _progressView.Animate(Stage.Now, Stage.DeltaSeconds);

    private void OnProgress(BootProgressEvent progressEvent) => _progressView.Report(progressEvent.text, progressEvent.progress);

    /// <summary>The window with the error message, with the sleeping goose Eni on top.</summary>
    private PopUpWindow CreateErrorWindow(UITheme theme) => new(theme)
    {
        Anchor = Anchor.Top,
        Y = 620,
        Width = 1200,
        IsVisible = false,
        Children =
        [
            _errorLabel,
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
