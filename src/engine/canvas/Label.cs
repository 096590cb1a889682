using System.Numerics;

namespace engine;

/// <summary>A text. It wraps at the available width, and can appear one character at a time.</summary>
public class Label : Element
{
    private TextBlock? _textBlock;
    private bool _isLong; // whether the normal style is too large

    public Label(string text, TextStyle style)
    {
        Text = text;
        Style = style;
    }

    public string Text { get; set => SetField(ref field, value); }
    public TextStyle Style { get; set => SetField(ref field, value); }
    public TextAlign TextAlign { get; set => SetField(ref field, value); }

    /// <summary>Largest width of a line, if lines wrap. The available space is a limit, too.</summary>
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
    public int VisibleCharacters { get; set; } = int.MaxValue;
    public int CharacterCount => TextBlock.CharacterCount;

    protected TextBlock TextBlock
    {
        get
        {
            _textBlock ??= new TextBlock(Canvas?.Stage.TextResources
                ?? throw new InvalidOperationException($"{this} must be on a canvas before its text can be measured."), Style);
            _textBlock.Text = Text;
            _textBlock.Style = _isLong && LongStyle is not null ? LongStyle : Style;
            _textBlock.Align = TextAlign;
            _textBlock.IsLiteral = IsLiteral;
            _textBlock.MaxLines = MaxLines;
            return _textBlock;
        }
    }

    protected override Vector2 MeasureContent(Vector2 availableSize)
    {
        _isLong = false; // measured with the normal style first
        TextBlock block = TextBlock;
        block.MaxWidth = Wraps ? MathF.Min(MaxWidth, availableSize.X) : float.PositiveInfinity;
        _isLong = block.Size.Y > LinesBeforeShrink * Style.LineHeight || block.SplitsWord;
        return TextBlock.Size;
    }

    protected override void Paint(in DrawContext context)
    {
        TextBlock block = TextBlock;
        block.VisibleCharacters = VisibleCharacters;
        float freeWidth = Size.X - Padding.Size.X - block.Size.X;
        context.Draw(block, Padding.TopLeft + new Vector2(freeWidth * TextAlign.LeftFraction, 0));
    }
}
