using localization;

namespace userInterface;

/// <summary>
/// Translates all visible texts when the player changes the language: on panels, on those behind them, and on signs in the
/// village. Labels hold plain strings, so <see cref="TranslationTracker"/> looks up which text each string came from.
/// </summary>
internal static class LanguageChange
{
    public static void Follow() => Localization.LocaleChanged += static _ =>
    {
        foreach (Scene scene in Stage.Current.Scenes.Append(Stage.Current.Persistent))
        {
            foreach (SceneObject thing in scene.Roots) Retranslate(thing);
        }
    };

    private static void Retranslate(SceneObject thing)
    {
        foreach (Component component in thing.Components)
        {
            if (component is Canvas canvas) Retranslate(canvas.Root);
            if (component is WorldLabel sign) sign.Text = TranslationTracker.Retranslate(sign.Text);
        }
        foreach (SceneObject child in thing.Children) Retranslate(child);
    }

    private static void Retranslate(Element element)
    {
        if (element is Label label) label.Text = TranslationTracker.Retranslate(label.Text);
        if (element is Panel panel) panel.Title = TranslationTracker.Retranslate(panel.Title);
        foreach (Element child in element.Children) Retranslate(child);
    }
}
