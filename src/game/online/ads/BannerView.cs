using userInterface;

namespace ads;

/// <summary>A strip at the upper edge of the screen, between the hour and her phone. Taps go through it.</summary>
internal sealed class BannerView : Canvas
{
    private readonly Image _strip = new()
    {
        Name = "banner",
        Anchor = Anchor.Top,
        X = -98,
        Y = 66,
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
        _strip.Shift = default;
        Object.IsActive = true;
        _strip.PopUp();
    }

    public void Hide() => Object.IsActive = false;
}
