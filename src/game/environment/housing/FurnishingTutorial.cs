using core;
using cutscene;
using localization;
using rules;
using userInterface;

namespace environment;

/// <summary>
/// Tutorial banner of the room editor. It explains how to place the first item and, with the second one, that items can also be
/// stored. Until the first item has been placed, the tutorial is repeated.
/// </summary>
internal sealed class FurnishingTutorial : Element
{
    private const int Lessons = 2;

    private readonly UITheme _theme;
    private LocalizeString? _words;

    public FurnishingTutorial(UITheme theme)
    {
        _theme = theme;
        Anchor = Anchor.Top;
        Y = 140;
        IsTouchable = false;
    }

    /// <summary>Counts the completed steps of the tutorial.</summary>
    private static Fact HasFurnished => GLOBAL.AppBlackboard["Menata Rumah"]!;

    /// <summary>False in a game without its story, as developers and tests use it.</summary>
    private static bool IsDue => SystemLocator.CutsceneSystem.IsStoryEnabled && HasFurnished.Encounter < Lessons;

    /// <summary>Call when an item has been placed or stored: completes the current step.</summary>
    public void End()
    {
        if (!HasFurnished.IsSet || _words is not null) HasFurnished.Encounter++;
    }

    /// <summary>Updates the banner, and returns which button the player should use. Called every frame.</summary>
    public ControlTutorialStep Follow(HeldFurniture? held, bool hasTurned)
    {
        // An item from the storage can't be stored again before it has been placed.
        bool isDue = held is not null && IsDue && (!HasFurnished.IsSet || held.Thing.World is not null);
        ControlTutorialStep step = !isDue || HasFurnished.IsSet ? ControlTutorialStep.Finished
            : hasTurned || !held!.Thing.Data.CanRotate ? ControlTutorialStep.Confirm
            : ControlTutorialStep.Rotate;
        Say(!isDue ? null : step switch
        {
            ControlTutorialStep.Rotate => HomeTexts.TurnIt,
            ControlTutorialStep.Confirm => held!.Refusal ?? HomeTexts.TickIt,
            _ => HomeTexts.PutItAway,
        });
        return step;
    }

    private void Say(LocalizeString? words)
    {
        if (words == _words) return;

        _words = words;
        Children = words is { } said ? [new Banner(_theme, _theme.Icon("furnish").Picture, said) { Name = "lesson" }] : [];
    }
}
