using core;
using time;
using userInterface;

namespace screens;

/// <summary>What she sees while she is on her way to another place: Eni waddles along with her.</summary>
public sealed class LoadingScreen : Canvas
{
    // One for each part of the day, as she would see it on her way.
    private static readonly string[] Skies = ["dawn", "noon", "dusk", "night"];

    private readonly WayHome _way;

    public LoadingScreen(Kit kit)
    {
        DayPhase now = GLOBAL.CurrentTime.DayTime();
        _way = new WayHome(kit) { Anchor = Anchor.Middle, Y = 60, TipColor = kit.Color(now == DayPhase.Evening ? "paper" : "ink") };
        Order = CanvasOrders.Loading;
        TakesFocus = false;
        Children =
        [
            new Fill(kit.Color("paper")),
            kit.Sky($"ui/{Skies[(int)now]}"),
            _way,
        ];
    }

    protected override void OnStart() => _way.Hear(LoadingTips.Random(), 1);
    protected override void OnUpdate() => _way.Walk(Stage.Now, Stage.DeltaSeconds);
}
