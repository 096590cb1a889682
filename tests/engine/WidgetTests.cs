using System.Numerics;

namespace engine.tests;

public sealed class WidgetTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly UIPicture _picture;
    private readonly List<string> _events = [];

    public WidgetTests()
    {
        _input = new InputSimulator(_testStage);
        _picture = _testStage.Stage.Pictures.Get("ui/slider-knob");
    }

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void A_slider_follows_the_pointer_and_the_arrows_in_whole_steps()
    {
        var slider = new Slider(_picture, _picture, _picture, min: 1, max: 11, step: 1)
        {
            Width = 500 + _picture.Size.X,
            Changed = value => _events.Add($"{value}"),
        };
        Show(slider);

        _input.Tap(slider).PressKeys(Key.Tab, Key.Right, Key.Right);
        _input.PointAt(slider).Press().PointAt(new Vector2(1900, 500)).Release();

        Assert.Equal(["6", "7", "8", "6", "11"], _events);
    }

    [Fact]
    public void Only_one_tab_is_open()
    {
        Switch[] tabs = [CreateSwitch(), CreateSwitch(), CreateSwitch()];
        Show(new Tabs { Children = tabs, Changed = chosen => _events.Add($"{chosen}") });
        Assert.True(tabs[0].IsOn);

        _input.Tap(tabs[2]).Tap(tabs[2]).Tap(tabs[1]);

        Assert.Equal(["2", "1"], _events);
        Assert.Equal([false, true, false], tabs.Select(tab => tab.IsOn));
    }

    [Fact]
    public void Long_list_creates_only_visible_rows()
    {
        var list = new VirtualList<int, Button>(() => new Button(), (row, item) => row.Clicked = () => _events.Add($"{item}"))
        {
            Items = [.. Enumerable.Range(0, 1000)],
            RowHeight = 90,
            Spacing = 10,
            Width = 400,
            Height = 500,
        };
        Show(list);
        Assert.InRange(list.Children.Count, 5, 7);

        _input.PointAt(new Vector2(200, 50)).Press().Release();
        list.Offset = 5000;
        _testStage.Step();
        _input.Press().Release();
        foreach (int other in (int[])[7, 8])
        {
            list.Items = [other];
            _testStage.Step();
            _input.Press().Release();
        }

        Assert.Equal(["0", "50", "7", "8"], _events);

        list.Items = [.. Enumerable.Range(0, 20)];
        list.Height = 1_000_000; // as in an extremely narrow window
        _testStage.Step();
        Assert.InRange(list.Children.Count, 20, 21);
    }

    [Fact]
    public void List_scrolls_by_wheel_drag_and_keys_without_clicking_its_buttons()
    {
        Button Row(int i) => new() { Width = 300, Height = 100, Clicked = () => _events.Add($"{i}") };
        Button[] rows = [.. Enumerable.Range(0, 20).Select(Row)];
        var list = new ScrollArea { Width = 300, Height = 500, Children = [new Column { Children = rows }] };
        Show(list);

        _input.PointAt(rows[2]).Scroll(-1);
        _testStage.Play(seconds: 1);
        float wheeled = list.Offset;
        Assert.True(wheeled > 50);

        _input.PointAt(new Vector2(100, 400)).Press().PointAt(new Vector2(105, 300)).PointAt(new Vector2(105, 250));
        Assert.Equal(wheeled + 150, list.Offset, 0.1f);
        _testStage.Play(seconds: 0.1f); // a pause before the release: no fling
        _input.Release();
        _testStage.Play(seconds: 1);
        Assert.Equal(wheeled + 150, list.Offset, 0.1f);

        _input.Press().PointAt(new Vector2(105, 200)).PointAt(new Vector2(105, 150)).Release();
        _testStage.Play(seconds: 1);
        Assert.True(list.Offset > wheeled + 300); // a quick drag flings the list

        Assert.Empty(_events);

        float before = list.Offset;
        _input.Press().Scroll(-1);
        _testStage.Play(seconds: 1);
        Assert.Equal(before, list.Offset); // no scrolling while a button is pressed
        _input.Release();

        rows[0].IsVisible = rows[1].IsVisible = false;
        _input.Scroll(-100);
        _testStage.Play(seconds: 1);
        Assert.Equal(1300, list.Offset);
        _input.Scroll(-100).Scroll(1);
        _testStage.Play(seconds: 1);
        Assert.Equal(1300 - wheeled, list.Offset, 0.1f); // extra wheel steps at the end don't count
        list.ScrollToEnd();
        _testStage.Step();
        Assert.Equal(1300, list.Offset);

        list.Offset = 0;
        _input.PressKeys(Key.Tab, Key.Down, Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        _testStage.Play(seconds: 1);
        Assert.Equal(200, list.Offset, 0.1f); // the seventh row is fully visible
        _input.PressKeys(Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Up);
        _testStage.Play(seconds: 1);
        Assert.Equal(0, list.Offset, 0.1f);
    }

    [Fact]
    public void Scroll_bar_works_by_drag_click_and_keys()
    {
        var list = new ScrollArea { Width = 300, Height = 500, Children = [new Element { Width = 300, Height = 2500 }] };
        var bar = new ScrollBar(list, _picture, _picture) { X = 400, Width = 20, Height = 500 };
        var barOfShortList = new ScrollBar(new ScrollArea(), _picture, _picture) { X = 700, Width = 20, Height = 500 };
        Element[] elements = [CreateButton("row", 200), list, bar, barOfShortList];
        Show(new Window(_events) { Width = Length.Fill, Height = Length.Fill, Children = elements });

        _input.PointAt(new Vector2(410, 50)).Press().PointAt(new Vector2(410, 250));
        Assert.Equal(1000, list.Offset, 0.1f);
        _input.Release().PointAt(new Vector2(410, 450)).Press().Release();
        Assert.Equal(2000, list.Offset, 0.1f);
        _input.PressKeys(Key.PageUp, Key.PageUp, Key.PageUp, Key.PageDown);
        _testStage.Play(seconds: 1);
        Assert.Equal(1200, list.Offset, 0.1f);

        _input.PointAt(new Vector2(385, 350)).Press().Release(); // just beside the thin bar
        Assert.Equal(1500, list.Offset, 0.1f);
        list.IsVisible = false;
        _testStage.Step();
        _input.Press().Release().PressKeys(Key.PageUp);
        Assert.Equal(["row"], _events);
    }

    [Fact]
    public void Cut_out_mask_leaves_only_the_button_in_its_hole_usable()
    {
        Button free = CreateButton("free", 100), covered = CreateButton("covered", 500);
        Show(new Element { Width = Length.Fill, Height = Length.Fill, Children = [free, covered] });
        var darkness = new Fill(Color.Black.Fade(0.5f));
        var overlay = new Mask { IsCutOut = true, Width = Length.Fill, Height = Length.Fill, Children = [darkness] };
        Show(overlay);
        overlay.ShapeBounds = free.BoundsIn(overlay);

        _input.Tap(free).Tap(covered).PressKeys(Key.Tab, Key.Tab, Key.Enter);

        Assert.Equal(["free", "free"], _events);
    }

    private Button CreateButton(string name, float x) =>
        new() { X = x, Y = 300, Width = 200, Height = 100, Clicked = () => _events.Add(name) };

    private static Switch CreateSwitch() => new() { Width = 140, Height = 90 };

    private void Show(Element element)
    {
        _testStage.Add("screen").Add(new Canvas { Children = [element] });
        _testStage.Step();
    }

    /// <summary>Receives the clicks that none of its children has handled.</summary>
    private sealed class Window(List<string> events) : Element
    {
        public override bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click) events.Add("window");
            return false;
        }
    }
}
