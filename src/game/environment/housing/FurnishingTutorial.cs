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
    private const int StepCount = 2;

    private readonly UITheme _theme;
    private LocalizeString? _text;

    public FurnishingTutorial(UITheme theme)
    {
        _theme = theme;
        Anchor = Anchor.Top;
        Y = 140;
        IsTouchable = false;
    }

    /// <summary>Counts the completed steps of the tutorial.</summary>
    private static Fact ProgressFact => GLOBAL.AppBlackboard["Menata Rumah"]!;

    private static bool HasPlacedFirstItem => ProgressFact.IsSet;

    /// <summary>Whether the tutorial isn't finished. Always false in a game without its story, as developers and tests play it.</summary>
    private static bool HasStepsLeft => SystemLocator.CutsceneSystem.IsStoryEnabled && ProgressFact.Encounter < StepCount;

    /// <summary>Call when an item has been placed or stored: completes the current step.</summary>
    public void CompleteStep()
    {
        // The step about storing counts only if the player has seen its text.
        if (!HasPlacedFirstItem || _text is not null) ProgressFact.Encounter++;
    }

    /// <summary>Updates the banner, and returns the button that the player should use. Called every frame.</summary>
    public ControlTutorialStep Update(HeldFurniture? held, bool hasRotated)
    {
        if (held is null || !HasStepsLeft || !IsUsefulFor(held))
        {
            ShowText(null);
            return ControlTutorialStep.Finished;
        }
        if (HasPlacedFirstItem)
        {
            ShowText(HomeTexts.TutorialStore);
            return ControlTutorialStep.Finished; // the player may also place the item again
        }
        bool mustRotate = held.Item.Data.CanRotate && !hasRotated;
        ShowText(mustRotate ? HomeTexts.TutorialRotate : held.Refusal ?? HomeTexts.TutorialConfirm);
        return mustRotate ? ControlTutorialStep.Rotate : ControlTutorialStep.Confirm;
    }

    /// <summary>False for the step about storing if the item comes from the storage. It must be placed first.</summary>
    private static bool IsUsefulFor(HeldFurniture held) => !HasPlacedFirstItem || held.Item.World is not null;

    private void ShowText(LocalizeString? text)
    {
        if (text == _text) return;

        _text = text;
        Children = text is { } shownText ? [new Banner(_theme, _theme.Icon("furnish").Picture, shownText) { Name = "tutorial" }] : [];
    }
}
