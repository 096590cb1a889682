namespace engine;

/// <summary>Resources for all texts: fonts, rendered glyphs and sprites. For a single text, see <see cref="TextBlock"/>.</summary>
public sealed class TextResources : IDisposable
{
    private readonly string _folder;
    private readonly Log _log;
    private readonly Dictionary<string, Font?> _fonts = [];
    private readonly HashSet<(Font, int CodePoint)> _missingCharacters = [];
    private readonly Dictionary<(Font, float Size, float Outline), GlyphCache> _glyphCaches = [];
    private readonly GlyphAtlas _atlas = new();
    private readonly Picture?[] _sprites = new Picture?[32];
    private Font? _fallbackFont;

    internal TextResources(Platform platform)
    {
        _folder = Path.Combine(platform.ContentFolder, "font");
        _log = platform.Log;
    }

    /// <summary>
    /// Sets the picture for <c>&lt;sprite=4&gt;</c>, with a number from 0 to 31. Call before the first text that uses it.
    /// </summary>
    public void SetSprite(int number, Picture picture) => _sprites[number] = picture;

    /// <summary>Whether the font has all characters of a text, so that none appears as a box.</summary>
    public bool CanShow(string text, TextStyle style)
    {
        Font font = GetFont(style.Font);
        return !font.IsLoaded || text.EnumerateRunes().All(character => font.GlyphOf(character.Value) != Font.MissingGlyph);
    }

    public void Dispose()
    {
        foreach (Font? font in _fonts.Values) font?.Dispose();
    }

    internal Picture? SpriteAt(int number) => number < _sprites.Length ? _sprites[number] : null;

    /// <summary>Returns the font with this name. If it can't be read, logs an error and returns another font.</summary>
    internal Font GetFont(string name) => TryGetFont(name) ?? (_fallbackFont ??= FindAnyFont());

    internal ushort GlyphOf(Font font, int codePoint)
    {
        ushort glyph = font.GlyphOf(codePoint);
        if (glyph == Font.MissingGlyph && font.IsLoaded && _missingCharacters.Add((font, codePoint)))
        {
            _log.Warning($"Font '{font.Name}' has no glyph for U+{codePoint:X4}.");
        }
        return glyph;
    }

    internal GlyphCache GetGlyphCache(Font font, float size, float outlineWidth)
    {
        if (!_glyphCaches.TryGetValue((font, size, outlineWidth), out GlyphCache? cache))
        {
            _glyphCaches[(font, size, outlineWidth)] = cache = new GlyphCache(font, size, outlineWidth, _atlas);
        }
        return cache;
    }

    /// <summary>
    /// Removes all rendered glyphs if there are too many, and returns whether it did. Call between two frames, when no draw list
    /// refers to them.
    /// </summary>
    internal bool ClearIfTooLarge()
    {
        if (!_atlas.HasTooManyPages) return false;
        _atlas.Clear();
        _glyphCaches.Clear();
        return true;
    }

    private Font? TryGetFont(string name)
    {
        if (!_fonts.TryGetValue(name, out Font? font)) _fonts[name] = font = Read(name);
        return font;
    }

    private Font? Read(string name)
    {
        try
        {
            return Font.Read(Path.Combine(_folder, name + ".ttf"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            _log.Error($"Font '{name}' cannot be used: {error.Message}");
            return null;
        }
    }

    private Font FindAnyFont()
    {
        string[] files = Directory.Exists(_folder) ? Directory.GetFiles(_folder, "*.ttf") : [];
        return files.Order().Select(file => TryGetFont(Path.GetFileNameWithoutExtension(file))).FirstOrDefault(font => font is not null)
            ?? Font.CreateEmpty();
    }
}
