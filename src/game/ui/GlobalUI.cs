using core;

namespace userInterface;

/// <summary>Static access to the UI theme and the UI system.</summary>
public static class GlobalUI
{
    private static Kit? s_kit;

    extension(Stage stage)
    {
        /// <summary>The UI theme that all screens use. Created when first needed.</summary>
        public Kit Kit => s_kit?.Stage == stage ? s_kit : s_kit = new Kit(stage);
    }

    extension(SystemLocator)
    {
        public static UISystem UISystem => SystemLocator.Get<UISystem>()!;
    }
}
