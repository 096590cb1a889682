using core;

namespace minigame;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalFishing
{
    private static SceneReference s_scene = null!;

    extension(GLOBAL)
    {
        /// <summary>Where a <see cref="FishingMiniGame"/> is played.</summary>
        public static SceneReference FishingScene { get => s_scene; internal set => s_scene = value; }
    }
}
