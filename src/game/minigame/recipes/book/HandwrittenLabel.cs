using userInterface;

namespace minigame;

/// <summary>Handwritten text on the ruled lines of the recipe book.</summary>
internal sealed class HandwrittenLabel : Label
{
    // Half the height of a capital letter, as a fraction of the font size.
    private const float HalfCapitalHeight = 0.34f;

    /// <param name="theme">The UI theme.</param>
    /// <param name="size">Font size.</param>
    /// <param name="x">Left edge.</param>
    /// <param name="lineY">Vertical position of the first ruled line.</param>
    /// <param name="lineHeight">Distance between two ruled lines.</param>
    /// <param name="style">Name of the text style.</param>
    public HandwrittenLabel(UITheme theme, float size, float x, float lineY, float lineHeight, string style = "handwriting")
        : base("", theme.Text(style) with { Size = size, LineHeight = lineHeight })
    {
        X = x;
        Y = lineY - lineHeight / 2 - size * HalfCapitalHeight;
    }
}
