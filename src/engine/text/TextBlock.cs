using System.Numerics;

namespace engine;

/// <summary>
/// A single text with its layout, from the upper left corner and with y pointing down. Setting a property to its current value
/// costs nothing, so a label can do this every frame.
/// </summary>
public sealed class TextBlock(TextResources textResources, TextStyle style)
{
    private readonly TextLayout _layout = new();
    private readonly GlyphRenderSize _renderSize = new();
    private bool _isLaidOut;

    public string Text { get; set => SetField(ref field, value); } = "";
    public TextStyle Style { get; set => SetField(ref field, value); } = style;

    /// <summary>Whether the text is shown as it is, without reading markup in it.</summary>
    public bool IsLiteral { get; set => SetField(ref field, value); }

    /// <summary>Largest width of a line.</summary>
    public float MaxWidth { get; set => SetField(ref field, value); } = float.PositiveInfinity;

    /// <summary>Largest number of lines. A longer text ends with an ellipsis.</summary>
    public int MaxLines { get; set => SetField(ref field, value); } = int.MaxValue;

    /// <summary>How shorter lines are aligned with the widest one.</summary>
    public TextAlign Align { get; set => SetField(ref field, value); }

    /// <summary>The width of the widest line, and the height of all lines. An empty text has one line.</summary>
    public Vector2 Size => new(Layout.Width, Layout.Lines.Length * Style.LineHeight);

    /// <inheritdoc cref="TextLayout.SplitsWord"/>
    public bool SplitsWord => Layout.SplitsWord;

    /// <summary>
    /// Number of characters that have room, including line breaks, sprites and the ellipsis of a longer text, but not tags. In literal
    /// text, character n is <c>Text[n]</c>, apart from the ellipsis.
    /// </summary>
    public int CharacterCount => Layout.Characters.Length;

    /// <summary>Number of characters that are drawn. It doesn't affect the layout.</summary>
    public int VisibleCharacters { get; set; } = int.MaxValue;

    private TextLayout Layout
    {
        get
        {
            if (!_isLaidOut) LayOut();
            return _layout;
        }
    }

    /// <summary>
    /// Draws the text. Its glyphs are rendered for <paramref name="pixelsPerUnit"/>. During an animation that scales the text,
    /// pass the scale without the animation.
    /// </summary>
    public void Draw(DrawList list, in Matrix3x2 toPixels, Color tint, float? pixelsPerUnit = null)
    {
        float scale = TextPainter.ScaleOf(toPixels);
        if (Style.Size * scale < 1) return; // too small to be visible

        float unanimatedScale = pixelsPerUnit ?? scale;
        float renderSize = _renderSize.For(Style.Size * unanimatedScale);
        new TextPainter(textResources, Style, renderSize, unanimatedScale, list, toPixels).Draw(Layout, VisibleCharacters, tint);
    }

    /// <summary>Returns the position of the caret before a character, with a width of 0 and the height of the line.</summary>
    public Rect CaretAt(int index)
    {
        ReadOnlySpan<TextLine> lines = Layout.Lines;
        int row = lines.Length - 1;
        while (row > 0 && lines[row].First > index) row--;
        return new Rect(lines[row].X + OffsetOf(index, lines[row]), row * Style.LineHeight, 0, Style.LineHeight);
    }

    /// <summary>
    /// Returns the index of the character before which a click puts the caret, or <see cref="CharacterCount"/> for the end of the
    /// text.
    /// </summary>
    public int CharacterAt(Vector2 point)
    {
        ReadOnlySpan<TextLine> lines = Layout.Lines;
        int row = Math.Clamp((int)(point.Y / Style.LineHeight), 0, lines.Length - 1);
        TextLine line = lines[row];
        // The position after the last character of a line belongs to the next line, if there is one.
        int end = row < lines.Length - 1 ? line.End - 1 : line.End;
        for (int i = line.First; i < end; i++)
        {
            TextCharacter character = _layout.Characters[i];
            if (character.Width > 0 && point.X - line.X < character.X + character.Width / 2) return i;
        }
        return end;
    }

    private float OffsetOf(int index, TextLine line)
    {
        if (index < line.End) return _layout.Characters[Math.Max(index, line.First)].X;
        return line.End > line.First ? _layout.Characters[line.End - 1].Right : 0;
    }

    private void SetField<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _isLaidOut = false;
    }

    private void LayOut()
    {
        _isLaidOut = true;
        var reader = new MarkupReader(textResources, Style, _layout.Reset());
        reader.Read(Text, IsLiteral);
        if (_layout.BreakLines(MaxWidth, MaxLines)) _layout.BalanceLines();
        else _layout.Truncate(MaxWidth, reader.Ellipsis);
        _layout.AlignLines(Align);
    }
}
