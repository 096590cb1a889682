using userInterface;

namespace minigame;

/// <summary>Handwritten text on the ruled lines of the recipe book.</summary>
internal sealed class HandwrittenLabel : Label
{
    // Half the height of a capital letter, as a fraction of the font size.
    private const float HalfCapitalHeight = 0.34f;

    /// <summary>
    /// Creates a text with this font size, whose first line is written on the ruled line at <paramref name="lineY"/>. The distance between
    /// two ruled lines is <paramref name="lineHeight"/>.
    /// </summary>
    public HandwrittenLabel(UITheme theme, float size, float x, float lineY, float lineHeight, string style = "handwriting")
        : base("", theme.Style(style) with { Size = size, LineHeight = lineHeight })
    {
        X = x;
        Y = lineY - lineHeight / 2 - size * HalfCapitalHeight;
    }
}
