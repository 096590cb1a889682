using core;

namespace minigame;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalWork
{
    private static SceneReference s_workScene = null!;

    extension(GLOBAL)
    {
        /// <summary>Where a <see cref="WorkMiniGameUI"/> is played.</summary>
        public static SceneReference WorkScene { get => s_workScene; internal set => s_workScene = value; }

        internal static WorkData WorkData => Stage.Current.Content.Get<WorkData>("Work");
    }
}
