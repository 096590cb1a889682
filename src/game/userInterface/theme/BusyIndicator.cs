using System.Numerics;

namespace userInterface;

/// <summary>
/// Busy indicator that covers the whole screen. It blocks the pointer at once, but becomes visible only after a short delay.
/// </summary>
public class BusySign : Element
{
    private const double PatienceSeconds = 0.3;
    private const double TurnSeconds = 1.2;

    private readonly Fill _shade;
    private readonly Image _flower;
    private double _start;

    public BusySign(UITheme theme)
    {
        _shade = new Fill(theme.Color("busy")) { Blend = Blend.Multiply };
        _flower = new Image(theme.Picture("busy")) { Anchor = Anchor.Middle };
        Width = Height = Length.Fill;
        IsVisible = false;
        Children = [_shade, _flower];
    }

    public bool IsBusy
    {
        get => IsVisible;
        set
        {
            if (value && !IsVisible) _start = Canvas?.Stage.Now ?? 0;
            IsVisible = value;
        }
    }

    // Blocks the pointer also before the indicator is visible.
    protected override bool HitTest(Vector2 point) => true;

    protected override void Paint(in DrawContext context)
    {
        double seconds = context.Now - _start;
        _shade.Opacity = _flower.Opacity = seconds < PatienceSeconds ? 0 : 1;
        _flower.Angle = (float)(seconds / TurnSeconds * 360 % 360);
    }
}
