/*
 * Checks sliders, tabs, virtual lists and masks by simulated pointer and key input. Show puts an
 * element on a canvas and steps the stage, the input simulator then acts on it, and the callbacks
 * of the widgets append to _events. Tests compare that whole list, so a surplus, missing or
 * misplaced event fails them. After a later change to a list, a test has to step the stage itself
 * before the next input.
 */
using System.Numerics;

namespace engine.tests;

public sealed class WidgetTests : IDisposable
{
    // On the uppermost row of a list, in pixels.
    private static readonly Vector2 s_pointOnFirstRow = new(200, 50);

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
    public void A_slider_follows_the_pointer_in_whole_steps()
    {
        Slider slider = ShowSlider();

        // The slider runs from 1 to 11, so its middle is 6. The second point lies beyond its right
        // end, where the value stops at 11.
        _input.PointAt(slider).Press().PointAt(new Vector2(1900, 500)).Release();

        Assert.Equal(["6", "11"], _events); // the middle, and the maximum
    }

    [Fact]
    public void Arrow_keys_move_a_slider_by_a_step()
    {
        // The tap sets the slider to its middle value of 6, from which the keys then count.
        _input.Tap(ShowSlider()).PressKeys(Key.Tab, Key.Right, Key.Right, Key.Left);

        Assert.Equal(["6", "7", "8", "7"], _events);
    }

    [Fact]
    public void Only_one_tab_is_open()
    {
        Switch[] tabs = [CreateSwitch(), CreateSwitch(), CreateSwitch()];
        Show(new Tabs { Children = tabs, Changed = index => _events.Add($"{index}") });
        Assert.Equal([true, false, false], tabs.Select(tab => tab.IsOn));

        // The second tap hits the tab that is already open, so it must neither close it nor call
        // Changed.
        _input.Tap(tabs[2]).Tap(tabs[2]).Tap(tabs[1]);

        Assert.Equal(["2", "1"], _events);
        Assert.Equal([false, true, false], tabs.Select(tab => tab.IsOn));
    }

    [Fact]
    public void Long_list_creates_only_visible_rows()
    {
        VirtualList<int, Button> list = ShowVirtualList(itemCount: 1000);

        Assert.InRange(list.Children.Count, 5, 7); // rows of 100 in a height of 500
    }

    [Fact]
    public void List_higher_than_its_content_creates_one_row_per_item()
    {
        VirtualList<int, Button> list = ShowVirtualList(itemCount: 20);

        // Room for 10,000 rows of 100, but there are just 20 items to show.
        list.Height = 1_000_000; // as in an extremely narrow window
        _testStage.Step();

        Assert.InRange(list.Children.Count, 20, 21);
    }

    [Fact]
    public void Row_of_a_long_list_shows_another_item_after_scrolling()
    {
        VirtualList<int, Button> list = ShowVirtualList(itemCount: 1000);
        _input.PointAt(s_pointOnFirstRow).Press().Release();

        // With a row every 100 units, 5000 / 100 = 50 rows are scrolled past. The pointer stays
        // where it is, so the same spot now has to click item 50.
        list.Offset = 5000;
        _testStage.Step();
        _input.Press().Release();

        Assert.Equal(["item 0", "item 50"], _events);
    }

    [Fact]
    public void Row_shows_the_new_item_when_the_list_gets_other_items()
    {
        VirtualList<int, Button> list = ShowVirtualList(itemCount: 1000);
        _input.PointAt(s_pointOnFirstRow);

        // Two rounds, because from [7] to [8] neither the number of items nor the index of the row
        // changes; the row still has to be bound to the new item.
        foreach (int item in (int[])[7, 8])
        {
            list.Items = [item];
            _testStage.Step();
            _input.Press().Release();
        }

        Assert.Equal(["item 7", "item 8"], _events);
    }

    [Fact]
    public void Cut_out_mask_leaves_only_the_button_in_its_hole_usable_by_pointer_and_keys()
    {
        Button free = CreateButton("free", x: 100), covered = CreateButton("covered", x: 500);
        Show(new Element { Width = Length.Fill, Height = Length.Fill, Children = [free, covered] });
        var darkness = new Fill(Color.Black.Fade(0.5f));
        var overlay = new Mask { IsCutOut = true, Width = Length.Fill, Height = Length.Fill, Children = [darkness] };
        Show(overlay);
        // Set after Show, whose step lays out both elements; the bounds of the button within the
        // overlay depend on that layout.
        overlay.ShapeBounds = free.BoundsIn(overlay);

        _input.Tap(free).Tap(covered);
        Assert.Equal(["free"], _events);

        // As the covered button is left out of the key order, two presses of Tab still end on the
        // free one, and Enter clicks it again.
        _input.PressKeys(Key.Tab, Key.Tab, Key.Enter);
        Assert.Equal(["free", "free"], _events);
    }

    /// <summary>Shows a slider from 1 to 11 that records its values.</summary>
    private Slider ShowSlider()
    {
        // Adding the width of the picture leaves 500 units beside it, or 50 for each of the 10
        // steps.
        var slider = new Slider(_picture, _picture, _picture, min: 1, max: 11, step: 1)
        {
            Width = 500 + _picture.Size.X,
            Changed = value => _events.Add($"{value}"),
        };
        Show(slider);
        return slider;
    }

    /// <summary>Shows a list of numbered items, with a row every 100 units. A click on a row records its item.</summary>
    private VirtualList<int, Button> ShowVirtualList(int itemCount)
    {
        // The first function creates a row and the second binds it to an item. Binding assigns
        // Clicked instead of adding to it, so a reused row records its present item and not the
        // earlier ones too.
        var list = new VirtualList<int, Button>(() => new Button(), (row, item) => row.Clicked = () => _events.Add($"item {item}"))
        {
            Items = [.. Enumerable.Range(0, itemCount)],
            RowHeight = 90,
            Spacing = 10,
            Width = 400,
            Height = 500,
        };
        Show(list);
        return list;
    }

    /// <summary>
    /// With a width of 200, buttons at x = 100 and x = 500 do not overlap, so a tap on one cannot
    /// hit the other.
    /// </summary>
    private Button CreateButton(string name, float x) =>
        new() { X = x, Y = 300, Width = 200, Height = 100, Clicked = () => _events.Add(name) };

    private static Switch CreateSwitch() => new() { Width = 140, Height = 90 };

    /// <summary>
    /// Each call adds another canvas, which lets a test lay an overlay over an element shown
    /// before.
    /// </summary>
    private void Show(Element element)
    {
        _testStage.Add("screen").Add(new Canvas { Children = [element] });
        _testStage.Step();
    }
}
