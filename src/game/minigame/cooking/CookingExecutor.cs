using item;
using player;

namespace minigame;

/// <summary>
/// The cooking game: ingredients slide past above the pan, and the player drops each of them at the right moment.
/// <see cref="CookingGameplay"/> is its screen, <see cref="Main"/> has the rules.
/// </summary>
public sealed class CookingExecutor(CookingData data) : MakingExecutor(data, SkillType.Cooking)
{
    private CookingGameplay _gameplay = null!;

    /// <summary>The pans in use, from left to right.</summary>
    public IReadOnlyList<Main> Mains => _gameplay.Mains;

    /// <summary>With two pans, the back button is below the board, which covers the corner.</summary>
    protected override (Anchor Anchor, float Y) BackPlace => Mains.Count > 1 ? (Anchor.Left, -304) : base.BackPlace;

    private CookingData.Lesson Lesson => Recipe.tierRecipe >= 3 ? data.tutorial2Pan : data.tutorial1Pan;
    private int TimesToTell => IsTutorial ? 1 : 2;

    /// <summary>
    /// Text of the tutorial to show before this dish, or null. It appears in the guided tutorial, and again before the first dish
    /// in normal play, separately for one pan and for two.
    /// </summary>
    private string? NextLesson => Lesson.active.Get() is { } told && told.Encounter < TimesToTell ? Lesson.words : null;

    protected override void Prepare()
    {
        string? lesson = NextLesson;
        bool isLenient = lesson is not null && !IsTutorial;
        _gameplay = new CookingGameplay(Stage, data, Recipe, lesson, isLenient, BeginToCook, Report);
        Children = [_gameplay];
    }

    protected override void OnFixedUpdate() => _gameplay.Advance(Stage.FixedSeconds);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _gameplay.Show(Stage.DeltaSeconds, Stage.Now);
    }

    protected override MakingResult CreateResult(bool isDone, ItemData thing, string remark) =>
        new Dish(Stage, data, thing.icon, isDone, remark);

    private void BeginToCook()
    {
        if (NextLesson is not null) Lesson.active.Get()!.Encounter = TimesToTell;
        Begin();
    }

    /// <summary>
    /// Handles a completed pan or a miss. Each completed pan improves the cooking skill; the last one finishes the dish.
    /// </summary>
    private void Report(bool isDone)
    {
        if (isDone && _gameplay.IsPlaying) Learn();
        else SetFinish(isDone);
    }
}
