namespace tovarine.util;

/// <summary>Not used by the game.</summary>
public static class ColorUtil
{
    /// <summary>A dusty red.</summary>
    public static readonly Color Tint = new(0.8113208f, 0.6567563f, 0.6544144f);

    public static Color WithAlpha(this Color color, float alpha) => color with { A = alpha };
}
