using userInterface;

namespace minigame;

/// <summary>Comment on the result of a mini-game, on a strip of paper.</summary>
internal sealed class Remark : Element
{
    private const float FixedHeight = 84;

    public Remark(UITheme theme, string text, float centerX, float y = 964)
    {
        Anchor = Anchor.TopLeft;
        X = centerX;
        Y = y;
        Width = 0; // the paper is centered at X, and as wide as its text
        Height = FixedHeight;
        Children =
        [
            new Image(theme.Picture("sheet"))
            {
                Anchor = Anchor.Top,
                Height = FixedHeight,
                Padding = new Edges(40, 0, 40, 4),
                Align = Anchor.Center,
                Children = [new Label(text, theme.Style("text")) { Wraps = false }],
            },
        ];
    }
}
