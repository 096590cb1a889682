namespace engine.tests;

/// <summary>Searches the texts on a screen.</summary>
public static class Legible
{
    extension(Element element)
    {
        /// <summary>Whether the element or one of its children visibly contains the text.</summary>
        public bool Says(string words) => element.IsVisible
            && ((element is Label label && label.Text.Contains(words)) || element.Children.Any(child => child.Says(words)));
    }
}
