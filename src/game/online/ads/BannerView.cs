using userInterface;

namespace ads;

/// <summary>
/// Banner at the upper edge of the screen. Clicks go through it. It starts transparent, for the caller to fade in.
/// </summary>
internal sealed class BannerView : Canvas
{
    private const float BannerWidth = 616;
    private const float HeightRatio = 144f / 960; // as in the pictures

    private readonly Image _image = new()
    {
        Name = "banner",
        Width = BannerWidth,
        Height = BannerWidth * HeightRatio,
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
