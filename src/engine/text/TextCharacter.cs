namespace engine;

/// <summary>
/// A character of a text, or a sprite in its place. Widths are in units of the text, and X is the distance from the start of the
/// line.
/// </summary>
internal record struct Letter(char Code, Font Font, ushort Glyph, float Width, Color Color)
{
    public Picture? Sprite { get; init; }

    /// <summary>Correction of the distance to the previous character; mostly negative or 0.</summary>
    public float Kerning { get; init; }
    public float X { get; set; }

    public readonly bool IsSeen => Color.A > 0;
    public readonly bool IsBlank => Code == ' ';
    public readonly bool EndsLine => Code == '\n';
    public readonly float Right => X + Width;
}
