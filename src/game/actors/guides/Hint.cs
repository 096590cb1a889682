using core;
using userInterface;

namespace actor;

/// <summary>
/// A banner over the village that tells her what she can do there. It hangs below the hour: who wonders looks there for both. Words
/// that float over her head keep beside it.
/// </summary>
internal sealed class Hint : Banner
{
    private const float EdgeX = 28, TextWidth = 400;

    public Hint(Kit kit, string text) : base(kit, kit.Icon("quest").Picture, text, TextWidth)
    {
        (X, IsTouchable) = (EdgeX, false);
        SystemLocator.UISystem.Hint = this;
    }
}
