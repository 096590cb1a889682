using actor;
using core;
using tovarine.util;
using userInterface;

namespace tutorial;

/// <summary>The flower that leads her to the first of these steps that is next, and a banner over the HUD.</summary>
internal sealed class FirstStepView(Kit kit, IReadOnlyList<FirstStep> steps) : Canvas
{
    // Conditions need not be looked up in every frame.
    private const float SecondsBetweenLooks = 0.5f;

    private FirstStep? _step;
    private Loan<DirectionGuideInstance> _guide;
    private float _seconds;

    public FirstStep? FindNext()
    {
        for (int i = 0; i < steps.Count; i++)
        {
            if (steps[i].IsNext) return steps[i];
        }
        return null;
    }

    protected override void OnUpdate()
    {
        _seconds += Stage.DeltaSeconds;
        if (_seconds > SecondsBetweenLooks) Look();
        Root.IsVisible = _step is not null && GLOBAL.App.IsAtLeisure && !UISystem.HasOpenPanel && !UISystem.HasOpenPopUp;
    }

    private void Look()
    {
        if (GLOBAL.App.IsInFlow && !GLOBAL.InMainMenu) return; // she is on her way, and is led on as soon as she is there

        _seconds = 0;
        FirstStep? next = GLOBAL.InMainMenu ? null : FindNext();
        if (next != _step) Lead(next);
        else if (next is not null && _guide.Item is null && DirectionGuidePool.Goal is null)
        {
            _guide = DirectionGuidePool.Follow(GuideTo(next)); // she has sent another arrow away, and this one with it
        }
    }

    private void Lead(FirstStep? step)
    {
        _guide.Release();
        _step = step;
        Children = step is { banner.Indonesia.Length: > 0 } ? [new Hint(kit, step.banner) { Name = "firstStep", Clicked = Go }] : [];
        if (step is not null) _guide = DirectionGuidePool.Follow(GuideTo(step));
    }

    /// <summary>She has tapped the banner, also if she has followed another arrow meanwhile.</summary>
    private void Go()
    {
        _guide = DirectionGuidePool.Follow(_guide.Item is null ? GuideTo(_step!) : _guide);
        _guide.Item?.Go();
    }

    private static Loan<DirectionGuideInstance> GuideTo(FirstStep step) =>
        DirectionGuidePool.Set(step.place, step.place.layout?.FindMark(step.spot)?.Foot);
}
