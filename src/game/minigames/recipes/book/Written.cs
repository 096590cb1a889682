using userInterface;

namespace minigame;

/// <summary>What Ibu has written by hand: it stands on a line of her book.</summary>
internal sealed class Written : Label
{
    // Half a capital letter, as a share of the size.
    private const float HalfLetter = 0.34f;

    /// <param name="kit">What it is made from.</param>
    /// <param name="size">How large the letters are.</param>
    /// <param name="x">Where they begin.</param>
    /// <param name="line">The line on which the first ones stand.</param>
    /// <param name="gap">From there to the next line.</param>
    /// <param name="style">The pen.</param>
    public Written(Kit kit, float size, float x, float line, float gap, string style = "handwriting")
        : base("", kit.Text(style) with { Size = size, LineHeight = gap })
    {
        X = x;
        Y = line - gap / 2 - size * HalfLetter;
    }
}
