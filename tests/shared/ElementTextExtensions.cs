namespace shared;

/// <summary>Searches the texts on a screen.</summary>
public static class ElementTextExtensions
{
    extension(Element element)
    {
        /// <summary>Whether the element or one of its children visibly contains the text.</summary>
        public bool ShowsText(string text) => element.IsVisible
            && ((element is Label label && label.Text.Contains(text)) || element.Children.Any(child => child.ShowsText(text)));
    }
}
