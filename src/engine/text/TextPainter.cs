using System.Numerics;

namespace engine;

/// <summary>Draws the characters of a layout. Their glyphs are rendered for a font size of <paramref name="letterSize"/> pixels.</summary>
internal readonly ref struct TextPainter(TextResources textResources, TextStyle style, float letterSize, float restScale, DrawList list,
    Matrix3x2 toPixels)
{
    // Whether the text is neither turned nor scaled, so that each pixel of a glyph is one of the window.
    private readonly bool _isSharp = toPixels is { M12: 0, M21: 0, M11: > 0 }
        && MathF.Abs(toPixels.M11 - toPixels.M22) < 0.001f
        && MathF.Abs(toPixels.M11 * style.Size - letterSize) < 0.25f;

    public static float ScaleOf(in Matrix3x2 matrix) => MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));

    public void Draw(TextLayout layout, int shownLetters, Color tint)
    {
        ReadOnlySpan<TextLine> lines = layout.Lines;
        for (int row = 0; row < lines.Length && lines[row].First < shownLetters; row++)
        {
            TextLine line = lines[row];
            ReadOnlySpan<Letter> letters = layout.Letters[line.First..Math.Min(line.End, shownLetters)];
            var leftMiddle = new Vector2(line.X, (row + 0.5f) * style.LineHeight);
            // All outlines come first, so that none covers the character beside it.
            if (style.OutlineWidth > 0) DrawOutlines(letters, leftMiddle, style.OutlineColor * tint);
            DrawLetters(letters, leftMiddle, tint);
        }
    }

    private void DrawOutlines(ReadOnlySpan<Letter> letters, Vector2 leftMiddle, Color color)
    {
        foreach (ref readonly Letter letter in letters)
        {
            if (letter is { IsSeen: true, Sprite: null }) DrawLetter(letter, leftMiddle, style.OutlineWidth, color);
        }
    }

    private void DrawLetters(ReadOnlySpan<Letter> letters, Vector2 leftMiddle, Color tint)
    {
        foreach (ref readonly Letter letter in letters)
        {
            if (letter.Sprite is { } sprite) DrawSprite(sprite, leftMiddle + new Vector2(letter.X, 0), letter.Color * tint);
            else if (letter.IsSeen) DrawLetter(letter, leftMiddle, outline: 0, letter.Color * tint);
        }
    }

    private void DrawLetter(in Letter letter, Vector2 leftMiddle, float outline, Color color)
    {
        GlyphCache sheet = textResources.SheetOf(letter.Font, letterSize, outline * letterSize / style.Size);
        // Centers the capital letters vertically in the line.
        Vector2 pen = leftMiddle + new Vector2(letter.X, letter.Font.CapitalHeight * style.Size / 2);
        if (_isSharp) DrawSharp(sheet, letter.Glyph, Vector2.Transform(pen, toPixels), color);
        else if (sheet.Get(letter.Glyph, quarters: 0) is { } stamp)
        {
            float unitsPerPixel = style.Size / letterSize;
            var place = new Rect(pen + stamp.Corner * unitsPerPixel, stamp.Region.Pixels.Size * unitsPerPixel);
            list.Quad(stamp.Region, toPixels, place, color);
        }
    }

    private void DrawSharp(GlyphCache sheet, ushort glyph, Vector2 pen, Color color)
    {
        int quarters = (int)MathF.Round(pen.X * GlyphCache.Steps);
        int step = quarters & (GlyphCache.Steps - 1);
        if (sheet.Get(glyph, step) is not { } stamp) return;

        var whole = new Vector2((quarters - step) / GlyphCache.Steps, MathF.Round(pen.Y));
        list.Quad(stamp.Region, Matrix3x2.Identity, new Rect(whole + stamp.Corner, stamp.Region.Pixels.Size), color);
    }

    /// <summary>Draws a sprite with the height of the font size, vertically centered in the line.</summary>
    private void DrawSprite(Picture sprite, Vector2 leftMiddle, Color color)
    {
        float scale = style.Size / sprite.Bounds.Height;
        Vector2 corner = leftMiddle - new Vector2(0, style.Size / 2);
        Matrix3x2 place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner - sprite.Bounds.Corner * scale) * toPixels;
        if (_isSharp) place.Translation = new Vector2(MathF.Round(place.M31), MathF.Round(place.M32));
        if (sprite.At(scale * restScale) is var (region, covers)) list.Quad(region, place, covers, color);
        else list.LeaveHole(color);
    }
}
