using core;
using userInterface;

namespace actor;

/// <summary>
/// A HUD banner beside the clock that tells the player what to do in the village. It becomes <see cref="UISystem.Hint"/>, so that
/// floating texts avoid it.
/// </summary>
internal sealed class Hint : Banner
{
    private const float TextWidth = 400;

    private readonly Action? _clicked;

    public Hint(UITheme theme, string text) : base(theme, theme.Icon("quest").Picture, text, TextWidth)
    {
        Opacity = 0; // fades in
        IsTouchable = false;
        SystemLocator.UISystem.Hint = this;
    }

    /// <summary>Called when the banner is tapped. Without it, taps pass through the banner.</summary>
    public Action Clicked
    {
        init
        {
            _clicked = value;
            IsTouchable = true;
        }
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Click) _clicked?.Invoke();
        return touch.Kind is TouchKind.Press or TouchKind.Click;
    }
}
