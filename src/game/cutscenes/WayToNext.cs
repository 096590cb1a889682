using actor;
using core;
using tovarine.util;
using userInterface;

namespace cutscene;

/// <summary>
/// When a scene only waits for her to come to its place, and its author wants her to find it, an arrow leads her there, and a
/// banner says how she gets in.
/// </summary>
internal sealed class WayToNext : Canvas
{
    // Below the sign of the place.
    private const float Top = 128;

    private readonly Kit _kit;
    private readonly IReadOnlyList<CutsceneGraph> _scenes;
    private readonly Predicate<CutsceneGraph> _isComplete;
    private readonly Element _banner = new() { Anchor = Anchor.Top, Y = Top, IsTouchable = false };
    private CutsceneGraph? _next;
    private Loan<DirectionGuideInstance> _guide;

    /// <param name="kit">Draws the banner.</param>
    /// <param name="scenes">Those that can call her.</param>
    /// <param name="isComplete">Whether she has seen one.</param>
    public WayToNext(Kit kit, IReadOnlyList<CutsceneGraph> scenes, Predicate<CutsceneGraph> isComplete)
    {
        (_kit, _scenes, _isComplete) = (kit, scenes, isComplete);
        Order = CanvasOrders.Guide;
        TakesFocus = false;
        Children = [_banner];
    }

    /// <summary>She has come somewhere, or has seen something.</summary>
    public void LookAgain()
    {
        CutsceneGraph? next = _scenes.FirstOrDefault(scene => !_isComplete(scene) && scene.Script!.Rules.TrueForAll(static rule => rule.Evaluate()));
        if (next == _next) return;

        Forget();
        if (next?.Script is not { Call: { } words } script) return;

        _next = next;
        _guide = DirectionGuidePool.Set(script.Places[0], releaseOnArrival: true);
        _banner.Children = [new Banner(_kit, _kit.Icon("quest").Picture, words)];
    }

    public void Forget()
    {
        _next = null;
        _guide.Release();
        _banner.Clear();
    }

    protected override void OnUpdate() =>
        _banner.IsVisible = _next is not null && !Stage.Canvases.TakeFocus && !UISystem.HasOpenPanel && !GLOBAL.App.IsInFlow;
}
