/*
 * Reads colours from hex text and mixes them as plain floats; nothing here clamps, so components
 * can leave 0 to 1 until DrawList packs them.
 */
using System.Globalization;

namespace engine;

/// <summary>A colour with components from 0 to 1, not premultiplied by alpha.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Transparent = new(0, 0, 0, 0);

    /// <summary>Reads #RRGGBB or #RRGGBBAA.</summary>
    public static Color Hex(string text) =>
        TryHex(text, out Color color) ? color : throw new FormatException($"'{text}' is not a color like #F4B440.");

    /// <summary>
    /// Reports bad text by returning false, with color set to White; Hex turns that into an
    /// exception.
    /// </summary>
    public static bool TryHex(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        // Only hex digits pass here: a sign or space after the # fails.
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits)) return false;

        // Without alpha digits the colour becomes opaque: F4B440 turns into F4B440FF.
        if (text.Length == 7) bits = (bits << 8) | 0xFF;
        color = new Color((bits >> 24) / 255f, ((bits >> 16) & 0xFF) / 255f, ((bits >> 8) & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    /// <summary>
    /// Scales only alpha, since R, G and B aren't premultiplied.
    /// </summary>
    public Color Fade(float opacity) => this with { A = A * opacity };

    /// <summary>
    /// An amount outside 0 to 1 extrapolates: 1.5 goes half the distance beyond to.
    /// </summary>
    public static Color Lerp(Color from, Color to, float amount) => new(
        from.R + (to.R - from.R) * amount,
        from.G + (to.G - from.G) * amount,
        from.B + (to.B - from.B) * amount,
        from.A + (to.A - from.A) * amount);

    public static Color operator *(Color first, Color second) =>
        new(first.R * second.R, first.G * second.G, first.B * second.B, first.A * second.A);
}
