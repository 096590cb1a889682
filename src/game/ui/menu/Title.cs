using System.Numerics;

namespace userInterface;

/// <summary>
/// The name of the game under flowering branches. It stands in the same place on the boot screen and in the menu, so the
/// village seems to appear behind it.
/// </summary>
internal sealed class Title : Element
{
    public Title(Kit kit)
    {
        Letters = new Image(kit.Piece("title")) { Anchor = Anchor.Top, Y = 82, Width = 1197, Height = 357 };
        Width = Height = Length.Fill;
        Children =
        [
            new Image(kit.Piece("branch")) { X = -34, Y = -34, Width = 400, Height = 317 },
            new Image(kit.Piece("branch")) { Anchor = Anchor.TopRight, X = 34, Y = -34, Width = 400, Height = 317, Scale = new Vector2(-1, 1) },
            Letters,
        ];
    }

    public Image Letters { get; }
}
