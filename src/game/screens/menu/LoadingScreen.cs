using asset;
using core;
using time;
using userInterface;

namespace screens;

/// <summary>The screen that is visible while another place loads: the goose Eni walks along a progress bar.</summary>
public sealed class LoadingScreen : Canvas
{
    // Backgrounds in the order of `DayPhase`.
    private static readonly string[] s_backgroundNames = ["dawn", "noon", "dusk", "night"];

    private const float FadeInSeconds = 0.3f, FadeOutSeconds = 0.2f;

    private readonly Image _background;
    private readonly BootProgressView _progressView;

    public LoadingScreen(UITheme theme)
    {
        DayPhase dayPhase = GLOBAL.CurrentTime.DayTime();
        _progressView = new BootProgressView(theme)
        {
            Anchor = Anchor.Top,
            Y = 780,
            TextColor = theme.Color(dayPhase == DayPhase.Evening ? "paper" : "ink"),
        };
        Order = CanvasOrders.Loading;
        TakesFocus = false;
        _background = theme.CreateScreenBackground($"ui/{s_backgroundNames[(int)dayPhase]}");
        Children = [_background, new ScreenPage { Children = [_progressView] }];
        SetOpacity(0); // the screen is black before
    }

    protected override void OnStart()
    {
        // There is no progress to report while a place loads, so the goose walks to the end of the bar at once.
        _progressView.Report(LoadingTips.Random(), progress: 1);
        _background.Source!.Picture.LoadSprite(_ => Stage.Tweens.Run(0, 1, FadeInSeconds, SetOpacity));
    }

    protected override void OnUpdate() => _progressView.Animate(Stage.Now, Stage.DeltaSeconds);

    /// <summary>
    /// Fades the loading screen out over the new place. The elements move to a canvas of their own, which outlives this one.
    /// </summary>
    protected override void OnDestroy()
    {
        Element[] elements = [.. Children];
        Root.Clear();
        var fadingCanvas = new Canvas { Order = CanvasOrders.Loading, TakesFocus = false, Children = elements };
        Stage.Persistent.Add("Loading").Add(fadingCanvas);
        fadingCanvas.Root.Opacity = Root.Tint.A;
        // Slowly at first, while the place is still dark.
        Stage.Tweens.Run(Root.Tint.A, 0, FadeOutSeconds, opacity => fadingCanvas.Root.Opacity = opacity)
            .With(Ease.In)
            .Then(fadingCanvas.Object.Destroy);
    }

    /// <summary>
    /// Sets the opacity by the tint: the screen is then drawn even while it is invisible, so its pictures load before those of
    /// the place.
    /// </summary>
    private void SetOpacity(float opacity) => Root.Tint = Color.White.Fade(opacity);
}
