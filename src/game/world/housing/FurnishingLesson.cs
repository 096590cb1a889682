using core;
using cutscene;
using localization;
using rules;
using userInterface;

namespace environment;

/// <summary>
/// A banner that tells her what to do next with the first thing that she holds in her own house, and with the second that it
/// can also be put away. Until she has put something down it is there again each time.
/// </summary>
internal sealed class FurnishingLesson : Element
{
    private const int Lessons = 2;

    private readonly Kit _kit;
    private LocalizeString? _words;

    public FurnishingLesson(Kit kit)
    {
        _kit = kit;
        Anchor = Anchor.Top;
        Y = 140;
        IsTouchable = false;
    }

    /// <summary>How many of them she has had.</summary>
    private static Fact HasFurnished => GLOBAL.AppBlackboard["Menata Rumah"]!;

    /// <summary>Lessons belong to her story: without it she knows all that.</summary>
    private static bool IsDue => SystemLocator.CutsceneSystem.TellsStory && HasFurnished.Encounter < Lessons;

    /// <summary>She has put something down or away, and knows what she has been told meanwhile.</summary>
    public void End()
    {
        if (!HasFurnished.IsSet || _words is not null) HasFurnished.Encounter++;
    }

    /// <summary>Comes every frame, and answers what she is to do.</summary>
    public ControlTutorialStep Follow(HeldThing? held, bool hasTurned)
    {
        // What comes out of her store cannot be put away before it stands.
        bool isDue = held is not null && IsDue && (!HasFurnished.IsSet || held.Thing.World is not null);
        ControlTutorialStep step = !isDue || HasFurnished.IsSet ? ControlTutorialStep.Finished
            : hasTurned || !held!.Thing.Data.CanRotate ? ControlTutorialStep.Confirm
            : ControlTutorialStep.Rotate;
        Say(!isDue ? null : step switch
        {
            ControlTutorialStep.Rotate => HomeTexts.TurnIt,
            ControlTutorialStep.Confirm => HomeTexts.TickIt,
            _ => HomeTexts.PutItAway,
        });
        return step;
    }

    private void Say(LocalizeString? words)
    {
        if (words == _words) return;

        _words = words;
        Children = words is { } said ? [new Banner(_kit, _kit.Icon("furnish").Picture, said) { Name = "lesson" }] : [];
    }
}
