using System.Numerics;

namespace engine;

/// <summary>Draws the characters of a layout.</summary>
/// <param name="textResources">Provides the glyphs.</param>
/// <param name="style">Style of the text.</param>
/// <param name="renderSize">Font size in pixels for which the glyphs are rendered.</param>
/// <param name="unanimatedScale">
/// Pixels per unit, without the scale of a running animation. Pictures in the text are requested for it, or a growing button would need
/// new ones in each frame.
/// </param>
/// <param name="list">Receives what is drawn.</param>
/// <param name="toPixels">Transform from the text to the window.</param>
internal readonly ref struct TextPainter(TextResources textResources, TextStyle style, float renderSize, float unanimatedScale,
    DrawList list, Matrix3x2 toPixels)
{
    // Whether the text is upright, and as large as its glyphs were rendered. Each pixel of a glyph is then one of the window.
    private readonly bool _isSharp = toPixels is { M12: 0, M21: 0, M11: > 0 }
        && MathF.Abs(toPixels.M11 - toPixels.M22) < 0.001f
        && MathF.Abs(toPixels.M11 * style.Size - renderSize) < 0.25f;

    public static float ScaleOf(in Matrix3x2 matrix) => MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));

    public void Draw(TextLayout layout, int visibleCharacters, Color tint)
    {
        ReadOnlySpan<TextLine> lines = layout.Lines;
        for (int row = 0; row < lines.Length && lines[row].First < visibleCharacters; row++)
        {
            TextLine line = lines[row];
            ReadOnlySpan<TextCharacter> characters = layout.Characters[line.First..Math.Min(line.End, visibleCharacters)];
            var lineStart = new Vector2(line.X, (row + 0.5f) * style.LineHeight);
            // All outlines come first, so that none covers the character beside it.
            if (style.OutlineWidth > 0) DrawOutlines(characters, lineStart, style.OutlineColor * tint);
            DrawCharacters(characters, lineStart, tint);
        }
    }

    private void DrawOutlines(ReadOnlySpan<TextCharacter> characters, Vector2 lineStart, Color color)
    {
        foreach (ref readonly TextCharacter character in characters)
        {
            if (character is { IsVisible: true, Sprite: null }) DrawCharacter(character, lineStart, style.OutlineWidth, color);
        }
    }

    private void DrawCharacters(ReadOnlySpan<TextCharacter> characters, Vector2 lineStart, Color tint)
    {
        foreach (ref readonly TextCharacter character in characters)
        {
            if (character.Sprite is { } sprite) DrawSprite(sprite, lineStart + new Vector2(character.X, 0), character.Color * tint);
            else if (character.IsVisible) DrawCharacter(character, lineStart, outlineWidth: 0, character.Color * tint);
        }
    }

    private void DrawCharacter(in TextCharacter character, Vector2 lineStart, float outlineWidth, Color color)
    {
        GlyphCache cache = textResources.GetGlyphCache(character.Font, renderSize, outlineWidth * renderSize / style.Size);
        // Centres the capital letters vertically in the line.
        Vector2 pen = lineStart + new Vector2(character.X, character.Font.CapitalHeight * style.Size / 2);
        if (_isSharp) DrawSharp(cache, character.Glyph, Vector2.Transform(pen, toPixels), color);
        else if (cache.Get(character.Glyph, subpixel: 0) is { } image)
        {
            float unitsPerPixel = style.Size / renderSize;
            var area = new Rect(pen + image.Corner * unitsPerPixel, image.Region.Pixels.Size * unitsPerPixel);
            list.AddQuad(image.Region, toPixels, area, color);
        }
    }

    private void DrawSharp(GlyphCache cache, ushort glyph, Vector2 pen, Color color)
    {
        int steps = (int)MathF.Round(pen.X * GlyphCache.SubpixelSteps);
        int subpixel = steps & (GlyphCache.SubpixelSteps - 1);
        if (cache.Get(glyph, subpixel) is not { } image) return;

        var pixel = new Vector2((steps - subpixel) / GlyphCache.SubpixelSteps, MathF.Round(pen.Y));
        list.AddQuad(image.Region, Matrix3x2.Identity, new Rect(pixel + image.Corner, image.Region.Pixels.Size), color);
    }

    /// <summary>Draws a sprite with the height of the font size, vertically centred in the line.</summary>
    private void DrawSprite(Picture sprite, Vector2 lineStart, Color color)
    {
        float scale = style.Size / sprite.Bounds.Height;
        Vector2 corner = lineStart - new Vector2(0, style.Size / 2);
        Matrix3x2 transform = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner - sprite.Bounds.Corner * scale) * toPixels;
        if (_isSharp) transform.Translation = new Vector2(MathF.Round(transform.M31), MathF.Round(transform.M32));
        if (sprite.PixelsAt(scale * unanimatedScale) is { } pixels) list.AddQuad(pixels.Region, transform, pixels.Bounds, color);
        else list.ReportMissingPicture(color);
    }
}
