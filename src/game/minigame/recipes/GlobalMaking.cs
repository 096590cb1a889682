using core;

namespace minigame;

/// <summary>Access to the scenes of cooking and crafting through <see cref="GLOBAL"/>.</summary>
public static class GlobalMaking
{
    private static SceneReference s_cooking = null!;
    private static SceneReference s_crafting = null!;

    extension(GLOBAL)
    {
        /// <summary>Scene of the <see cref="CookingExecutor"/>.</summary>
        public static SceneReference CookingScene { get => s_cooking; internal set => s_cooking = value; }

        /// <summary>Scene of the <see cref="CraftingExecutor"/>.</summary>
        public static SceneReference CraftingScene { get => s_crafting; internal set => s_crafting = value; }
    }
}
