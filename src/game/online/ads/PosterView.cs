using userInterface;

namespace ads;

/// <summary>A poster over the whole screen. A clock counts the seconds that it deserves; then she can close it.</summary>
internal sealed class PosterView : Canvas
{
    private const float Seconds = 5;
    private const float Inset = 28;

    private readonly Image _poster = new() { Name = "poster", Anchor = Anchor.Middle, Width = 1920, Height = 1080 };
    private readonly CountdownDisc _countdown;
    private readonly CloseButton _close;

    public PosterView(Kit kit)
    {
        _countdown = new CountdownDisc(kit) { Anchor = Anchor.TopRight, X = -Inset, Y = Inset };
        _close = new CloseButton(kit, () => Closed?.Invoke()) { Name = "closePoster", X = -Inset, Y = Inset };
        _poster.Children = [_countdown, _close];
        Order = CanvasOrders.Poster;
        Children = [kit.Shade(), _poster];
    }

    public Action? Closed { get; init; }

    public void Show(Picture poster)
    {
        _poster.Piece = poster;
        Object.IsActive = true;
        _close.IsVisible = false;
        _countdown.IsVisible = true;
        _countdown.Show(0, Seconds);
        Stage.Tweens.Run(0, Seconds, Seconds, elapsed => _countdown.Show(elapsed, Seconds)).Named(this).Then(LetGo);
    }

    public void Hide()
    {
        Stage.Tweens.Stop(this);
        Object.IsActive = false;
    }

    private void LetGo()
    {
        _countdown.IsVisible = false;
        _close.IsVisible = true;
    }
}
