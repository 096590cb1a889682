using System.Globalization;
using System.Numerics;

namespace engine;

/// <summary>Text field for a single line. The text is shown as it was typed, and never read as markup.</summary>
public class TextField(TextStyle style) : Widget
{
    private const double BlinkSeconds = 0.53;
    private const float CaretWidth = 3;

    private TextBlock? _block;
    private TextBlock? _hint;
    private int _caret;
    private int _anchor; // where the selection began
    private float _scrolled;
    private double _movedAt;

    public TextStyle Style { get; set => SetField(ref field, value); } = style;
    public UIPicture? Look { get; set; }
    public UIPicture? FocusedLook { get; set; }
    public Color CaretColor { get; set; } = Color.Black;
    public Color SelectionColor { get; set; } = Color.Hex("#F4B44080");

    /// <summary>Shown while the field is empty.</summary>
    public string Placeholder { get; set; } = "";
    public TextStyle? PlaceholderStyle { get; set; }
    public int MaxLength { get; set; } = int.MaxValue;
    public Action<string>? Changed { get; set; }

    public string Text
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MoveTo(value.Length, selects: false);
            Changed?.Invoke(value);
        }
    } = "";

    private int Start => Math.Min(_caret, _anchor);
    private int End => Math.Max(_caret, _anchor);
    private TextBlock Block => Filled(ref _block, Style, Text);
    private Rect Inside => new(Padding.Corner, Size - Padding.Size);

    /// <summary>Selects the whole text, so that typing replaces it.</summary>
    public void SelectAll()
    {
        MoveTo(0, selects: false);
        MoveTo(Text.Length, selects: true);
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is not (TouchKind.Press or TouchKind.DragStart or TouchKind.Drag)) return false;

        bool isPress = touch.Kind == TouchKind.Press;
        if (isPress) Stage!.Input.Focused = this;
        Vector2 point = touch.Point - Padding.Corner + new Vector2(_scrolled, 0);
        MoveTo(Block.LetterAt(point with { Y = 0 }), selects: !isPress || IsHeld(Key.Shift));
        return true;
    }

    protected internal override bool OnKey(Key key)
    {
        if (IsHeld(Key.Control) && !IsHeld(Key.Alt) && Command(key)) return true; // Control and Alt together are AltGr

        bool selects = IsHeld(Key.Shift);
        switch (key)
        {
            case Key.Left:
                MoveTo(selects || Start == End ? Beside(_caret, -1) : Start, selects);
                return true;
            case Key.Right:
                MoveTo(selects || Start == End ? Beside(_caret, 1) : End, selects);
                return true;
            case Key.Home:
                MoveTo(0, selects);
                return true;
            case Key.End:
                MoveTo(Text.Length, selects);
                return true;
            case Key.Backspace or Key.Delete:
                if (Start == End) _anchor = Beside(_caret, key == Key.Delete ? 1 : -1);
                Replace("");
                return true;
            default:
                return key is Key.Space or (>= Key.A and <= Key.D9); // also reported as text, to OnType
        }
    }

    protected internal override bool OnType(string letters)
    {
        letters = string.Concat(letters.Where(CanBeSeen));
        // Drops spaces at the start: the space bar that has advanced a dialogue may still be held down.
        if (Start == 0) letters = letters.TrimStart();
        if (letters.Length > 0) Replace(letters);
        return true;
    }

    protected internal override void OnFocusChanged() => _movedAt = Now;

    protected override Vector2 MeasureContent(Vector2 room)
    {
        Vector2 line = new(0, Style.LineHeight);
        return Look is null ? line : Vector2.Max(line, Look.Size - Padding.Size);
    }

    protected override void Paint(in DrawContext context)
    {
        var place = new Rect(default, Size);
        if ((IsFocused ? FocusedLook ?? Look : Look) is { } look) context.Draw(look, place);

        context.List.PushClip(context.Bounds(Inside.Inset(-CaretWidth)));
        PaintText(context.Moved(new Vector2(Padding.Left, Padding.Top + (Inside.Height - Style.LineHeight) / 2)));
        context.List.PopClip();
    }

    private void PaintText(in DrawContext context)
    {
        if (Text.Length == 0) context.Draw(Filled(ref _hint, PlaceholderStyle ?? Style, Placeholder), default);
        Rect caret = Block.CaretAt(_caret);
        _scrolled = Math.Clamp(_scrolled, caret.X - MathF.Max(0, Inside.Width), caret.X);

        DrawContext scrolled = context.Moved(new Vector2(-_scrolled, 0));
        if (IsFocused && Start < End)
        {
            float from = Block.CaretAt(Start).X;
            scrolled.Fill(caret with { X = from, Width = Block.CaretAt(End).X - from }, SelectionColor);
        }
        scrolled.Draw(Block, default);
        if (IsFocused && (int)((context.Now - _movedAt) / BlinkSeconds) % 2 == 0)
        {
            scrolled.Fill(caret with { Width = CaretWidth }, CaretColor);
        }
    }

    private bool Command(Key key)
    {
        Clipboard clipboard = Stage!.Platform.Clipboard;
        switch (key)
        {
            case Key.A:
                SelectAll();
                return true;
            case Key.C or Key.X:
                if (Start < End) clipboard.Text = Text[Start..End];
                if (Start < End && key == Key.X) Replace("");
                return true;
            case Key.V:
                return OnType(clipboard.Text);
            default:
                return false;
        }
    }

    /// <summary>Replaces the selection by this text, as far as <see cref="MaxLength"/> allows.</summary>
    private void Replace(string letters)
    {
        int room = Math.Max(0, MaxLength - Text.Length + End - Start);
        if (letters.Length > room) letters = letters[..(room > 0 && char.IsHighSurrogate(letters[room - 1]) ? room - 1 : room)];
        int caret = Start + letters.Length;
        Text = Text[..Start] + letters + Text[End..];
        MoveTo(Math.Min(caret, Text.Length), selects: false); // a listener may have changed the text
    }

    // Refuses line ends, direction marks and zero-width characters. A name made of them would be invisible.
    private static bool CanBeSeen(char letter) =>
        char.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format);

    private void MoveTo(int letter, bool selects)
    {
        _caret = letter;
        if (!selects) _anchor = letter;
        _movedAt = Now;
    }

    /// <summary>Returns the next position for the caret. Some characters, such as emoji, take two places in the string.</summary>
    private int Beside(int letter, int step)
    {
        letter = Math.Clamp(letter + step, 0, Text.Length);
        return letter > 0 && letter < Text.Length && char.IsLowSurrogate(Text[letter]) ? letter + step : letter;
    }

    private bool IsHeld(Key key) => Stage!.Input.IsHeld(key);

    private TextBlock Filled(ref TextBlock? block, TextStyle style, string text)
    {
        block ??= new TextBlock(Stage!.TextResources, style) { IsLiteral = true };
        block.Text = text;
        block.Style = style;
        return block;
    }
}
