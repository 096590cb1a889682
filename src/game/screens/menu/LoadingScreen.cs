using asset;
using core;
using time;
using userInterface;

namespace screens;

/// <summary>The screen that is visible while another place loads: the goose Eni walks along a progress bar.</summary>
public sealed class LoadingScreen : Canvas
{
    // Backgrounds by part of the day.
    private static readonly string[] Skies = ["dawn", "noon", "dusk", "night"];

    private const float AppearSeconds = 0.3f, LeaveSeconds = 0.2f;

    private readonly Image _sky;
    private readonly BootProgressView _way;

    public LoadingScreen(UITheme theme)
    {
        DayPhase now = GLOBAL.CurrentTime.DayTime();
        _way =
            new BootProgressView(theme) { Anchor = Anchor.Top, Y = 780, TipColor = theme.Color(now == DayPhase.Evening ? "paper" : "ink") };
        Order = CanvasOrders.Loading;
        TakesFocus = false;
        _sky = theme.Sky($"ui/{Skies[(int)now]}");
        Children = [_sky, new ScreenPage { Children = [_way] }];
        Show(0); // the screen is black before
    }

    protected override void OnStart()
    {
        _way.Hear(LoadingTips.Random(), 1);
        _sky.Source!.Picture.LoadSprite(_ => Stage.Tweens.Run(0, 1, AppearSeconds, Show));
    }

    protected override void OnUpdate() => _way.Walk(Stage.Now, Stage.DeltaSeconds);

    /// <summary>
    /// Fades the loading screen out over the new place. The elements move to a canvas of their own, which outlives this one.
    /// </summary>
    protected override void OnDestroy()
    {
        Element[] seen = [.. Children];
        Root.Clear();
        var rest = new Canvas { Order = CanvasOrders.Loading, TakesFocus = false, Children = seen };
        Stage.Persistent.Add("Loading").Add(rest);
        // Slowly at first, while the place is still dark.
        Stage.Tweens.Run(Root.Tint.A, 0, LeaveSeconds, opacity => rest.Root.Opacity = opacity).With(Ease.In).Then(rest.Object.Destroy);
        rest.Root.Opacity = Root.Tint.A;
    }

    /// <summary>
    /// Sets the opacity by the tint: the screen is then drawn even while it is invisible, so its pictures load before those of
    /// the place.
    /// </summary>
    private void Show(float opacity) => Root.Tint = Color.White.Fade(opacity);
}
