using System.Collections;
using item;
using player;

namespace minigame;

/// <summary>
/// The cooking game: what she has brought along slides past over the pan, and she drops it at the right moment. Read
/// <see cref="CookingGameplay"/> next.
/// </summary>
public sealed class CookingExecutor(CookingData data) : MakingExecutor(data, SkillType.Cooking)
{
    private const float DishSeconds = 2;

    private CookingGameplay _gameplay = null!;

    /// <summary>The pans that she has to watch, from left to right.</summary>
    public IReadOnlyList<Main> Mains => _gameplay.Mains;

    protected override void Prepare()
    {
        _gameplay = new CookingGameplay(Stage, data, Recipe, Report);
        Children = [_gameplay];
    }

    protected override void OnFixedUpdate() => _gameplay.Advance(Stage.FixedSeconds);
    protected override void OnUpdate() => _gameplay.Show(Stage.DeltaSeconds, Stage.Now);

    protected override IEnumerator ShowEnd(bool isDone, ItemData thing, string remark)
    {
        var dish = new Dish(Stage, data, thing.icon, isDone, remark);
        Children = [dish];
        dish.Uncover(Stage.Tweens);
        yield return Wait.Seconds(DishSeconds);
    }

    /// <summary>Each pan that she has finished teaches her something. The dish is done when all are.</summary>
    private void Report(bool isDone)
    {
        if (isDone && _gameplay.IsPlaying) Learn();
        else SetFinish(isDone);
    }
}
