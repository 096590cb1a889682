using core;
using cutscene;
using localization;
using rules;
using userInterface;

namespace environment;

/// <summary>
/// A banner that tells her what to do next with the first thing that she holds in her own house. Until she has put something
/// down it is there again each time.
/// </summary>
internal sealed class FurnishingLesson : Element
{
    private readonly Kit _kit;
    private ControlTutorialStep _step = ControlTutorialStep.Finished;

    public FurnishingLesson(Kit kit)
    {
        _kit = kit;
        Anchor = Anchor.Top;
        Y = 140;
        IsTouchable = false;
    }

    private static Fact? HasFurnished => GLOBAL.AppBlackboard["Menata Rumah"];

    /// <summary>Lessons belong to her story: without it she knows all that.</summary>
    private static bool IsDue => SystemLocator.CutsceneSystem.TellsStory && HasFurnished is { IsZero: true };

    /// <summary>She has put something down, and knows how it is done.</summary>
    public static void End() => HasFurnished?.Encounter = 1;

    /// <summary>Comes every frame, and answers what she is to do.</summary>
    public ControlTutorialStep Follow(HeldThing? held, bool hasTurned)
    {
        ControlTutorialStep step = held is null || !IsDue ? ControlTutorialStep.Finished
            : hasTurned || !held.Thing.Data.CanRotate ? ControlTutorialStep.Confirm
            : ControlTutorialStep.Rotate;
        if (step != _step) Say(step);
        return step;
    }

    private void Say(ControlTutorialStep step)
    {
        _step = step;
        LocalizeString words = step == ControlTutorialStep.Rotate ? HomeTexts.TurnIt : HomeTexts.TickIt;
        Children = step == ControlTutorialStep.Finished ? [] : [new Banner(_kit, _kit.Icon("furnish").Picture, words)];
    }
}
