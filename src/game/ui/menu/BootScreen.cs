using core;
using gameEvent;

namespace userInterface;

/// <summary>What she sees until the main menu is there. It listens to <see cref="BootProgressEvent"/>, so the event bus comes first.</summary>
public sealed class BootScreen : Canvas
{
    private readonly Label _news;
    private readonly Gauge _bar;

    public BootScreen(Kit kit)
    {
        _news = new Label(LoadingTips.Random(), kit.Text("text")) { Anchor = Anchor.Top, Y = 800, TextAlign = TextAlign.Middle, MaxWidth = 1200 };
        _bar = new Gauge(kit, "experience") { Anchor = Anchor.Top, Y = 720, Width = 720 };
        Children =
        [
            new Fill(kit.Color("paper")),
            new Image(kit.Piece("title")) { Anchor = Anchor.Top, Y = 82, Width = 1197, Height = 357 },
            _bar,
            _news,
            new Label($"v{kit.Stage.Machine.Version}", kit.Text("small") with { Color = kit.Color("second") }) { Anchor = Anchor.BottomRight, X = -40, Y = -32 },
        ];
    }

    /// <summary>The game cannot start. Says why, in one sentence, and stays.</summary>
    public void Stop(string reason)
    {
        EVENT.Remove<BootProgressEvent>(Tell);
        _bar.IsVisible = false;
        _news.Text = reason;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EVENT.Register<BootProgressEvent>(Tell);
    }

    protected override void OnDisable()
    {
        EVENT.Remove<BootProgressEvent>(Tell);
        base.OnDisable();
    }

    private void Tell(BootProgressEvent news)
    {
        _news.Text = news.text;
        _bar.Value = news.progress;
    }
}
