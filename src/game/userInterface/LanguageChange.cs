using localization;

namespace userInterface;

/// <summary>
/// Translates all visible texts when the player changes the language: on panels, on those behind them, and on signs in the
/// village. Labels hold plain strings, so <see cref="TranslationTracker"/> looks up which text each string came from.
/// </summary>
internal static class LanguageChange
{
    public static void Subscribe() => Localization.LocaleChanged += static _ =>
    {
        foreach (Scene scene in Stage.Current.Scenes.Append(Stage.Current.Persistent))
        {
            foreach (SceneObject sceneObject in scene.Roots) Retranslate(sceneObject);
        }
    };

    private static void Retranslate(SceneObject sceneObject)
    {
        foreach (Component component in sceneObject.Components)
        {
            if (component is Canvas canvas) Retranslate(canvas.Root);
            if (component is WorldLabel worldLabel) worldLabel.Text = TranslationTracker.Retranslate(worldLabel.Text);
        }
        foreach (SceneObject child in sceneObject.Children) Retranslate(child);
    }

    private static void Retranslate(Element element)
    {
        if (element is Label label) label.Text = TranslationTracker.Retranslate(label.Text);
        if (element is PaperWindow panel) panel.Title = TranslationTracker.Retranslate(panel.Title);
        foreach (Element child in element.Children) Retranslate(child);
    }
}
