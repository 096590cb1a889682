using System.Numerics;

namespace userInterface;

/// <summary>
/// Busy indicator that covers the whole screen. It blocks the pointer at once, but becomes visible only after a short delay.
/// </summary>
public class BusyIndicator : Element
{
    private const double DelaySeconds = 0.3;
    private const double RotationSeconds = 1.2;

    private readonly Fill _overlay;
    private readonly Image _flower;
    private double _startTime;

    public BusyIndicator(UITheme theme)
    {
        _overlay = new Fill(theme.Color("busy")) { Blend = Blend.Multiply };
        _flower = new Image(theme.Picture("busy")) { Anchor = Anchor.Center };
        Width = Height = Length.Fill;
        IsVisible = false;
        Children = [_overlay, _flower];
    }

    public bool IsBusy
    {
        get => IsVisible;
        set
        {
            if (value && !IsVisible) _startTime = Canvas?.Stage.Now ?? 0;
            IsVisible = value;
        }
    }

    // Blocks the pointer also before the indicator is visible.
    protected override bool HitTest(Vector2 point) => true;

    protected override void Paint(in DrawContext context)
    {
        double seconds = context.Now - _startTime;
        _overlay.Opacity = _flower.Opacity = seconds < DelaySeconds ? 0 : 1;
        _flower.Angle = (float)(seconds / RotationSeconds * 360 % 360);
    }
}
