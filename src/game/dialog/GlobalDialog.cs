using core;

namespace dialog;

/// <summary>Global access to the dialogue system.</summary>
public static class GlobalDialog
{
    extension(SystemLocator)
    {
        public static DialogSystem DialogSystem => SystemLocator.Get<DialogSystem>()!;
    }
}
