using core;

namespace minigame;

/// <summary>Access to the scene and the settings of work through <see cref="GLOBAL"/>.</summary>
public static class GlobalWork
{
    private static SceneReference s_workScene = null!;

    extension(GLOBAL)
    {
        /// <summary>Scene of the <see cref="WorkMiniGameUI"/>.</summary>
        public static SceneReference WorkScene { get => s_workScene; internal set => s_workScene = value; }

        internal static WorkData WorkData => Stage.Current.Content.Get<WorkData>("Work");
    }
}
