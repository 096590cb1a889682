using System.Numerics;

namespace engine.tests;

public sealed class LayoutTests : IDisposable
{
    // Of the column that `ShowColumn` creates.
    private const float Padding = 20, Spacing = 10;

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(1920, 1080, 1820, 40)]
    [InlineData(1280, 720, 1820, 40)]
    [InlineData(2560, 1080, 2460, 40)]    // wider: more room at the sides
    [InlineData(1024, 768, 1820, 40)]     // narrower: more room above and below
    public void Element_anchored_to_the_right_edge_stays_there_at_any_window_size(float width, float height, float x, float y)
    {
        _testStage.Stage.Frame.Size = new(width, height);
        Element coins = Show(new Element { Width = 80, Height = 40, Anchor = Anchor.TopRight, X = -20, Y = 40 });

        Assert.Equal(x, coins.Bounds.X, 0.01f);
        Assert.Equal(y, coins.Bounds.Y, 0.01f);
        Assert.True(Vector2.Transform(coins.Size, coins.ToWindow).X <= width);
    }

    [Fact]
    public void Row_shares_remaining_width_among_children_that_fill()
    {
        Element icon = Box(50), text = Box(10, fills: true), hidden = Box(400), more = Box(10, fills: true);
        hidden.IsVisible = false;
        Show(new Row { Width = 400, Height = 90, Padding = 10, Spacing = 15, Align = Anchor.Left, Children = [icon, text, hidden, more] });

        Assert.Equal(new Rect(10, 20, 50, 50), icon.Bounds);
        Assert.Equal(new Rect(75, 40, 150, 10), text.Bounds);
        Assert.Equal(new Rect(240, 40, 150, 10), more.Bounds);
    }

    [Fact]
    public void Column_is_as_large_as_its_content()
    {
        Element title = Box(100), text = Box(300);
        Column column = ShowColumn(title, text);

        var size = new Vector2(300 + 2 * Padding, 100 + Spacing + 300 + 2 * Padding);
        Assert.Equal(new Rect((new Vector2(1920, 1080) - size) / 2, size), column.Bounds);
        Assert.Equal(new Rect(Padding + 100, Padding, 100, 100), title.Bounds); // centred above the text
    }

    [Fact]
    public void Column_resizes_with_its_content()
    {
        Element title = Box(100), text = Box(300);
        Column column = ShowColumn(title, text);

        text.Height = 50;
        _testStage.Step();
        Assert.Equal(new Vector2(300 + 2 * Padding, 100 + Spacing + 50 + 2 * Padding), column.Size);

        text.IsVisible = false;
        _testStage.Step();
        Assert.Equal(new Vector2(100 + 2 * Padding), column.Size);
    }

    [Fact]
    public void Margin_keeps_neighboring_elements_at_a_distance()
    {
        Element first = Box(50), last = Box(50);
        last.Margin = new Edges(Left: 30, Top: 0, Right: 5, Bottom: 20);
        Element row = Show(new Row { Align = Anchor.Left, Children = [first, last] });

        Assert.Equal(new Vector2(135, 70), row.Size);
        Assert.Equal(new Rect(80, 0, 50, 50), last.Bounds);
    }

    [Fact]
    public void A_grid_has_equal_cells()
    {
        Element[] slots = [Box(128), Box(100), Box(128), Box(128)];
        Element grid = Show(new Grid { Columns = 3, Spacing = 16, Align = Anchor.Center, Children = slots });

        Assert.Equal(new Vector2(416, 272), grid.Size);
        Assert.Equal(new Rect(158, 14, 100, 100), slots[1].Bounds);
        Assert.Equal(new Rect(0, 144, 128, 128), slots[3].Bounds);
    }

    [Fact]
    public void Text_does_not_wrap_in_a_box_sized_to_fit_it()
    {
        var style = new TextStyle("PelundiRounded-SemiBold", 31.7f, Color.Black);
        Label[] labels = [.. Enumerable.Range(0, 200).Select(i => new Label($"Warung Bu Sari {i * 7919}", style))];
        Element Indented(Label label, int i) => new() { Padding = 0.1f + i * 0.37f, Children = [new Row { Children = [label] }] };
        Show(new Column { Children = [.. labels.Select(Indented)] });

        Assert.All(labels, label => Assert.Equal(style.LineHeight, label.Size.Y, 0.01f));
    }

    [Theory]
    [InlineData("Mau!", 40)]
    [InlineData("Mau! Aku bawa kelapa muda.", 30)]                            // fits into one line with small letters
    [InlineData("Mau! Aku bawa kelapa muda, dan topi untuk kita.", 60)]
    [InlineData("Mempertanggungjawabkan", 30, 2)]                             // two lines would split the word
    public void Long_text_uses_the_smaller_style(string text, float height, int linesBeforeShrink = 1)
    {
        TextStyle normalStyle = new("PelundiRounded-SemiBold", 32, Color.Black) { LineHeight = 40 };
        TextStyle smallStyle = normalStyle with { Size = 24, LineHeight = 30 };
        var label = new Label(text, normalStyle) { MaxWidth = 350, LongStyle = smallStyle, LinesBeforeShrink = linesBeforeShrink };
        Show(label);
        Assert.Equal(height, label.Size.Y);

        label.Text = "Mau!";
        _testStage.Step();
        Assert.Equal(normalStyle.LineHeight, label.Size.Y);
    }

    [Fact]
    public void Only_changed_elements_are_measured_again()
    {
        MeasuredElement still = new(), changing = new();
        Show(new Row { Children = [new Column { Children = [still] }, new Column { Children = [changing] }] });
        _testStage.Play(seconds: 0.5f);
        still.MeasureCount = changing.MeasureCount = 0;

        changing.Padding = 5;
        _testStage.Play(seconds: 0.5f);

        Assert.Equal(0, still.MeasureCount);
        Assert.Equal(1, changing.MeasureCount);
    }

    /// <summary>Shows a column in the middle of the screen.</summary>
    private Column ShowColumn(params Element[] children) =>
        Show(new Column { Padding = Padding, Spacing = Spacing, Anchor = Anchor.Center, Align = Anchor.Top, Children = children });

    private static Element Box(float side, bool fills = false) => new() { Width = fills ? Length.Fill : side, Height = side };

    private T Show<T>(T element) where T : Element
    {
        _testStage.Add("screen").Add(new Canvas { Children = [element] });
        _testStage.Step();
        return element;
    }

    private sealed class MeasuredElement : Element
    {
        public int MeasureCount { get; set; }

        protected override Vector2 MeasureContent(Vector2 availableSize)
        {
            MeasureCount++;
            return new Vector2(100);
        }
    }
}
