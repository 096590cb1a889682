using core;

namespace cutscene;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalScenes
{
    private static CutsceneGraph? s_wedding;

    extension(GLOBAL)
    {
        /// <summary>Her own wedding, which waits for the next Sunday morning.</summary>
        public static CutsceneGraph? WeddingCutscene { get => s_wedding; internal set => s_wedding = value; }
    }

    extension(SystemLocator)
    {
        public static CutsceneSystem CutsceneSystem => SystemLocator.Get<CutsceneSystem>()!;
    }
}
