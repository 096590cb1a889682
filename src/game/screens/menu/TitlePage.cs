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
        Middle.Children = [new Image(theme.Picture("title")) { Anchor = Anchor.Top, Y = 82, Width = 1197, Height = 357 }, .. below];
        Children =
        [
            new Image(theme.Picture("branch")) { X = -34, Y = -34, Width = 400, Height = 317 },
            new Image(theme.Picture("branch")) { Anchor = Anchor.TopRight, X = 34, Y = -34, Width = 400, Height = 317, Scale = new(-1, 1) },
            Middle,
        ];
    }

    /// <summary>Everything but the branches, which stay in the corners of the window.</summary>
    public Element Middle { get; } = new ScreenPage();
}
