namespace engine.tests;

/// <summary>What she can read on a screen.</summary>
public static class Legible
{
    extension(Element element)
    {
        /// <summary>Whether these words stand somewhere in it, and are seen.</summary>
        public bool Says(string words) => element.IsVisible
            && ((element is Label label && label.Text.Contains(words)) || element.Children.Any(child => child.Says(words)));
    }
}
