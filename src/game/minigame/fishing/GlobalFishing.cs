using core;

namespace minigame;

/// <summary>Access to the scene of the fishing game through <see cref="GLOBAL"/>.</summary>
public static class GlobalFishing
{
    private static SceneReference s_scene = null!;

    extension(GLOBAL)
    {
        /// <summary>Scene of the <see cref="FishingMiniGame"/>.</summary>
        public static SceneReference FishingScene { get => s_scene; internal set => s_scene = value; }
    }
}
