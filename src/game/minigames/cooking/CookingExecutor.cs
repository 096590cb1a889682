using item;
using player;

namespace minigame;

/// <summary>
/// The cooking game: what she has brought along slides past over the pan, and she drops it at the right moment. Read
/// <see cref="CookingGameplay"/> next.
/// </summary>
public sealed class CookingExecutor(CookingData data) : MakingExecutor(data, SkillType.Cooking)
{
    private CookingGameplay _gameplay = null!;

    /// <summary>The pans that she has to watch, from left to right.</summary>
    public IReadOnlyList<Main> Mains => _gameplay.Mains;

    /// <summary>With two pans a board lies in the corner, and there is room under it.</summary>
    protected override (Anchor Anchor, float Y) BackPlace => Mains.Count > 1 ? (Anchor.Left, -304) : base.BackPlace;

    private CookingData.Lesson Lesson => Recipe.tierRecipe >= 3 ? data.tutorial2Pan : data.tutorial1Pan;
    private int TimesToTell => IsTutorial ? 1 : 2;

    /// <summary>
    /// Before her first dish in one pan, and in two, she is told how it goes; and again before the first that nobody helps her
    /// with. Null when she knows it.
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

    protected override Ending MakeEnding(bool isDone, ItemData thing, string remark) => new Dish(Stage, data, thing.icon, isDone, remark);

    private void BeginToCook()
    {
        if (NextLesson is not null) Lesson.active.Get()!.Encounter = TimesToTell;
        Begin();
    }

    /// <summary>Each pan that she has finished teaches her something. The dish is done when all are.</summary>
    private void Report(bool isDone)
    {
        if (isDone && _gameplay.IsPlaying) Learn();
        else SetFinish(isDone);
    }
}
