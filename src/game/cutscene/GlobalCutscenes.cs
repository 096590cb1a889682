using core;

namespace cutscene;

/// <summary>Global access to the cutscene system and to the planned wedding.</summary>
public static class GlobalCutscenes
{
    private static CutsceneGraph? s_wedding;

    extension(GLOBAL)
    {
        /// <summary>The player's own wedding, planned for the next Sunday morning, or null.</summary>
        public static CutsceneGraph? WeddingCutscene { get => s_wedding; internal set => s_wedding = value; }
    }

    extension(SystemLocator)
    {
        public static CutsceneSystem CutsceneSystem => SystemLocator.Get<CutsceneSystem>()!;
    }
}
