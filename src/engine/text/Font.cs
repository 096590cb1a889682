using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace engine;

/// <summary>
/// The glyphs of a font file: their widths and outlines. All measures are relative to the size of the font, so that a text has
/// the same proportions at every size and on every machine.
/// </summary>
internal sealed class Font : IDisposable
{
    /// <summary>Glyph for characters that are missing in the font: a box.</summary>
    public const ushort MissingGlyph = 0;

    private const float MissingGlyphWidth = 0.6f;
    private const float ItalicSlant = 0.2f;
    private const string MissingGlyphPath = "M60 0V-700H540V0Z M130 -70H470V-630H130Z";
    private const float MissingGlyphUnitsPerSize = 1000;

    // Null if no font could be read. Every character is a box then.
    private readonly SKFont? _font;
    private readonly float _unitsPerSize = 1;
    private readonly float[] _widths = [];
    private readonly Kerning _kerning = new([]);
    private float _slant;

    private Font(string name) => Name = name;

    private Font(string name, SKTypeface face, ReadOnlySpan<byte> kerning) : this(name)
    {
        _unitsPerSize = face.UnitsPerEm;
        _font = new SKFont(face, _unitsPerSize) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        _kerning = new Kerning(kerning);
        _widths = _font.GetGlyphWidths([.. Enumerable.Range(0, face.GlyphCount).Select(glyph => (ushort)glyph)]);
        SpaceGlyph = _font.GetGlyph(' ');
        CapitalHeight = _font.Metrics.CapHeight / _unitsPerSize;
    }

    public string Name { get; }
    public bool IsLoaded => _font is not null;
    public ushort SpaceGlyph { get; }
    public float CapitalHeight { get; } = 0.7f;

    /// <summary>The same font in italics.</summary>
    public Font Italic
    {
        get
        {
            if (field is not null) return field;
            field = (Font)MemberwiseClone();
            field._slant = ItalicSlant;
            return field;
        }
    }

    public static Font CreateEmpty() => new("none");

    /// <summary>Reads a font file. Throws an <see cref="InvalidDataException"/> if it is no font, or incomplete.</summary>
    public static Font Read(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        using SKData data = SKData.CreateCopy(file);
        SKTypeface face = SKTypeface.FromData(data) ?? throw new InvalidDataException("it is not a font file");
        return new Font(Path.GetFileNameWithoutExtension(path), face, file.AsSpan()[ReadTables(file).GetValueOrDefault("kern")]);
    }

    /// <summary>Returns the glyph of a character, or <see cref="MissingGlyph"/> if the font has none.</summary>
    public ushort GlyphOf(int codePoint)
    {
        ushort glyph = _font?.GetGlyph(codePoint) ?? MissingGlyph;
        return glyph < _widths.Length ? glyph : MissingGlyph;
    }

    // Rounded, because some systems return slightly inexact values.
    public float WidthOf(ushort glyph) => glyph == MissingGlyph ? MissingGlyphWidth : MathF.Round(_widths[glyph]) / _unitsPerSize;

    public float KerningOf(ushort left, ushort right) => _kerning.Between(left, right) / _unitsPerSize;

    /// <summary>Returns the outline of a glyph for a font of this size, with the pen at (0, 0) and y pointing down.</summary>
    public SKPath OutlineOf(ushort glyph, float size)
    {
        bool isMissing = glyph == MissingGlyph;
        SKPath path = isMissing ? SKPath.ParseSvgPathData(MissingGlyphPath) : _font?.GetGlyphPath(glyph) ?? new SKPath();
        float scale = size / (isMissing ? MissingGlyphUnitsPerSize : _unitsPerSize);
        path.Transform(SKMatrix.CreateSkew(-_slant, 0).PostConcat(SKMatrix.CreateScale(scale, scale)));
        return path;
    }

    public void Dispose() => _font?.Dispose();

    /// <summary>
    /// Reads the list at the start of a font file: where each of its tables is. Throws an <see cref="InvalidDataException"/> if a table
    /// is incomplete. A truncated font can still be opened, but its last glyphs would be invisible.
    /// </summary>
    private static Dictionary<string, Range> ReadTables(ReadOnlySpan<byte> file)
    {
        const int listOffset = 12, entrySize = 16;
        var tables = new Dictionary<string, Range>();
        int listEnd = listOffset + BinaryPrimitives.ReadUInt16BigEndian(file[4..]) * entrySize;
        for (int offset = listOffset; offset < Math.Min(listEnd, file.Length - entrySize); offset += entrySize)
        {
            ReadOnlySpan<byte> entry = file.Slice(offset, entrySize);
            uint start = BinaryPrimitives.ReadUInt32BigEndian(entry[8..]), length = BinaryPrimitives.ReadUInt32BigEndian(entry[12..]);
            if (start + (ulong)length > (ulong)file.Length) throw new InvalidDataException("the file is truncated");
            tables[Encoding.ASCII.GetString(entry[..4])] = (int)start..(int)(start + length);
        }
        return tables;
    }
}
