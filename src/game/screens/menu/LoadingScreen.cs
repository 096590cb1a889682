using asset;
using core;
using time;
using userInterface;

namespace screens;

/// <summary>What she sees while she is on her way to another place: Eni waddles along with her.</summary>
public sealed class LoadingScreen : Canvas
{
    // One for each part of the day, as she would see it on her way.
    private static readonly string[] Skies = ["dawn", "noon", "dusk", "night"];

    private const float AppearSeconds = 0.3f, LeaveSeconds = 0.2f;

    private readonly Image _sky;
    private readonly WayHome _way;

    public LoadingScreen(Kit kit)
    {
        DayPhase now = GLOBAL.CurrentTime.DayTime();
        _way = new WayHome(kit) { Anchor = Anchor.Top, Y = 780, TipColor = kit.Color(now == DayPhase.Evening ? "paper" : "ink") };
        Order = CanvasOrders.Loading;
        TakesFocus = false;
        _sky = kit.Sky($"ui/{Skies[(int)now]}");
        Children = [_sky, new ScreenPage { Children = [_way] }];
        Show(0); // it is dark before: a bright sky would be a flash
    }

    protected override void OnStart()
    {
        _way.Hear(LoadingTips.Random(), 1);
        _sky.Piece!.Picture.LoadSprite(_ => Stage.Tweens.Run(0, 1, AppearSeconds, Show));
    }

    protected override void OnUpdate() => _way.Walk(Stage.Now, Stage.DeltaSeconds);

    /// <summary>Nobody waits for it, but it goes as softly as it has come: the place dawns behind it.</summary>
    protected override void OnDestroy()
    {
        Element[] seen = [.. Children];
        Root.Clear();
        var rest = new Canvas { Order = CanvasOrders.Loading, TakesFocus = false, Children = seen };
        Stage.Persistent.Add("Loading").Add(rest);
        // Slowly at first: the place is still dark then.
        Stage.Tweens.Run(Root.Tint.A, 0, LeaveSeconds, opacity => rest.Root.Opacity = opacity).With(Ease.In).Then(rest.Object.Destroy);
        rest.Root.Opacity = Root.Tint.A;
    }

    /// <summary>Painted unseen, too, it has all its pictures before those of the place are asked for.</summary>
    private void Show(float opacity) => Root.Tint = Color.White.Fade(opacity);
}
