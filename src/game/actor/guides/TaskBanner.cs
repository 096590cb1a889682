using core;
using userInterface;

namespace actor;

/// <summary>
/// Banner beside the HUD's clock that tells the player what to do in the village: the current task, or advice. A new one replaces
/// the last <see cref="UISystem.VillageBanner"/>, which the HUD positions and floating texts avoid.
/// </summary>
internal sealed class TaskBanner : Banner
{
    private const float TextWidth = 400;

    private readonly Action? _clicked;

    public TaskBanner(UITheme theme, string text) : base(theme, theme.Icon("quest").Picture, text, TextWidth)
    {
        Opacity = 0; // the HUD fades the banner in
        IsTouchable = false;
        SystemLocator.UISystem.VillageBanner = this;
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
