namespace engine;

public enum TextAlign { Left, Middle, Right }

/// <summary>How a kind of text looks. Fonts are named by their file in <c>content/font/</c>, without its ending.</summary>
public sealed record TextStyle(string Font, float Size, Color Color)
{
    /// <summary>The font of what stands between &lt;b&gt; and &lt;/b&gt;. Without one it looks like the rest.</summary>
    public string? BoldFont { get; init; }

    /// <summary>From one line to the next: a quarter more than the size unless it is set.</summary>
    public float LineHeight { get => field > 0 ? field : Size * 1.25f; init; }

    /// <summary>How far the outline stands out around the letters.</summary>
    public float OutlineWidth { get; init; }
    public Color OutlineColor { get; init; } = Color.Black;
}
