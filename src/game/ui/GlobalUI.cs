using core;

namespace userInterface;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalUI
{
    private static Kit? s_kit;

    extension(Stage stage)
    {
        /// <summary>What all screens of this game are built from.</summary>
        public Kit Kit => s_kit?.Stage == stage ? s_kit : s_kit = new Kit(stage);
    }

    extension(SystemLocator)
    {
        public static UISystem UISystem => SystemLocator.Get<UISystem>()!;
    }
}
