using core;

namespace userInterface;

/// <summary>Static access to the UI theme and the UI system.</summary>
public static class GlobalUI
{
    private static UITheme? s_theme;

    extension(Stage stage)
    {
        /// <summary>The UI theme that all screens use. Created when first needed.</summary>
        public UITheme Theme => s_theme?.Stage == stage ? s_theme : s_theme = new UITheme(stage);
    }

    extension(SystemLocator)
    {
        public static UISystem UISystem => SystemLocator.Get<UISystem>()!;
    }
}
