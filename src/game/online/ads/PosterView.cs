/*
 * Covers the window with a picture until its owner calls Hide, as pressing the close button only
 * raises Closed. Show starts a countdown in the poster's corner, and the button appears when that
 * ends.
 */
using userInterface;

namespace ads;

/// <summary>Shows a poster that covers the whole window. It can be closed after a countdown of some seconds.</summary>
internal sealed class PosterView : Canvas
{
    private const float CountdownSeconds = 5;
    private const float Inset = 28;

    private readonly Image _poster = new() { Name = "poster", Anchor = Anchor.Center, Width = 1920, Height = 1080 };
    private readonly CountdownDisc _countdown;
    private readonly CloseButton _close;

    public PosterView(UITheme theme)
    {
        _countdown = new CountdownDisc(theme) { Anchor = Anchor.TopRight, X = -Inset, Y = Inset };
        // Closed is read only when the button is pressed, since an init property is still null
        // while the constructor runs.
        _close = new CloseButton(theme, () => Closed?.Invoke()) { Name = "closePoster", X = -Inset, Y = Inset };
        _poster.Children = [_countdown, _close];
        Order = CanvasOrders.Advertisement;
        Children = [new Fill(theme.Color("workplace")), _poster];
    }

    public Action? Closed { get; init; }

    public void Show(Picture poster)
    {
        _poster.Source = poster;
        Object.IsActive = true;
        // The view is reused, so the button left from the last poster has to vanish before the new
        // countdown.
        _close.IsVisible = false;
        _countdown.Run(CountdownSeconds, then: () => _close.IsVisible = true);
    }

    public void Hide()
    {
        _countdown.Stop();
        Object.IsActive = false;
    }
}
