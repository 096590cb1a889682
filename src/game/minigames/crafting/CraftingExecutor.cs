using System.Collections;
using player;

namespace minigame;

/// <summary>The crafting game: she remembers which tools it takes, one after the other.</summary>
public sealed class CraftingExecutor(CraftingData data) : MakingExecutor(data, SkillType.Crafting)
{
    protected override void Prepare() { }

    protected override IEnumerator ShowEnd(bool isDone)
    {
        yield break;
    }
}
