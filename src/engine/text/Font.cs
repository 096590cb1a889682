using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace engine;

/// <summary>
/// The letters of one font file: how wide they are, and their outlines. All figures are shares of the font's size, so
/// a text measures the same at every size and on every machine.
/// </summary>
internal sealed class Font : IDisposable
{
    /// <summary>The glyph for letters that the font lacks: a box.</summary>
    public const ushort Box = 0;

    private const float BoxWidth = 0.6f;
    private const float Slant = 0.2f;
    private const string BoxPath = "M60 0V-700H540V0Z M130 -70H470V-630H130Z";

    // Null when no font could be read: every letter is a box then.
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
        Blank = _font.GetGlyph(' ');
        CapitalHeight = _font.Metrics.CapHeight / _unitsPerSize;
    }

    public string Name { get; }
    public bool HasLetters => _font is not null;
    public ushort Blank { get; }
    public float CapitalHeight { get; } = 0.7f;

    /// <summary>The same letters, leaning over.</summary>
    public Font Slanted
    {
        get
        {
            if (field is not null) return field;
            field = (Font)MemberwiseClone();
            field._slant = Slant;
            return field;
        }
    }

    public static Font OnlyBoxes() => new("none");

    /// <summary>Throws <see cref="InvalidDataException"/> when the file is no font or has lost its end.</summary>
    public static Font Read(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        using SKData data = SKData.CreateCopy(file);
        SKTypeface face = SKTypeface.FromData(data) ?? throw new InvalidDataException("it is no font");
        return new Font(Path.GetFileNameWithoutExtension(path), face, Table(file, "kern"));
    }

    /// <summary><see cref="Box"/> when the font lacks the letter.</summary>
    public ushort GlyphOf(int letter)
    {
        ushort glyph = _font?.GetGlyph(letter) ?? Box;
        return glyph < _widths.Length ? glyph : Box;
    }

    // Rounded: some systems lose a hair of a unit on the way.
    public float WidthOf(ushort glyph) => glyph == Box ? BoxWidth : MathF.Round(_widths[glyph]) / _unitsPerSize;

    public float KerningOf(ushort left, ushort right) => _kerning.Between(left, right) / _unitsPerSize;

    /// <summary>The outline of a glyph whose pen stands at 0,0, y down, for a font of this size.</summary>
    public SKPath OutlineOf(ushort glyph, float size)
    {
        (SKPath path, float unitsPerSize) = glyph == Box
            ? (SKPath.ParseSvgPathData(BoxPath), 1000)
            : (_font?.GetGlyphPath(glyph) ?? new SKPath(), _unitsPerSize);
        path.Transform(SKMatrix.CreateSkew(-_slant, 0).PostConcat(SKMatrix.CreateScale(size / unitsPerSize, size / unitsPerSize)));
        return path;
    }

    public void Dispose() => _font?.Dispose();

    /// <summary>A part of the file, empty when it has none. The list of parts stands at the file's start.</summary>
    private static ReadOnlySpan<byte> Table(ReadOnlySpan<byte> file, string name)
    {
        const int listAt = 12, entrySize = 16;
        ReadOnlySpan<byte> found = [];
        int listEnd = listAt + BinaryPrimitives.ReadUInt16BigEndian(file[4..]) * entrySize;
        for (int at = listAt; at < Math.Min(listEnd, file.Length - entrySize); at += entrySize)
        {
            ReadOnlySpan<byte> entry = file.Slice(at, entrySize);
            uint from = BinaryPrimitives.ReadUInt32BigEndian(entry[8..]), length = BinaryPrimitives.ReadUInt32BigEndian(entry[12..]);
            // A font that was cut off still opens, but its last letters are invisible.
            if (from + (ulong)length > (ulong)file.Length) throw new InvalidDataException("its end is missing");
            if (Encoding.ASCII.GetString(entry[..4]) == name) found = file.Slice((int)from, (int)length);
        }
        return found;
    }
}
