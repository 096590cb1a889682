using localization;

namespace userInterface;

/// <summary>
/// When she changes the language, all changes at once that is written anywhere: on what she sees, on the panels behind it,
/// and on the signs in the village. Labels hold plain strings, and <see cref="Spoken"/> knows how each of them is said.
/// </summary>
internal static class LanguageChange
{
    public static void Follow() => Localization.LocaleChanged += static _ =>
    {
        foreach (Scene scene in Stage.Current.Scenes.Append(Stage.Current.Persistent))
        {
            foreach (SceneObject thing in scene.Roots) SayAnew(thing);
        }
    };

    private static void SayAnew(SceneObject thing)
    {
        foreach (Component component in thing.Components)
        {
            if (component is Canvas canvas) SayAnew(canvas.Root);
            if (component is Lettering sign) sign.Text = Spoken.Anew(sign.Text);
        }
        foreach (SceneObject child in thing.Children) SayAnew(child);
    }

    private static void SayAnew(Element element)
    {
        if (element is Label label) label.Text = Spoken.Anew(label.Text);
        if (element is Panel panel) panel.Title = Spoken.Anew(panel.Title);
        foreach (Element child in element.Children) SayAnew(child);
    }
}
