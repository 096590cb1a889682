using System.Globalization;

namespace engine;

/// <summary>
/// Converts rich text to characters. It supports <c>&lt;b&gt;</c>, <c>&lt;i&gt;</c>, <c>&lt;color=red&gt;</c>, <c>&lt;color="red"&gt;</c>,
/// <c>&lt;color=#C8413B&gt;</c>, their closing tags, and <c>&lt;sprite=4&gt;</c>. Anything else that looks like a tag is shown as text.
/// </summary>
internal ref struct MarkupReader(TextResources textResources, TextStyle style, List<TextCharacter> characters)
{
    private readonly Font _regularFont = textResources.GetFont(style.Font);
    private readonly Font _boldFont = textResources.GetFont(style.BoldFont ?? style.Font);
    private Color _color = style.Color;
    private Stack<Color>? _outerColors;
    private int _boldDepth;
    private int _italicDepth;

    /// <summary>The ellipsis that ends a text that is cut off, in the style at the end of what was read.</summary>
    public readonly TextCharacter Ellipsis => CharacterAt("…", 0);

    public void Read(string text, bool isLiteral)
    {
        for (int i = 0; i < text.Length; i++)
        {
            int tagLength = isLiteral ? 0 : ReadTag(text.AsSpan(i));
            if (tagLength > 0) i += tagLength - 1;
            else Add(CharacterAt(text, i));
        }
    }

    /// <summary>Applies the tag at the start of the text and returns its length, or 0 if there is none.</summary>
    private int ReadTag(ReadOnlySpan<char> text)
    {
        int end = text[0] == '<' ? text.IndexOf('>') : -1;
        return end > 0 && ApplyTag(text[1..end]) ? end + 1 : 0;
    }

    /// <summary>Returns false if this is not a tag.</summary>
    private bool ApplyTag(ReadOnlySpan<char> tag)
    {
        switch (tag)
        {
            case "b":
                _boldDepth++;
                return true;
            case "/b":
                return TryEnd(ref _boldDepth);
            case "i":
                _italicDepth++;
                return true;
            case "/i":
                return TryEnd(ref _italicDepth);
            case "/color":
                if (_outerColors is not { Count: > 0 }) return false;
                _color = _outerColors.Pop();
                return true;
            default:
                if (tag.StartsWith("color=")) return BeginColor(tag["color=".Length..]);
                return tag.StartsWith("sprite=") && AddSprite(tag["sprite=".Length..]);
        }
    }

    private static bool TryEnd(ref int depth)
    {
        if (depth == 0) return false;
        depth--;
        return true;
    }

    private bool BeginColor(ReadOnlySpan<char> name)
    {
        if (name is ['"', .. var quoted, '"']) name = quoted;
        if (!Color.TryHex(name, out Color color) && !Color.TryHex(HexOf(name), out color)) return false;

        (_outerColors ??= new()).Push(_color);
        _color = color;
        return true;
    }

    // Muted colours, as a pure red or black looks wrong on paper.
    private static string? HexOf(ReadOnlySpan<char> name) => name switch
    {
        "black" => "#4A2F3A",
        "white" => "#FFFCF5",
        "gray" or "grey" => "#94785F",
        "brown" => "#8D5C3D",
        "red" => "#C8413B",
        "orange" => "#D9714A",
        "yellow" => "#F4B440",
        "green" => "#2F7B55",
        "cyan" => "#4A9FA9",
        "blue" => "#3A4574",
        "purple" => "#7A4A7E",
        "pink" => "#DC7C80",
        _ => null,
    };

    private readonly bool AddSprite(ReadOnlySpan<char> number)
    {
        if (!int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out int index)) return false;
        if (textResources.SpriteAt(index) is not { } sprite) return false;

        float width = style.Size * sprite.Bounds.Width / sprite.Bounds.Height;
        Color tint = Color.White.Fade(style.Color.A);
        characters.Add(new TextCharacter('\0', _regularFont, Font.MissingGlyph, width, tint) { Sprite = sprite }); // the glyph isn't drawn
        return true;
    }

    private readonly void Add(TextCharacter character)
    {
        if (characters.Count > 0 && characters[^1].Font == character.Font)
        {
            character.Kerning = style.Size * character.Font.KerningOf(characters[^1].Glyph, character.Glyph);
        }
        characters.Add(character);
    }

    private readonly TextCharacter CharacterAt(string text, int index)
    {
        char code = text[index];
        Font font = _boldDepth > 0 ? _boldFont : _regularFont;
        if (_italicDepth > 0) font = font.Italic;
        if (IsBlank(code))
        {
            float spaceWidth = style.Size * font.WidthOf(font.SpaceGlyph);
            return new TextCharacter(code == '\t' ? ' ' : code, font, font.SpaceGlyph, spaceWidth, Color.Transparent);
        }
        if (IsInvisible(code)) return new TextCharacter(code, font, font.SpaceGlyph, 0, Color.Transparent);

        ushort glyph = textResources.GlyphOf(font, char.IsSurrogatePair(text, index) ? char.ConvertToUtf32(text, index) : code);
        return new TextCharacter(code, font, glyph, style.Size * font.WidthOf(glyph), _color);
    }

    private static bool IsBlank(char code) => code == '\t' || char.GetUnicodeCategory(code) is UnicodeCategory.SpaceSeparator;

    // Line ends, the second half of a surrogate pair (the first one shows the whole character), and characters that only change
    // how their neighbours are drawn.
    private static bool IsInvisible(char code) =>
        char.IsLowSurrogate(code) || code is >= '\uFE00' and <= '\uFE0F'
        || char.GetUnicodeCategory(code) is UnicodeCategory.Control or UnicodeCategory.Format;
}
