using core;

namespace minigame;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalMaking
{
    private static SceneReference s_cooking = null!;
    private static SceneReference s_crafting = null!;

    extension(GLOBAL)
    {
        /// <summary>Where a <see cref="CookingExecutor"/> is played.</summary>
        public static SceneReference CookingScene { get => s_cooking; internal set => s_cooking = value; }

        /// <summary>Where a <see cref="CraftingExecutor"/> is played.</summary>
        public static SceneReference CraftingScene { get => s_crafting; internal set => s_crafting = value; }
    }
}
