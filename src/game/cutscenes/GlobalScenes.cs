using core;

namespace cutscene;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalScenes
{
    extension(SystemLocator)
    {
        public static CutsceneSystem CutsceneSystem => SystemLocator.Get<CutsceneSystem>()!;
    }
}
