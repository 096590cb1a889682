/*
 * Checks the chained style calls of UI elements, the snapshots that carry a style from one element
 * to another, and the offsets that place an element on the screen. Style tests compare properties
 * directly, while the offset tests add a canvas to the stage and step it once, because Bounds is
 * read after layout.
 */
namespace userInterface.tests;

public sealed class StyleTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly Image _image = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Style_is_set_by_chained_calls_and_copied_to_another_element()
    {
        _image.Tint = Color.Black;
        // The second Padding call names only top and right, so left and bottom keep the 4 from the
        // first: left 4, top 9, right 0, bottom 4.
        Image returned = _image.Fill()
            .Padding(4)
            .Padding(top: 9, right: 0)
            .Margin(left: 2)
            .PickingMode(false)
            .Show(false)
            .AddClass("panel");
        Assert.Same(_image, returned);
        Assert.False(_image.IsTouchable);
        StyleSnapshot style = _image.Capture();
        // Changing the source after the capture shows that the snapshot keeps its own values: the
        // copy below must still have the old padding and picture.
        _image.Padding(1).Source = null;

        Image other = new Image().Apply(style);
        Assert.Equal((new Edges(4, 9, 0, 4), new Edges(2, 0, 0, 0)), (other.Padding, other.Margin));
        Assert.True(other.Width.IsFill);
        Assert.False(other.IsVisible);
        Assert.Equal(Color.Black, other.Tint);
        Assert.Equal("ui/panel", other.Source?.Picture.Name);
    }

    [Fact]
    public void Copied_label_style_keeps_the_text()
    {
        var plain = new Label("Warteg", new TextStyle("PelundiRounded-SemiBold", 99, Color.Black));
        Label small = new Label("Kafe", plain.Style).AddClass("small").MaxWidth(300).WhiteSpace(false).Multiline(false);

        // The second Apply must leave the text style from the first one in place.
        plain.Apply(small.Capture()).Apply(_image.Capture()); // an image has no text style

        Assert.Equal("Warteg", plain.Text);
        Assert.Equal(small.Style, plain.Style);
        Assert.False(plain.Wraps);
        // Multiline(false) shows up as a limit of one line.
        Assert.Equal((300f, 1), (plain.MaxWidth, plain.MaxLines));
    }

    [Fact]
    public void Copied_button_style_includes_all_states()
    {
        Button main = new Button().Fill().AddClass("button-main");

        Button other = new Button().Apply(main.Capture());

        Assert.Equal(("ui/button-main", main.Look), (other.Look.Normal?.Picture.Name, other.Look));
    }

    [Theory]
    [InlineData(7, null, null, null, 100, 7)] // keeps its X
    [InlineData(null, 7, null, null, 100, 1080 - 10 - 7)]
    [InlineData(null, 7, 5, null, 5, 1080 - 10 - 7)]
    [InlineData(7, null, null, 5, 1920 - 10 - 5, 7)]
    public void Offsets_place_an_element_at_the_given_distance_from_the_edges(
        int? top, int? bottom, int? left, int? right, float x, float y)
    {
        // With a size of 10 on a 1920 by 1080 screen, bottom 7 gives Y = 1080 - 10 - 7 = 1063, and
        // right 5 gives X = 1920 - 10 - 5 = 1905. X starts at 100, which must survive when neither
        // left nor right is given.
        _image.Width = _image.Height = 10;
        _image.X = 100;
        _testStage.Add("screen").Add(new Canvas { Children = [_image.Offsets(top, bottom, left, right)] });
        _testStage.Step();

        Assert.Equal((x, y), (_image.Bounds.X, _image.Bounds.Y));
    }

    [Fact]
    public void Centered_element_with_top_offset_stays_centered_horizontally()
    {
        _image.Width = _image.Height = 10;
        var row = new Element { Width = 100, Height = 100, Align = Anchor.Center, Children = [_image] };
        _image.Offsets(top: 7);
        _testStage.Add("screen").Add(new Canvas { Children = [row] });
        _testStage.Step();

        // Horizontally (100 - 10) / 2 = 45 remains from the centering; vertically the offset 7
        // replaces it.
        Assert.Equal((45, 7), (_image.Bounds.X, _image.Bounds.Y));
    }
}
