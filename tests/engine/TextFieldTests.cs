using System.Numerics;

namespace engine.tests;

public sealed class TextFieldTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly TextField _field = new(new("PelundiRounded-SemiBold", 32, Color.Black)) { Width = 400, Height = 90 };

    public TextFieldTests()
    {
        _hand = new Hand(_quiet);
        _quiet.Add("screen").Add(new Canvas { Children = [_field] });
        _quiet.Step();
        _hand.Tap(_field);
    }

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Keys_edit_text_at_the_caret()
    {
        _hand.Type("Ayx").Strike(Key.Backspace).Type("u <b>");
        Assert.Equal("Ayu <b>", _field.Text);

        _hand.Strike(Key.Home, Key.Delete).Type("B").Strike(Key.End, Key.Left, Key.Left, Key.Left, Key.Left).Type("!");
        Assert.Equal("Byu! <b>", _field.Text);

        _quiet.Stage.Input.KeyDown(Key.Backspace);
        _quiet.Play(seconds: 1);
        Assert.Equal(" <b>", _field.Text);
    }

    [Fact]
    public void Selected_text_is_replaced_copied_and_cut()
    {
        _hand.Type("Pelundi raya").StrikeWith(Key.Shift, Key.Home).Type("Desa");
        Assert.Equal("Desa", _field.Text);

        _hand.StrikeWith(Key.Control, Key.A).StrikeWith(Key.Control, Key.C).Strike(Key.End).StrikeWith(Key.Control, Key.V);
        Assert.Equal("DesaDesa", _field.Text);

        _hand.StrikeWith(Key.Shift, Key.Left).StrikeWith(Key.Shift, Key.Left).StrikeWith(Key.Control, Key.X);
        Assert.Equal("DesaDe", _field.Text);
        Assert.Equal("sa", _quiet.Stage.Platform.Clipboard.Text);
    }

    [Fact]
    public void A_click_sets_the_caret_and_a_drag_selects()
    {
        _hand.Type("satu dua");
        float Letter(int index) =>
            _field.Padding.Left + new TextBlock(_quiet.Stage.TextResources, _field.Style) { Text = "satu dua" }.CaretAt(index).X;

        _hand.PointAt(new Vector2(Letter(4), 45)).Press().Release().Type(",");
        Assert.Equal("satu, dua", _field.Text);

        _hand.PointAt(new Vector2(Letter(0), 45)).Press().PointAt(new Vector2(Letter(4), 45)).Release().Type("dua");
        Assert.Equal("dua, dua", _field.Text);
    }

    [Fact]
    public void Text_field_respects_its_maximum_length_and_takes_no_letters_without_focus()
    {
        _field.MaxLength = 5;
        _hand.Type("Kenanga").StrikeWith(Key.Control, Key.A).Type("Me\nl😀ati");
        Assert.Equal("Mel😀", _field.Text);

        _hand.Strike(Key.Backspace);
        Assert.Equal("Mel", _field.Text);

        _hand.PointAt(new Vector2(1000, 1000)).Press().Release().Type("x");
        Assert.Equal("Mel", _field.Text);
    }

    [Fact]
    public void AltGr_types_letters_and_gives_no_commands()
    {
        _hand.Type("M");
        _quiet.Stage.Input.KeyDown(Key.Control);
        _quiet.Stage.Input.KeyDown(Key.Alt);
        _hand.Strike(Key.A).Type("ą");

        Assert.Equal("Mą", _field.Text);
    }

    [Theory]
    [InlineData(Key.E, Key.N)]
    [InlineData(Key.Enter, Key.E)] // Enter, then a letter at once
    public void Key_that_focuses_text_field_types_no_letter(Key rename, Key letter)
    {
        var button = new Button { Width = 200, Height = 100, Y = 200, Clicked = () => _quiet.Stage.Input.Focused = _field };
        _field.Canvas!.Root.Add(button);
        _quiet.Step();
        _hand.Strike(Key.Tab);

        foreach (Key key in (ReadOnlySpan<Key>)[rename, letter])
        {
            _quiet.Stage.Input.KeyDown(key);
            _hand.Type($"{key}");
            _quiet.Stage.Input.KeyUp(key);
        }
        Assert.Equal($"{letter}", _field.Text);
    }

    /// <summary>As when saving before sleep: the name field is prefilled, and the key that has opened it also saves.</summary>
    [Fact]
    public void Key_that_focused_a_prefilled_text_field_confirms_until_text_is_typed()
    {
        int confirmed = 0;
        var slot = new Button { Width = 200, Height = 100, Y = 200, Clicked = () => _quiet.Stage.Input.Focused = _field };
        _field.Canvas!.Root.Add(slot);
        _field.Canvas.Root.Add(new Button { Width = 200, Height = 100, Y = 400, Clicked = () => confirmed++, Shortcut = Key.Enter });
        _field.Text = "Hari 3";
        _field.SelectAll();
        _quiet.Step();
        _hand.Strike(Key.Tab);

        foreach (Key key in (ReadOnlySpan<Key>)[Key.E, Key.E, Key.N, Key.E])
        {
            _quiet.Stage.Input.KeyDown(key);
            _hand.Type($"{key}");
            _quiet.Stage.Input.KeyUp(key);
            _quiet.Play(seconds: 0.5f);
        }
        Assert.Equal((1, "NE"), (confirmed, _field.Text));
    }

    [Theory]
    [InlineData("", "Ayu")]             // the clipboard is empty
    [InlineData("\u200B\u202E", "Ayu")]
    [InlineData(" ", "Ayu")]            // leading blanks are dropped
    [InlineData("\tD\r\ni", "Di")]
    public void Only_visible_letters_are_pasted(string copied, string text)
    {
        _quiet.Stage.Platform.Clipboard.Text = copied;

        _hand.Type("Ayu").StrikeWith(Key.Control, Key.A).StrikeWith(Key.Control, Key.V);

        Assert.Equal(text, _field.Text);
    }

    [Fact]
    public void Click_on_a_background_element_keeps_the_text_field_focused()
    {
        Element ground = new Fill(Color.White) { Order = -1 };
        _field.Canvas!.Root.Add(ground);
        _quiet.Step();

        _hand.PointAt(new Vector2(1000, 1000)).Press().Release().Type("Ayu");

        Assert.Equal("Ayu", _field.Text);
    }

    [Fact]
    public void Text_field_too_narrow_for_a_letter_causes_no_fault()
    {
        _field.Padding = 40;
        _field.Width = 50;

        _hand.Type("Ayu");

        Assert.Empty(_quiet.Faults);
    }

    [Fact]
    public void Text_field_recolours_existing_text()
    {
        _hand.Type("Ayu");
        _field.Style = _field.Style with { Color = new Color(1, 0, 0) };
        _quiet.Step();

        Assert.Contains(_quiet.Stage.Frame.Screen.Vertices.ToArray(), vertex => vertex.Color == 0xFF0000FF);
    }
}
