using userInterface;

namespace screens;

/// <summary>
/// Layout with the title of the game under flowering branches, and further elements below. The boot screen and the main menu both
/// use it, so the title stays in place when one replaces the other.
/// </summary>
internal sealed class TitlePage : Element
{
    public TitlePage(UITheme theme, params ReadOnlySpan<Element> below)
    {
        Width = Height = Length.Fill;
        Content.Children = [new Image(theme.Picture("title")) { Anchor = Anchor.Top, Y = 82, Width = 1197, Height = 357 }, .. below];
        Children =
        [
            new Image(theme.Picture("branch")) { X = -34, Y = -34, Width = 400, Height = 317 },
            new Image(theme.Picture("branch")) { Anchor = Anchor.TopRight, X = 34, Y = -34, Width = 400, Height = 317, Scale = new(-1, 1) },
            Content,
        ];
    }

    /// <summary>Everything but the branches, which stay in the corners of the window.</summary>
    public Element Content { get; } = new ScreenPage();
}
