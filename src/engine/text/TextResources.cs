namespace engine;

/// <summary>Resources for all texts: fonts, rendered glyphs and sprites. For a single text, see <see cref="TextBlock"/>.</summary>
public sealed class TextResources : IDisposable
{
    private readonly string _folder;
    private readonly Log _log;
    private readonly Dictionary<string, Font?> _fonts = [];
    private readonly HashSet<(Font, int Letter)> _missingLetters = [];
    private readonly Dictionary<(Font, float Size, float Outline), GlyphCache> _sheets = [];
    private readonly GlyphAtlas _pages = new();
    private readonly Picture?[] _sprites = new Picture?[32];
    private Font? _standIn;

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
        Font font = FontNamed(style.Font);
        return !font.HasLetters || text.EnumerateRunes().All(letter => font.GlyphOf(letter.Value) != Font.Box);
    }

    public void Dispose()
    {
        foreach (Font? font in _fonts.Values) font?.Dispose();
    }

    internal Picture? SpriteAt(int number) => number < _sprites.Length ? _sprites[number] : null;

    /// <summary>Returns the font with this name. If it can't be read, logs an error and returns another font.</summary>
    internal Font FontNamed(string name) => Open(name) ?? (_standIn ??= AnyFont());

    internal ushort GlyphOf(Font font, int letter)
    {
        ushort glyph = font.GlyphOf(letter);
        if (glyph == Font.Box && font.HasLetters && _missingLetters.Add((font, letter)))
        {
            _log.Warning($"Font '{font.Name}' has no glyph for U+{letter:X4}.");
        }
        return glyph;
    }

    internal GlyphCache SheetOf(Font font, float size, float outline)
    {
        if (!_sheets.TryGetValue((font, size, outline), out GlyphCache? sheet))
        {
            _sheets[(font, size, outline)] = sheet = new GlyphCache(font, size, outline, _pages);
        }
        return sheet;
    }

    /// <summary>
    /// Removes all rendered glyphs if there are too many, and returns whether it did. Call between two frames, when no draw list
    /// refers to them.
    /// </summary>
    internal bool Tidy()
    {
        if (!_pages.AreFull) return false;
        _pages.Clear();
        _sheets.Clear();
        return true;
    }

    private Font? Open(string name)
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

    private Font AnyFont()
    {
        string[] files = Directory.Exists(_folder) ? Directory.GetFiles(_folder, "*.ttf") : [];
        return files.Order().Select(file => Open(Path.GetFileNameWithoutExtension(file))).FirstOrDefault(font => font is not null)
            ?? Font.OnlyBoxes();
    }
}
