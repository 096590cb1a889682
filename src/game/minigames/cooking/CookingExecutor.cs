using System.Collections;
using player;

namespace minigame;

/// <summary>The cooking game: what she has brought comes along a board, and she drops it into the pan at the right moment.</summary>
public sealed class CookingExecutor(CookingData data) : MakingExecutor(data, SkillType.Cooking)
{
    protected override void Prepare() { }

    protected override IEnumerator ShowEnd(bool isDone)
    {
        yield break;
    }
}
