/*
 * Checks a text field by simulated keys, letters, clicks and drags, mostly by comparing its text
 * afterwards. The constructor shows the field and taps it, so each test starts with an empty field
 * that has the keyboard focus. Key presses and typed letters are separate inputs, as from an
 * operating system: PressKeys gives commands and Type gives text. The helpers below add buttons,
 * combine a key with its letter, and find the place of a caret.
 */
using System.Numerics;

namespace engine.tests;

public sealed class TextFieldTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly TextField _field = new(new("PelundiRounded-SemiBold", 32, Color.Black)) { Width = 400, Height = 90 };

    public TextFieldTests()
    {
        _input = new InputSimulator(_testStage);
        _testStage.Add("screen").Add(new Canvas { Children = [_field] });
        _testStage.Step();
        // Needs the frame before it, which puts the field on the screen. Without the focus, typed
        // letters would not reach the field.
        _input.Tap(_field);
    }

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Typed_tags_are_plain_text()
    {
        _input.Type("Ayu <b>");

        Assert.Equal("Ayu <b>", _field.Text);
    }

    [Fact]
    public void Home_End_and_arrows_move_the_caret()
    {
        // Step by step, with | as the caret: "A|yu", "Ayu!|", "Ay|u!", "Ay-|u!".
        _input.Type("yu").PressKeys(Key.Home).Type("A").PressKeys(Key.End).Type("!").PressKeys(Key.Left, Key.Left).Type("-");

        Assert.Equal("Ay-u!", _field.Text);
    }

    [Fact]
    public void Backspace_and_Delete_remove_the_character_beside_the_caret()
    {
        _input.Type("xAyux").PressKeys(Key.Backspace, Key.Home, Key.Delete);

        Assert.Equal("Ayu", _field.Text);
    }

    [Fact]
    public void Held_Backspace_goes_on_removing_characters()
    {
        // The text is "SekarAyu" with the caret after "Sekar". Backspace has to remove five
        // letters within the second and then stop at the start, leaving what follows the caret.
        _input.Type("Ayu").PressKeys(Key.Home).Type("Sekar");

        // Pressed without a release, so the repetition comes from the time played.
        _testStage.Stage.Input.KeyDown(Key.Backspace);
        _testStage.Play(seconds: 1);

        Assert.Equal("Ayu", _field.Text);
    }

    [Fact]
    public void Typed_text_replaces_the_selection()
    {
        _input.Type("Pelundi raya").PressKeyCombination(Key.Shift, Key.Home).Type("Desa");

        Assert.Equal("Desa", _field.Text);
    }

    [Fact]
    public void Selected_text_can_be_copied_and_pasted()
    {
        _input.Type("Desa").PressKeyCombination(Key.Control, Key.A).PressKeyCombination(Key.Control, Key.C);
        // End drops the selection first; otherwise the pasted text would replace the selected one,
        // and "Desa" would remain.
        _input.PressKeys(Key.End).PressKeyCombination(Key.Control, Key.V);

        Assert.Equal("DesaDesa", _field.Text);
    }

    [Fact]
    public void Selected_text_can_be_cut()
    {
        // The second combination extends the selection of the first, although Shift was released
        // in between.
        _input.Type("Desa").PressKeyCombination(Key.Shift, Key.Left).PressKeyCombination(Key.Shift, Key.Left);
        _input.PressKeyCombination(Key.Control, Key.X);

        Assert.Equal("De", _field.Text);
        Assert.Equal("sa", _testStage.Stage.Platform.Clipboard.Text);
    }

    [Fact]
    public void Click_sets_the_caret()
    {
        _input.Type("satu dua");

        PointAtCaret(index: "satu".Length).Press().Release().Type(",");

        Assert.Equal("satu, dua", _field.Text);
    }

    [Fact]
    public void Drag_selects_text()
    {
        _input.Type("satu dua");

        PointAtCaret(index: 0).Press();
        // The pointer moves here with the button still down, which selects the first four
        // characters; the typed word replaces them.
        PointAtCaret(index: "satu".Length).Release().Type("dua");

        Assert.Equal("dua dua", _field.Text);
    }

    [Fact]
    public void Text_beyond_the_maximum_length_is_dropped()
    {
        _field.MaxLength = 5;

        _input.Type("Kenanga");

        Assert.Equal("Kenan", _field.Text);
    }

    /// <summary>An emoji consists of two <c>char</c>s. Half of one would be shown as a box.</summary>
    [Theory]
    [InlineData(4, "Mel")]
    [InlineData(5, "Mel😀")]
    public void Maximum_length_never_cuts_an_emoji_in_half(int maxLength, string text)
    {
        _field.MaxLength = maxLength;
        // "Mel" takes three chars and the emoji two. With a maximum of 4, the emoji is dropped as
        // a whole, and the "a" after it does not take the free place: the text ends at the cut.
        _input.Type("Mel😀ati");
        Assert.Equal(text, _field.Text);
    }

    [Fact]
    public void Backspace_removes_a_whole_emoji()
    {
        _input.Type("Mel😀").PressKeys(Key.Backspace);
        Assert.Equal("Mel", _field.Text);
    }

    [Fact]
    public void Text_field_without_focus_takes_no_letters()
    {
        // The point is far outside the field, with no other element there, so the click takes the
        // focus away.
        _input.PointAt(new Vector2(1000, 1000)).Press().Release().Type("x");

        Assert.Equal("", _field.Text);
    }

    [Fact]
    public void AltGr_types_letters_and_gives_no_commands()
    {
        _input.Type("M");
        // Windows reports AltGr as Control and Alt together. If that counted as Control+A, "M"
        // would be selected and the next letter would replace it.
        _testStage.Stage.Input.KeyDown(Key.Control);
        _testStage.Stage.Input.KeyDown(Key.Alt);
        _input.PressKeys(Key.A).Type("ą");

        Assert.Equal("Mą", _field.Text);
    }

    [Theory]
    [InlineData(Key.E, Key.N)]
    [InlineData(Key.Enter, Key.E)]
    public void Key_that_focuses_text_field_types_no_letter_but_the_next_one_does(Key focusKey, Key nextKey)
    {
        AddButton(y: 200, clicked: () => _testStage.Stage.Input.Focused = _field);
        _input.PressKeys(Key.Tab);

        // The key presses the button, which focuses the field before the letter of the same key
        // arrives. That letter must be swallowed.
        TypeByKey(focusKey);
        Assert.Equal("", _field.Text);

        // Enter brings no letter of its own, so the field must not go on waiting for one and
        // swallow the first letter of the next key instead.
        TypeByKey(nextKey);
        Assert.Equal($"{nextKey}", _field.Text);
    }

    /// <summary>As when saving before sleep: the name field is prefilled, and the key that has opened it also saves.</summary>
    [Fact]
    public void Key_that_focused_a_prefilled_text_field_confirms_until_text_is_typed()
    {
        int savedCount = 0;
        AddButton(y: 200, clicked: () => _testStage.Stage.Input.Focused = _field);
        AddButton(y: 400, clicked: () => savedCount++, shortcut: Key.Enter);
        _field.Text = "Hari 3";
        _field.SelectAll();
        _input.PressKeys(Key.Tab);

        TypeByKey(Key.E);
        Assert.True(_field.IsFocused);

        _testStage.Play(seconds: 0.5f);
        // With nothing typed yet, E does what Enter would do and triggers the button that has
        // Enter as its shortcut.
        TypeByKey(Key.E);
        Assert.Equal(1, savedCount);

        _testStage.Play(seconds: 0.5f);
        // N replaces the selected "Hari 3". From then on E is a letter too, so the count of saves
        // stays at 1.
        TypeByKey(Key.N);
        _testStage.Play(seconds: 0.5f);
        TypeByKey(Key.E);
        Assert.Equal("NE", _field.Text);
        Assert.Equal(1, savedCount);
    }

    [Theory]
    [InlineData("", "Ayu")]             // the clipboard is empty
    [InlineData("\u200B\u202E", "Ayu")]
    [InlineData(" ", "Ayu")]            // leading blanks are dropped
    [InlineData("\tD\r\ni", "Di")]
    public void Only_visible_letters_are_pasted(string clipboardText, string text)
    {
        _testStage.Stage.Platform.Clipboard.Text = clipboardText;

        // All is selected before pasting. If no visible letter is left of the clipboard's text,
        // nothing is pasted and the selection must survive; otherwise it is replaced.
        _input.Type("Ayu").PressKeyCombination(Key.Control, Key.A).PressKeyCombination(Key.Control, Key.V);

        Assert.Equal(text, _field.Text);
    }

    [Fact]
    public void Click_on_a_background_element_keeps_the_text_field_focused()
    {
        // The negative order puts the fill behind the field. Unlike a click on empty space, a
        // click on it leaves the focus where it is.
        Element background = new Fill(Color.White) { Order = -1 };
        _field.Canvas!.Root.Add(background);
        _testStage.Step();

        _input.PointAt(new Vector2(1000, 1000)).Press().Release().Type("Ayu");

        Assert.Equal("Ayu", _field.Text);
    }

    [Fact]
    public void Text_field_too_narrow_for_a_character_logs_no_error()
    {
        // Padding takes at least 40 of the 50 units, which leaves too little for a letter of size
        // 32.
        _field.Padding = 40;
        _field.Width = 50;

        _input.Type("Ayu");

        Assert.Empty(_testStage.LoggedErrors);
    }

    [Fact]
    public void Text_field_recolors_existing_text()
    {
        _input.Type("Ayu");
        _field.Style = _field.Style with { Color = new Color(1, 0, 0) };
        // Vertices get their color when they are drawn, so a frame has to pass after the change of
        // style.
        _testStage.Step();

        const uint red = 0xFF0000FF; // as alpha, blue, green, red
        Assert.Contains(_testStage.Stage.Frame.Screen.Vertices.ToArray(), vertex => vertex.Color == red);
    }

    private void AddButton(float y, Action clicked, Key? shortcut = null)
    {
        // The canvas can't be null, as the constructor has put the field into one. Buttons at 200
        // or below stay clear of the field, which is 90 high.
        _field.Canvas!.Root.Add(new Button { Width = 200, Height = 100, Y = y, Clicked = clicked, Shortcut = shortcut });
        _testStage.Step();
    }

    /// <summary>Presses a key and types its letter, if it has one, as an operating system reports it.</summary>
    private void TypeByKey(Key key)
    {
        _testStage.Stage.Input.KeyDown(key);
        // The name of the key serves as its letter, so this suits keys such as E and N, and gives
        // capitals. Enter would type its whole name.
        if (key != Key.Enter) _input.Type($"{key}");
        _testStage.Stage.Input.KeyUp(key);
    }

    /// <summary>Points at the position before this character of the current text.</summary>
    private InputSimulator PointAtCaret(int index)
    {
        // Measures the same text in the same style in a block of its own. The position of the
        // field isn't added, so this fits a field at the left edge of the window whose text is not
        // scrolled.
        var block = new TextBlock(_testStage.Stage.TextResources, _field.Style) { Text = _field.Text };
        return _input.PointAt(new Vector2(_field.Padding.Left + block.CaretAt(index).X, _field.Size.Y / 2));
    }
}
