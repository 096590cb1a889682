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
        _input.Tap(_field);
    }

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Keys_edit_text_at_the_caret()
    {
        _input.Type("Ayx").PressKeys(Key.Backspace).Type("u <b>");
        Assert.Equal("Ayu <b>", _field.Text);

        _input.PressKeys(Key.Home, Key.Delete).Type("B").PressKeys(Key.End, Key.Left, Key.Left, Key.Left, Key.Left).Type("!");
        Assert.Equal("Byu! <b>", _field.Text);

        _testStage.Stage.Input.KeyDown(Key.Backspace);
        _testStage.Play(seconds: 1);
        Assert.Equal(" <b>", _field.Text);
    }

    [Fact]
    public void Selected_text_is_replaced_copied_and_cut()
    {
        _input.Type("Pelundi raya").PressKeyCombination(Key.Shift, Key.Home).Type("Desa");
        Assert.Equal("Desa", _field.Text);

        _input.PressKeyCombination(Key.Control, Key.A).PressKeyCombination(Key.Control, Key.C).PressKeys(Key.End)
            .PressKeyCombination(Key.Control, Key.V);
        Assert.Equal("DesaDesa", _field.Text);

        _input.PressKeyCombination(Key.Shift, Key.Left).PressKeyCombination(Key.Shift, Key.Left).PressKeyCombination(Key.Control, Key.X);
        Assert.Equal("DesaDe", _field.Text);
        Assert.Equal("sa", _testStage.Stage.Platform.Clipboard.Text);
    }

    [Fact]
    public void A_click_sets_the_caret_and_a_drag_selects()
    {
        _input.Type("satu dua");
        float CaretX(int index) =>
            _field.Padding.Left + new TextBlock(_testStage.Stage.TextResources, _field.Style) { Text = "satu dua" }.CaretAt(index).X;

        _input.PointAt(new Vector2(CaretX(4), 45)).Press().Release().Type(",");
        Assert.Equal("satu, dua", _field.Text);

        _input.PointAt(new Vector2(CaretX(0), 45)).Press().PointAt(new Vector2(CaretX(4), 45)).Release().Type("dua");
        Assert.Equal("dua, dua", _field.Text);
    }

    [Fact]
    public void Text_field_respects_its_maximum_length_and_takes_no_letters_without_focus()
    {
        _field.MaxLength = 5;
        _input.Type("Kenanga").PressKeyCombination(Key.Control, Key.A).Type("Me\nl😀ati");
        Assert.Equal("Mel😀", _field.Text);

        _input.PressKeys(Key.Backspace);
        Assert.Equal("Mel", _field.Text);

        _input.PointAt(new Vector2(1000, 1000)).Press().Release().Type("x");
        Assert.Equal("Mel", _field.Text);
    }

    [Fact]
    public void AltGr_types_letters_and_gives_no_commands()
    {
        _input.Type("M");
        _testStage.Stage.Input.KeyDown(Key.Control);
        _testStage.Stage.Input.KeyDown(Key.Alt);
        _input.PressKeys(Key.A).Type("ą");

        Assert.Equal("Mą", _field.Text);
    }

    [Theory]
    [InlineData(Key.E, Key.N)]
    [InlineData(Key.Enter, Key.E)] // Enter, then a letter at once
    public void Key_that_focuses_text_field_types_no_letter(Key focusKey, Key nextKey)
    {
        var button = new Button { Width = 200, Height = 100, Y = 200, Clicked = () => _testStage.Stage.Input.Focused = _field };
        _field.Canvas!.Root.Add(button);
        _testStage.Step();
        _input.PressKeys(Key.Tab);

        foreach (Key key in (ReadOnlySpan<Key>)[focusKey, nextKey])
        {
            _testStage.Stage.Input.KeyDown(key);
            _input.Type($"{key}");
            _testStage.Stage.Input.KeyUp(key);
        }
        Assert.Equal($"{nextKey}", _field.Text);
    }

    /// <summary>As when saving before sleep: the name field is prefilled, and the key that has opened it also saves.</summary>
    [Fact]
    public void Key_that_focused_a_prefilled_text_field_confirms_until_text_is_typed()
    {
        int confirmed = 0;
        var slot = new Button { Width = 200, Height = 100, Y = 200, Clicked = () => _testStage.Stage.Input.Focused = _field };
        _field.Canvas!.Root.Add(slot);
        _field.Canvas.Root.Add(new Button { Width = 200, Height = 100, Y = 400, Clicked = () => confirmed++, Shortcut = Key.Enter });
        _field.Text = "Hari 3";
        _field.SelectAll();
        _testStage.Step();
        _input.PressKeys(Key.Tab);

        foreach (Key key in (ReadOnlySpan<Key>)[Key.E, Key.E, Key.N, Key.E])
        {
            _testStage.Stage.Input.KeyDown(key);
            _input.Type($"{key}");
            _testStage.Stage.Input.KeyUp(key);
            _testStage.Play(seconds: 0.5f);
        }
        Assert.Equal((1, "NE"), (confirmed, _field.Text));
    }

    [Theory]
    [InlineData("", "Ayu")]             // the clipboard is empty
    [InlineData("\u200B\u202E", "Ayu")]
    [InlineData(" ", "Ayu")]            // leading blanks are dropped
    [InlineData("\tD\r\ni", "Di")]
    public void Only_visible_letters_are_pasted(string clipboardText, string text)
    {
        _testStage.Stage.Platform.Clipboard.Text = clipboardText;

        _input.Type("Ayu").PressKeyCombination(Key.Control, Key.A).PressKeyCombination(Key.Control, Key.V);

        Assert.Equal(text, _field.Text);
    }

    [Fact]
    public void Click_on_a_background_element_keeps_the_text_field_focused()
    {
        Element background = new Fill(Color.White) { Order = -1 };
        _field.Canvas!.Root.Add(background);
        _testStage.Step();

        _input.PointAt(new Vector2(1000, 1000)).Press().Release().Type("Ayu");

        Assert.Equal("Ayu", _field.Text);
    }

    [Fact]
    public void Text_field_too_narrow_for_a_character_logs_no_error()
    {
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
        _testStage.Step();

        Assert.Contains(_testStage.Stage.Frame.Screen.Vertices.ToArray(), vertex => vertex.Color == 0xFF0000FF);
    }
}
