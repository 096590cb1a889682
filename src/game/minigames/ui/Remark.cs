using userInterface;

namespace minigame;

/// <summary>What everybody says about a thing that she has made, or lost: on a strip of paper under it.</summary>
internal sealed class Remark : Element
{
    private const float High = 84;

    /// <param name="kit">What it is made of.</param>
    /// <param name="words">What is said.</param>
    /// <param name="middle">Where its middle is.</param>
    /// <param name="y">Where its upper edge is.</param>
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
