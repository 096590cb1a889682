using System.Numerics;

namespace engine;

/// <summary>A text. It wraps at the available width, and can appear one character at a time.</summary>
public class Label : Element
{
    private TextBlock? _block;
    private bool _isLong;

    public Label(string text, TextStyle style) => (Text, Style) = (text, style);

    public string Text { get; set => SetField(ref field, value); }
    public TextStyle Style { get; set => SetField(ref field, value); }
    public TextAlign TextAlign { get; set => SetField(ref field, value); }

    /// <summary>Largest width of a line. The available space is a limit, too.</summary>
    public float MaxWidth { get; set => SetField(ref field, value); } = float.PositiveInfinity;

    /// <summary>Whether lines wrap. If not, they only end at the line breaks in the text.</summary>
    public bool Wraps { get; set => SetField(ref field, value); } = true;
    public int MaxLines { get; set => SetField(ref field, value); } = int.MaxValue;

    /// <summary>
    /// Style with a smaller font, used if the text would otherwise need more than <see cref="LinesBeforeShrink"/> or split a word.
    /// </summary>
    public TextStyle? LongStyle { get; set => SetField(ref field, value); }
    public int LinesBeforeShrink { get; set => SetField(ref field, value); } = 1;

    /// <summary>Whether the text is shown as it is, without reading markup in it.</summary>
    public bool IsLiteral { get; set => SetField(ref field, value); }

    /// <summary>Number of characters that are drawn. The others still take their space.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;
    public int LetterCount => Block.LetterCount;

    protected TextBlock Block
    {
        get
        {
            _block ??= new TextBlock(Canvas?.Stage.TextResources
                ?? throw new InvalidOperationException($"{this} must be on a canvas before its text can be measured."), Style);
            _block.Text = Text;
            _block.Style = _isLong && LongStyle is not null ? LongStyle : Style;
            _block.Align = TextAlign;
            _block.IsLiteral = IsLiteral;
            _block.MaxLines = MaxLines;
            return _block;
        }
    }

    protected override Vector2 MeasureContent(Vector2 room)
    {
        _isLong = false;
        TextBlock block = Block;
        block.MaxWidth = Wraps ? MathF.Min(MaxWidth, room.X) : float.PositiveInfinity;
        _isLong = block.Size.Y > LinesBeforeShrink * Style.LineHeight || block.SplitsWord;
        return Block.Size;
    }

    protected override void Paint(in DrawContext context)
    {
        TextBlock block = Block;
        block.ShownLetters = ShownLetters;
        float spare = Size.X - Padding.Size.X - block.Size.X;
        context.Draw(block, Padding.Corner + new Vector2(spare * (int)TextAlign / 2, 0));
    }
}
