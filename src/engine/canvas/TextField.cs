/*
 * Lets the player edit one line of text with keyboard, pointer and clipboard. The selection lies
 * between the caret and its anchor, both indices into the text; when they are equal, nothing is
 * selected. Typing, pasting and deleting go through ReplaceSelection, which assigns Text; its
 * setter moves the caret to the end and calls Changed. Painting scrolls the text just far enough
 * to show the caret, and OnTouch uses that offset to find the character under the pointer. Input
 * and painting need a stage.
 */
using System.Globalization;
using System.Numerics;

namespace engine;

/// <summary>Text field for a single line. The text is shown as it was typed, and never read as markup.</summary>
public class TextField(TextStyle style) : Widget
{
    // How long the caret is shown, and then hidden.
    private const double BlinkSeconds = 0.53;
    private const float CaretWidth = 3;
    private static readonly Color s_selectionColor = Color.Hex("#F4B44080");

    private TextBlock? _textBlock;
    private TextBlock? _placeholderBlock;
    private int _caret;
    private int _selectionAnchor; // where the selection began
    /// <summary>
    /// Set only while painting, so a touch is matched against the text as it was last drawn.
    /// </summary>
    private float _scrollOffset;
    /// <summary>
    /// The blinking restarts from here, so the caret stays visible while it is being moved.
    /// </summary>
    private double _lastCaretMoveTime;

    public TextStyle Style { get; set => SetField(ref field, value); } = style;
    public UIPicture? Background { get; set; }
    public UIPicture? FocusedBackground { get; set; }
    public Color CaretColor { get; set; } = Color.Black;

    /// <summary>Shown while the field is empty.</summary>
    public string Placeholder { get; set; } = "";
    public TextStyle? PlaceholderStyle { get; set; }

    /// <summary>Limit for what the player types or pastes. A longer <see cref="Text"/> that the game sets is kept.</summary>
    public int MaxLength { get; set; } = int.MaxValue;
    /// <summary>
    /// Called for changes by the game as well as by the player. During the call, the caret is at
    /// the end of the text.
    /// </summary>
    public Action<string>? Changed { get; set; }

    public string Text
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // Comes before the listener is called, because the old caret may lie beyond the end of
            // a shorter text.
            MoveCaretTo(value.Length, extendsSelection: false);
            Changed?.Invoke(value);
        }
    } = "";

    private int SelectionStart => Math.Min(_caret, _selectionAnchor);
    private int SelectionEnd => Math.Max(_caret, _selectionAnchor);
    private bool HasSelection => _caret != _selectionAnchor;
    /// <summary>
    /// Every read passes on the current text and style, so no setter has to update the block.
    /// </summary>
    private TextBlock TextBlock => UpdateTextBlock(ref _textBlock, Style, Text);
    private Rect ContentBounds => new(Padding.TopLeft, Size - Padding.Size);

    /// <summary>Selects the whole text, so that typing replaces it.</summary>
    public void SelectAll()
    {
        MoveCaretTo(0, extendsSelection: false);
        MoveCaretTo(Text.Length, extendsSelection: true);
    }

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is not (TouchKind.Press or TouchKind.DragStart or TouchKind.Drag)) return false;

        bool isPress = touch.Kind == TouchKind.Press;
        if (isPress) Stage!.Input.Focused = this;
        Vector2 point = touch.Point - Padding.TopLeft + new Vector2(_scrollOffset, 0);
        // A press drops the old selection unless Shift is held, and a drag extends from there.
        // With Y at 0, a pointer that strays above or below the line still finds its character.
        MoveCaretTo(TextBlock.CharacterAt(point with { Y = 0 }), extendsSelection: !isPress || IsHeld(Key.Shift));
        return true;
    }

    protected internal override bool OnKey(Key key)
    {
        if (IsHeld(Key.Control) && !IsHeld(Key.Alt) && HandleEditingShortcut(key)) return true; // Control and Alt together are AltGr

        // Without Shift, an arrow key first collapses a selection to its edge: with 1 to 4
        // selected, Left goes to 1 and Right to 4.
        bool extendsSelection = IsHeld(Key.Shift), clearsSelection = HasSelection && !extendsSelection;
        switch (key)
        {
            case Key.Left:
                MoveCaretTo(clearsSelection ? SelectionStart : AdjacentPosition(_caret, -1), extendsSelection);
                return true;
            case Key.Right:
                MoveCaretTo(clearsSelection ? SelectionEnd : AdjacentPosition(_caret, 1), extendsSelection);
                return true;
            case Key.Home:
                MoveCaretTo(0, extendsSelection);
                return true;
            case Key.End:
                MoveCaretTo(Text.Length, extendsSelection);
                return true;
            case Key.Backspace or Key.Delete:
                // Selects the neighbouring character, so that one path deletes both cases. At the
                // end of the text in that direction, the selection stays empty and nothing
                // changes.
                if (!HasSelection) _selectionAnchor = AdjacentPosition(_caret, key == Key.Delete ? 1 : -1);
                ReplaceSelection("");
                return true;
            default:
                return key is Key.Space or (>= Key.A and <= Key.D9); // also reported as text, to OnTextInput
        }
    }

    protected internal override bool OnTextInput(string text)
    {
        text = string.Concat(text.Where(IsVisibleCharacter));
        // Drops spaces at the start: the space bar that has advanced a dialogue may still be held down.
        if (SelectionStart == 0) text = text.TrimStart();
        // If nothing is left after filtering, the selection is kept instead of being deleted.
        if (text.Length > 0) ReplaceSelection(text);
        return true;
    }

    protected internal override void OnFocusChanged() => _lastCaretMoveTime = Now;

    protected override Vector2 MeasureContent(Vector2 availableSize)
    {
        // The width is 0 so that the field doesn't grow with its text; it comes from the
        // background or the layout.
        Vector2 textSize = new(0, Style.LineHeight);
        return Background is null ? textSize : Vector2.Max(textSize, Background.Size - Padding.Size);
    }

    protected override void Paint(in DrawContext context)
    {
        var bounds = new Rect(default, Size);
        UIPicture? background = IsFocused && FocusedBackground is not null ? FocusedBackground : Background;
        if (background is not null) context.Draw(background, bounds);

        // The clip is wider by one caret on each side, since a caret at the right edge is drawn
        // just beyond the content.
        context.List.PushClip(context.WindowBounds(ContentBounds.Inset(-CaretWidth)));
        PaintText(context.Moved(new Vector2(Padding.Left, Padding.Top + (ContentBounds.Height - Style.LineHeight) / 2)));
        context.List.PopClip();
    }

    private void PaintText(in DrawContext context)
    {
        if (Text.Length == 0) context.Draw(UpdateTextBlock(ref _placeholderBlock, PlaceholderStyle ?? Style, Placeholder), default);
        Rect caret = TextBlock.CaretAt(_caret);
        // Moves only if the caret would be out of view: with a width of 200 and the caret at 260,
        // an offset of 0 becomes 60. The inner maximum keeps the lower limit from exceeding the
        // upper one, for which Math.Clamp would throw.
        _scrollOffset = Math.Clamp(_scrollOffset, caret.X - MathF.Max(0, ContentBounds.Width), caret.X);

        DrawContext scrolledContext = context.Moved(new Vector2(-_scrollOffset, 0));
        if (IsFocused && HasSelection)
        {
            float selectionX = TextBlock.CaretAt(SelectionStart).X;
            scrolledContext.Fill(caret with { X = selectionX, Width = TextBlock.CaretAt(SelectionEnd).X - selectionX }, s_selectionColor);
        }
        scrolledContext.Draw(TextBlock, default);
        // Even intervals show the caret, odd ones hide it: 0.6 seconds after a move is interval 1,
        // so hidden; 1.1 seconds is interval 2, so shown.
        bool isCaretShown = IsFocused && (int)((context.Now - _lastCaretMoveTime) / BlinkSeconds) % 2 == 0;
        if (isCaretShown) scrolledContext.Fill(caret with { Width = CaretWidth }, CaretColor);
    }

    private bool HandleEditingShortcut(Key key)
    {
        Clipboard clipboard = Stage!.Platform.Clipboard;
        switch (key)
        {
            case Key.A:
                SelectAll();
                return true;
            case Key.C or Key.X:
                // Without a selection, the clipboard keeps its content.
                if (HasSelection) clipboard.Text = Text[SelectionStart..SelectionEnd];
                if (HasSelection && key == Key.X) ReplaceSelection("");
                return true;
            case Key.V:
                // Pasted text takes the path of typed text, so the same filter and length limit
                // apply.
                return OnTextInput(clipboard.Text);
            default:
                return false;
        }
    }

    /// <summary>Replaces the selection by this text, as far as <see cref="MaxLength"/> allows.</summary>
    private void ReplaceSelection(string text)
    {
        // Selected characters make room: a limit of 10 with 9 characters, 3 of them selected,
        // leaves 4. It would be negative if the game has set a longer text. Subtracting the length
        // first keeps the default limit from overflowing.
        int freeLength = Math.Max(0, MaxLength - Text.Length + SelectionEnd - SelectionStart);
        if (text.Length > freeLength)
        {
            // A cut between the two halves of a surrogate pair would leave a broken character, so
            // the first half is dropped too.
            bool splitsCharacter = freeLength > 0 && char.IsHighSurrogate(text[freeLength - 1]);
            text = text[..(splitsCharacter ? freeLength - 1 : freeLength)];
        }
        // Computed before Text is assigned, because the setter moves both caret and anchor.
        int caret = SelectionStart + text.Length;
        Text = Text[..SelectionStart] + text + Text[SelectionEnd..];
        MoveCaretTo(Math.Min(caret, Text.Length), extendsSelection: false); // a listener may have changed the text
    }

    // Refuses line ends, direction marks and zero-width characters. A name made of them would be invisible.
    private static bool IsVisibleCharacter(char character) =>
        char.GetUnicodeCategory(character) is not (UnicodeCategory.Control or UnicodeCategory.Format);

    /// <summary>
    /// The position isn't clamped here; callers pass one from 0 to the length of the text.
    /// </summary>
    private void MoveCaretTo(int position, bool extendsSelection)
    {
        _caret = position;
        if (!extendsSelection) _selectionAnchor = position;
        _lastCaretMoveTime = Now;
    }

    /// <summary>Returns the next position for the caret. Some characters, such as emoji, take up two <c>char</c>s.</summary>
    private int AdjacentPosition(int position, int step)
    {
        // If the step lands inside a surrogate pair, it goes one further: with such a pair at 1
        // and 2, Right from 1 leads to 3, and Left from 3 back to 1.
        position = Math.Clamp(position + step, 0, Text.Length);
        return position > 0 && position < Text.Length && char.IsLowSurrogate(Text[position]) ? position + step : position;
    }

    private bool IsHeld(Key key) => Stage!.Input.IsHeld(key);

    /// <summary>
    /// Creates the block on first use, when the stage is known, and then reuses it. The text and
    /// the placeholder each have their own.
    /// </summary>
    private TextBlock UpdateTextBlock(ref TextBlock? block, TextStyle style, string text)
    {
        block ??= new TextBlock(Stage!.TextResources, style) { IsLiteral = true };
        block.Text = text;
        block.Style = style;
        return block;
    }
}
