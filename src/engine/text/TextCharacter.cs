namespace engine;

/// <summary>
/// A character of a text, or a sprite in its place. Widths are in units of the text, and X is the distance from the start of the
/// line.
/// </summary>
internal record struct TextCharacter(char Character, Font Font, ushort Glyph, float Width, Color Color)
{
    public Picture? Sprite { get; init; }

    /// <summary>Correction of the distance to the previous character; mostly negative or 0.</summary>
    public float Kerning { get; set; }
    public float X { get; set; }

    public readonly bool IsVisible => Color.A > 0;
    public readonly bool IsSpace => Character == ' ';
    public readonly bool IsLineBreak => Character == '\n';
    public readonly float Right => X + Width;
}
