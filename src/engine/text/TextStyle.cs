namespace engine;

/// <summary>Horizontal alignment of the lines of a text.</summary>
public enum TextAlign { Left, Center, Right }

internal static class TextAlignExtensions
{
    extension(TextAlign align)
    {
        /// <summary>The part of a line's free space that is on the left of its text.</summary>
        public float LeftFraction => align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
    }
}

/// <summary>Appearance of a text. The name of a font is that of its file in <c>content/font/</c>, without the extension.</summary>
public sealed record TextStyle(string Font, float Size, Color Color)
{
    /// <summary>Font for the text between &lt;b&gt; and &lt;/b&gt;; null if it should look like the rest.</summary>
    public string? BoldFont { get; init; }

    /// <summary>Distance from one line to the next; by default, 1.25 times the font size.</summary>
    public float LineHeight { get => field > 0 ? field : Size * 1.25f; init; }

    /// <summary>Width of the outline around the letters.</summary>
    public float OutlineWidth { get; init; }
    public Color OutlineColor { get; init; } = Color.Black;
}
