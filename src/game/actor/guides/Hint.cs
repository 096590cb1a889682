using core;
using userInterface;

namespace actor;

/// <summary>A HUD banner beside the clock that tells the player what to do in the village. Floating texts avoid it.</summary>
internal sealed class Hint : Banner
{
    private const float TextWidth = 400;

    private readonly Action? _clicked;

    public Hint(UITheme theme, string text) : base(theme, theme.Icon("quest").Picture, text, TextWidth)
    {
        (Opacity, IsTouchable) = (0, false); // fades in
        SystemLocator.UISystem.Hint = this;
    }

    /// <summary>Called when the banner is tapped. Without it, taps pass through the banner.</summary>
    public Action Clicked { init => (_clicked, IsTouchable) = (value, true); }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Click) _clicked?.Invoke();
        return touch.Kind is TouchKind.Press or TouchKind.Click;
    }
}
