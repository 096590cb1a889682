using item;
using player;

namespace minigame;

/// <summary>
/// The cooking game: ingredients slide past above the pan, and the player drops each of them at the right moment.
/// <see cref="CookingGameplay"/> is its screen, <see cref="Main"/> is a pan with its rules.
/// </summary>
public sealed class CookingExecutor(CookingData data) : MakingExecutor(data, SkillType.Cooking)
{
    private CookingGameplay _gameplay = null!;

    /// <summary>The pans in use, from left to right.</summary>
    public IReadOnlyList<Main> Pans => _gameplay.Pans;

    /// <summary>With two pans, the back button is below the board, which covers the corner.</summary>
    protected override (Anchor Anchor, float Y) BackButtonPosition => Pans.Count > 1 ? (Anchor.Left, -304) : base.BackButtonPosition;

    private CookingData.TutorialEntry TutorialEntry => Recipe.tierRecipe >= 3 ? data.tutorial2Pan : data.tutorial1Pan;
    private int TutorialStage => IsTutorial ? 1 : 2;

    /// <summary>
    /// Text of the tutorial to show before this dish, or null. It appears in the guided tutorial, and again before the first dish
    /// in normal play, separately for one pan and for two.
    /// </summary>
    private string? PendingTutorialText =>
        TutorialEntry.active.Get() is { } fact && fact.Encounter < TutorialStage ? TutorialEntry.words : null;

    protected override void Prepare()
    {
        string? tutorialText = PendingTutorialText;
        bool isLenient = tutorialText is not null && !IsTutorial;
        _gameplay = new CookingGameplay(Stage, data, Recipe, tutorialText, isLenient, BeginToCook, OnPanEnded);
        Children = [_gameplay];
    }

    protected override void OnFixedUpdate() => _gameplay.Advance(Stage.FixedSeconds);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _gameplay.UpdateFrame(Stage.DeltaSeconds, Stage.Now);
    }

    protected override MakingResult CreateResult(bool isSuccess, ItemData resultItem, string remark) =>
        new CookingResult(Stage, data, resultItem.icon, isSuccess, remark);

    private void BeginToCook()
    {
        if (PendingTutorialText is not null) TutorialEntry.active.Get()!.Encounter = TutorialStage;
        Begin();
    }

    /// <summary>
    /// Handles a completed pan or a miss. Each completed pan improves the cooking skill; the last one finishes the dish.
    /// </summary>
    private void OnPanEnded(bool isSuccess)
    {
        if (isSuccess && _gameplay.IsPlaying) AddExperience();
        else SetFinish(isSuccess);
    }
}
