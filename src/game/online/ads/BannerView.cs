using userInterface;

namespace ads;

/// <summary>
/// Banner at the upper edge of the screen. Clicks go through it. It starts transparent, for the caller to fade in.
/// </summary>
internal sealed class BannerView : Canvas
{
    private readonly Image _image = new()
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
        Children = [_image];
    }

    public void Show(Picture picture)
    {
        _image.Source = picture;
        _image.Opacity = 0;
        Object.IsActive = true;
    }

    public void Hide() => Object.IsActive = false;
}
