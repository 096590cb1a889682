using System.Numerics;

namespace engine;

/// <summary>A text. It wraps where its room ends, and can appear letter by letter.</summary>
public class Label : Element
{
    private TextBlock? _block;
    private bool _isLong;

    public Label(string text, TextStyle style) => (Text, Style) = (text, style);

    public string Text { get; set => Change(ref field, value); }
    public TextStyle Style { get; set => Change(ref field, value); }
    public TextAlign TextAlign { get; set => Change(ref field, value); }

    /// <summary>Lines break before they get wider than this, or than the room they have.</summary>
    public float MaxWidth { get; set => Change(ref field, value); } = float.PositiveInfinity;

    /// <summary>If not, it keeps to the lines it was written in, however long they are.</summary>
    public bool Wraps { get; set => Change(ref field, value); } = true;
    public int MaxLines { get; set => Change(ref field, value); } = int.MaxValue;

    /// <summary>What a text wears that would need more than <see cref="UsualLines"/> otherwise, or split a word: smaller letters.</summary>
    public TextStyle? LongStyle { get; set => Change(ref field, value); }
    public int UsualLines { get; set => Change(ref field, value); } = 1;

    /// <summary>Shown letter for letter, as it was typed: what looks like a tag is none.</summary>
    public bool IsLiteral { get; set => Change(ref field, value); }

    /// <summary>Only this many letters are seen; the others keep their room.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;
    public int LetterCount => Block.LetterCount;

    protected TextBlock Block
    {
        get
        {
            _block ??= new TextBlock(Canvas?.Stage.Texts
                ?? throw new InvalidOperationException($"{this} is on no canvas yet, so nothing is known about its letters."), Style);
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
        _isLong = block.Size.Y > UsualLines * Style.LineHeight || block.SplitsWord;
        return Block.Size;
    }

    protected override void Paint(in Brush brush)
    {
        TextBlock block = Block;
        block.ShownLetters = ShownLetters;
        float spare = Size.X - Padding.Size.X - block.Size.X;
        brush.Draw(block, Padding.Corner + new Vector2(spare * (int)TextAlign / 2, 0));
    }
}
