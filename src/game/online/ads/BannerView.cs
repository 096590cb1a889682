using userInterface;

namespace ads;

/// <summary>A strip at the upper edge of the screen. Taps go through it, and whoever has asked for it lets it come up.</summary>
internal sealed class BannerView : Canvas
{
    private readonly Image _strip = new()
    {
        Name = "banner",
        Width = 616,
        Height = 92.4f,
        IsTouchable = false,
    };

    public BannerView()
    {
        Order = CanvasOrders.Banner;
        TakesFocus = false;
        Children = [_strip];
    }

    public void Show(Picture strip)
    {
        _strip.Piece = strip;
        _strip.Opacity = 0;
        Object.IsActive = true;
    }

    public void Hide() => Object.IsActive = false;
}
