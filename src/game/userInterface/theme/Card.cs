namespace userInterface;

/// <summary>A sheet of paper inside a window: sand-coloured, or with an outline as the page below <see cref="Tab"/>s.</summary>
public class Card : Image
{
    public Card(UITheme theme, bool isPage = false) : base(theme.Picture(isPage ? "sheet" : "card")) => Padding = theme.GetPadding("card");
}
