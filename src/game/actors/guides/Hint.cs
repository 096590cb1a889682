using core;
using userInterface;

namespace actor;

/// <summary>
/// A banner over the village that tells her what she can do there. It hangs beside the hour: who wonders looks there for both. Words
/// that float over her head keep beside it.
/// </summary>
internal sealed class Hint : Banner
{
    private const float TextWidth = 400;

    private readonly Action? _clicked;

    public Hint(Kit kit, string text) : base(kit, kit.Icon("quest").Picture, text, TextWidth)
    {
        (Opacity, IsTouchable) = (0, false); // it comes up
        SystemLocator.UISystem.Hint = this;
    }

    /// <summary>She has tapped it. Without this, taps go through it.</summary>
    public Action Clicked { init => (_clicked, IsTouchable) = (value, true); }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Click) _clicked?.Invoke();
        return touch.Kind is TouchKind.Press or TouchKind.Click;
    }
}
