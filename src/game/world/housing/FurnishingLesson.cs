using core;
using cutscene;
using localization;
using rules;
using userInterface;

namespace environment;

/// <summary>
/// While she moves a thing in her own house for the first time, a banner tells her what comes next. Until she has put
/// something down it is there again whenever she comes.
/// </summary>
internal sealed class FurnishingLesson : Element
{
    // Of all banners that she has followed, this one has the 20th bit.
    private const int Furniture = 1 << 19;

    private readonly Kit _kit;
    private LocalizeString? _words;

    public FurnishingLesson(Kit kit)
    {
        _kit = kit;
        Anchor = Anchor.Top;
        Y = 140;
        IsTouchable = false;
    }

    /// <summary>Lessons belong to the story: without it she knows them all.</summary>
    public static bool IsDue => SystemLocator.CutsceneSystem.TellsStory && Followed is { Encounter: var seen } && (seen & Furniture) == 0;

    private static Fact? Followed => GLOBAL.AppBlackboard["Spanduk"];

    /// <summary>She has put something down, and knows how it is done.</summary>
    public static void End() => Followed?.Encounter |= Furniture;

    /// <summary>Comes every frame.</summary>
    /// <param name="held">What is in her hands, if anything.</param>
    /// <param name="hasTurned">Whether she has turned it.</param>
    /// <returns>The one thing that she can do with it now.</returns>
    public ControlTutorialStep Follow(HeldThing? held, bool hasTurned)
    {
        ControlTutorialStep step = !IsDue || held is null ? ControlTutorialStep.Finished
            : hasTurned || !held.Thing.Data.CanRotate ? ControlTutorialStep.Confirm
            : ControlTutorialStep.Rotate;
        Say(!IsDue ? null : held is null ? HomeTexts.HoldIt : step == ControlTutorialStep.Rotate ? HomeTexts.TurnIt : HomeTexts.TickIt);
        return step;
    }

    private void Say(LocalizeString? words)
    {
        if (_words == words) return;

        _words = words;
        Children = words is { } text ? [new Banner(_kit, _kit.Icon("furnish").Picture, text)] : [];
    }
}
