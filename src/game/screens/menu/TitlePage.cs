using userInterface;

namespace screens;

/// <summary>
/// The name of the game under flowering branches, and what stands below it. Boot screen and main menu are both such
/// pages: when one becomes the other, the village seems to appear behind the name.
/// </summary>
internal sealed class TitlePage : Element
{
    public TitlePage(Kit kit, params ReadOnlySpan<Element> below)
    {
        Width = Height = Length.Fill;
        Middle.Children = [new Image(kit.Piece("title")) { Anchor = Anchor.Top, Y = 82, Width = 1197, Height = 357 }, .. below];
        Children =
        [
            new Image(kit.Piece("branch")) { X = -34, Y = -34, Width = 400, Height = 317 },
            new Image(kit.Piece("branch")) { Anchor = Anchor.TopRight, X = 34, Y = -34, Width = 400, Height = 317, Scale = new(-1, 1) },
            Middle,
        ];
    }

    /// <summary>All but the branches, which hang in the corners of any window.</summary>
    public Element Middle { get; } = new ScreenPage();
}
