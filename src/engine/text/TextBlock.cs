using System.Numerics;

namespace engine;

/// <summary>
/// One text, laid out from its upper left corner, y down. Setting what it already has costs nothing, so a label may be
/// told its text every frame.
/// </summary>
public sealed class TextBlock(Texts texts, TextStyle style)
{
    private readonly TextLayout _layout = new();
    private readonly LetterSize _letterSize = new();
    private bool _isLaidOut;

    public string Text { get; set => Change(ref field, value); } = "";
    public TextStyle Style { get; set => Change(ref field, value); } = style;

    /// <summary>Shown letter for letter, as it was typed: what looks like a tag is none.</summary>
    public bool IsLiteral { get; set => Change(ref field, value); }

    /// <summary>Lines break before they get wider than this.</summary>
    public float MaxWidth { get; set => Change(ref field, value); } = float.PositiveInfinity;

    /// <summary>What needs more lines ends in an ellipsis.</summary>
    public int MaxLines { get; set => Change(ref field, value); } = int.MaxValue;

    /// <summary>How the other lines stand under the widest one.</summary>
    public TextAlign Align { get; set => Change(ref field, value); }

    /// <summary>As wide as the widest line. An empty text is one line high.</summary>
    public Vector2 Size => new(Layout.Width, Layout.Lines.Length * Style.LineHeight);

    /// <inheritdoc cref="TextLayout.SplitsWord"/>
    public bool SplitsWord => Layout.SplitsWord;

    /// <summary>Blanks, line breaks and sprites count, tags don't. In literal text letter n is <c>Text[n]</c>.</summary>
    public int LetterCount => Layout.Letters.Length;

    /// <summary>Only this many letters are seen; the layout stays as it is.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;

    private TextLayout Layout
    {
        get
        {
            if (!_isLaidOut) LayOut();
            return _layout;
        }
    }

    /// <summary>
    /// Who lets it grow or shrink for a moment says how many pixels a unit has at rest: the letters are painted for that.
    /// </summary>
    public void Draw(DrawList list, in Matrix3x2 toPixels, Color tint, float? pixelsPerUnit = null)
    {
        float scale = TextPainter.ScaleOf(toPixels);
        if (Style.Size * scale < 1) return; // nobody could see it

        float restScale = pixelsPerUnit ?? scale;
        float letterSize = _letterSize.For(Style.Size * restScale);
        new TextPainter(texts, Style, letterSize, restScale, list, toPixels).Draw(Layout, ShownLetters, tint);
    }

    /// <summary>The place before a letter: no width, as high as its line.</summary>
    public Rect CaretAt(int letter)
    {
        ReadOnlySpan<TextLine> lines = Layout.Lines;
        int row = lines.Length - 1;
        while (row > 0 && lines[row].First > letter) row--;
        return new Rect(lines[row].X + OffsetOf(letter, lines[row]), row * Style.LineHeight, 0, Style.LineHeight);
    }

    /// <summary>The letter before which a click at this point sets the caret; <see cref="LetterCount"/> behind the last one.</summary>
    public int LetterAt(Vector2 point)
    {
        ReadOnlySpan<TextLine> lines = Layout.Lines;
        int row = Math.Clamp((int)(point.Y / Style.LineHeight), 0, lines.Length - 1);
        TextLine line = lines[row];
        // Behind its last letter a line that goes on is already the next one.
        int end = row < lines.Length - 1 ? line.End - 1 : line.End;
        for (int i = line.First; i < end; i++)
        {
            Letter letter = _layout.Letters[i];
            if (letter.Width > 0 && point.X - line.X < letter.X + letter.Width / 2) return i;
        }
        return end;
    }

    private float OffsetOf(int letter, TextLine line)
    {
        if (letter < line.End) return _layout.Letters[Math.Max(letter, line.First)].X;
        return line.End > line.First ? _layout.Letters[line.End - 1].Right : 0;
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _isLaidOut = false;
    }

    private void LayOut()
    {
        _isLaidOut = true;
        var markup = new Markup(texts, Style, _layout.Begin());
        markup.Read(Text, IsLiteral);
        if (_layout.Break(MaxWidth, MaxLines)) _layout.Even();
        else _layout.Cut(MaxWidth, markup.Ellipsis);
        _layout.Align(Align);
    }
}
