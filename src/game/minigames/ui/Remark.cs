using userInterface;

namespace minigame;

/// <summary>Comment on a catch or a finished item, on a strip of paper.</summary>
internal sealed class Remark : Element
{
    private const float High = 84;

    /// <param name="kit">The UI theme.</param>
    /// <param name="words">The text.</param>
    /// <param name="middle">Horizontal middle.</param>
    /// <param name="y">Upper edge.</param>
    public Remark(Kit kit, string words, float middle, float y = 964)
    {
        (X, Y, Width, Height, Anchor) = (middle, y, 0, High, Anchor.TopLeft);
        Children =
        [
            new Image(kit.Piece("sheet"))
            {
                Anchor = Anchor.Top,
                Height = High,
                Padding = new Edges(40, 0, 40, 4),
                Align = Anchor.Middle,
                Children = [new Label(words, kit.Text("text")) { Wraps = false }],
            },
        ];
    }
}
