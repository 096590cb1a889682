using core;

namespace dialog;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalTalk
{
    extension(SystemLocator)
    {
        public static DialogSystem DialogSystem => SystemLocator.Get<DialogSystem>()!;
    }
}
