using userInterface;

namespace minigame;

/// <summary>Comment on a catch or a finished item, on a strip of paper.</summary>
internal sealed class Remark : Element
{
    private const float FixedHeight = 84;

    /// <param name="theme">The UI theme.</param>
    /// <param name="text">The text.</param>
    /// <param name="centerX">Horizontal center.</param>
    /// <param name="y">Upper edge.</param>
    public Remark(UITheme theme, string text, float centerX, float y = 964)
    {
        (X, Y, Width, Height, Anchor) = (centerX, y, 0, FixedHeight, Anchor.TopLeft);
        Children =
        [
            new Image(theme.Picture("sheet"))
            {
                Anchor = Anchor.Top,
                Height = FixedHeight,
                Padding = new Edges(40, 0, 40, 4),
                Align = Anchor.Center,
                Children = [new Label(text, theme.Text("text")) { Wraps = false }],
            },
        ];
    }
}
