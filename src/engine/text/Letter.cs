namespace engine;

/// <summary>
/// A letter of a text, or a small picture in its place. Widths are in units of the text; X counts from the start of
/// its line.
/// </summary>
internal record struct Letter(char Code, Font Font, ushort Glyph, float Width, Color Color)
{
    public Picture? Sprite { get; init; }

    /// <summary>How much further it stands from the letter before it; mostly negative or nothing.</summary>
    public float Kerning { get; init; }
    public float X { get; set; }

    public readonly bool IsSeen => Color.A > 0;
    public readonly bool IsBlank => Code == ' ';
    public readonly bool EndsLine => Code == '\n';
    public readonly float Right => X + Width;
}
