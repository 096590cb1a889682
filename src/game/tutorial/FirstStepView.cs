using actor;
using core;
using tovarine.util;
using userInterface;

namespace tutorial;

/// <summary>Guides the player to the first step that applies, and shows its banner over the HUD.</summary>
internal sealed class FirstStepView(UITheme theme, IReadOnlyList<FirstStep> steps) : Canvas
{
    // Rules aren't evaluated in every frame.
    private const float CheckIntervalSeconds = 0.5f;

    private FirstStep? _step;
    private Loan<DirectionGuideInstance> _guide;
    private float _secondsSinceCheck;

    /// <summary>The first step that applies, or null.</summary>
    public FirstStep? FindNext()
    {
        for (int i = 0; i < steps.Count; i++)
        {
            if (steps[i].Applies) return steps[i];
        }
        return null;
    }

    protected override void OnUpdate()
    {
        _secondsSinceCheck += Stage.DeltaSeconds;
        if (_secondsSinceCheck > CheckIntervalSeconds) UpdateStep();
        Root.IsVisible = _step is not null && GLOBAL.App.IsIdle && !UISystem.HasOpenPanel && !UISystem.HasOpenPopUp;
    }

    private void UpdateStep()
    {
        if (GLOBAL.App.IsInFlow && !GLOBAL.InMainMenu) return; // tries again in each frame until it has ended

        _secondsSinceCheck = 0;
        FirstStep? next = GLOBAL.InMainMenu ? null : FindNext();
        if (next != _step)
        {
            ShowStep(next);
            return;
        }
        // When the player hides any guide, the guide of this step is released, too. It returns when no other one is left.
        bool isGuideMissing = next is not null && _guide.Item is null && DirectionGuidePool.Goal is null;
        if (isGuideMissing) _guide = DirectionGuidePool.ShowNow(CreateGuide(next!));
    }

    private void ShowStep(FirstStep? step)
    {
        _guide.Release();
        _step = step;
        Children = step is { banner.Indonesia.Length: > 0 }
            ? [new TaskBanner(theme, step.banner) { Name = "firstStep", Clicked = OnBannerClicked }]
            : [];
        if (step is not null) _guide = DirectionGuidePool.ShowNow(CreateGuide(step));
    }

    /// <summary>
    /// Handles a tap on the banner: reactivates the guide of this step, and sends the player character to its target.
    /// </summary>
    private void OnBannerClicked()
    {
        _guide = DirectionGuidePool.ShowNow(_guide.Item is null ? CreateGuide(_step!) : _guide);
        _guide.Item?.WalkToTarget();
    }

    private static Loan<DirectionGuideInstance> CreateGuide(FirstStep step) =>
        DirectionGuidePool.Set(step.place, step.place.layout?.FindSpot(step.spot)?.Foot);
}
