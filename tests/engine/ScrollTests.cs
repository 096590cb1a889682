/*
 * Checks scrolling by wheel, drag, keyboard focus and scroll bar with simulated input. xUnit
 * creates a new instance for each test, so the constructor shows a fresh list and Dispose ends its
 * stage afterwards. A test sends input through _input, plays frames until animations have ended,
 * then compares _list.Offset or the names that the buttons' handlers have added to _clicked.
 * Pointer positions are window coordinates, and the expected offsets rely on a canvas unit being
 * as large as a window unit.
 */
using System.Numerics;

namespace engine.tests;

/// <summary>Tests of <see cref="ScrollArea"/> and <see cref="ScrollBar"/>, with a list of buttons that is longer than its area.</summary>
public sealed class ScrollTests : IDisposable
{
    /// <summary>
    /// The 20 rows of 100 make 2000 units; less the 500 in view, the offset ends at 1500. MaxOffset
    /// must change with the number of rows in the constructor.
    /// </summary>
    private const float RowHeight = 100, ViewHeight = 500, MaxOffset = 1500;
    private const float OffsetPerNotch = 160;
    private const float AnimationSeconds = 1; // longer than any scrolling

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly List<string> _clicked = [];
    private readonly Button[] _rows;
    private readonly ScrollArea _list;

    public ScrollTests()
    {
        _input = new InputSimulator(_testStage);
        _rows = [.. Enumerable.Range(0, 20).Select(i => CreateButton($"row {i}"))];
        _list = new ScrollArea { Width = 300, Height = ViewHeight, Children = [new Column { Children = _rows }] };
        Show(_list);
    }

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Wheel_scrolls_a_list()
    {
        ScrollWheel(-2);
        Assert.Equal(2 * OffsetPerNotch, _list.Offset, 0.1f);

        ScrollWheel(1);
        Assert.Equal(OffsetPerNotch, _list.Offset, 0.1f);
    }

    [Fact]
    public void Wheel_steps_beyond_the_end_do_not_count()
    {
        // Either call asks for 100 * 160 = 16,000 units, far more than 1500. If the surplus were
        // kept, the single notch back would not move the list.
        ScrollWheel(-100);
        ScrollWheel(-100);
        Assert.Equal(MaxOffset, _list.Offset);

        ScrollWheel(1);
        Assert.Equal(MaxOffset - OffsetPerNotch, _list.Offset, 0.1f);
    }

    [Fact]
    public void List_does_not_scroll_while_a_button_is_pressed()
    {
        _input.PointAt(_rows[2]).Press().Scroll(-1);
        _testStage.Play(AnimationSeconds);

        Assert.Equal(0, _list.Offset);
    }

    [Fact]
    public void Dragged_list_follows_the_pointer_and_stays_there_after_a_rest()
    {
        // The pointer moves up by 150 and so does the list: the distance needed to tell a drag
        // from a click isn't lost.
        DragUp(from: 400, to: 250);
        Assert.Equal(150, _list.Offset, 0.1f);

        // The pointer rests before the release, so no speed is left that could fling the list.
        _testStage.Play(seconds: 0.1f);
        _input.Release();
        _testStage.Play(AnimationSeconds);
        Assert.Equal(150, _list.Offset, 0.1f);
    }

    [Fact]
    public void Quick_drag_flings_the_list()
    {
        // The drag itself accounts for 100, so at least 50 must come from the fling after the
        // release.
        DragUp(from: 400, to: 300);
        _input.Release();
        _testStage.Play(AnimationSeconds);

        Assert.InRange(_list.Offset, 150, MaxOffset);
    }

    [Fact]
    public void Drag_does_not_click_the_button_under_the_pointer()
    {
        DragUp(from: 400, to: 300);
        _input.Release();
        Assert.Empty(_clicked);
    }

    [Fact]
    public void Very_short_drag_counts_as_a_click()
    {
        // Both ends lie within row 4, which spans 400 to 500.
        DragUp(from: 450, to: 440);
        _input.Release();
        Assert.Equal(["row 4"], _clicked);
    }

    [Fact]
    public void Hidden_rows_take_no_space()
    {
        _rows[0].IsVisible = _rows[1].IsVisible = false;
        // Called before the frame that removes the gaps, yet it must lead to the new end: 18 * 100
        // - 500 = 1300.
        _list.ScrollToEnd();
        _testStage.Step();

        Assert.Equal(MaxOffset - 2 * RowHeight, _list.Offset);
    }

    [Fact]
    public void List_scrolls_to_the_row_that_gets_the_keyboard_focus()
    {
        // Tab focuses row 0, and six times Down leads to row 6.
        _input.PressKeys(Key.Tab, Key.Down, Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        _testStage.Play(AnimationSeconds);
        Assert.Equal(7 * RowHeight - ViewHeight, _list.Offset, 0.1f); // the seventh row is fully visible

        _input.PressKeys(Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Up);
        _testStage.Play(AnimationSeconds);
        Assert.Equal(0, _list.Offset, 0.1f);
    }

    [Fact]
    public void Thumb_of_a_scroll_bar_can_be_dragged()
    {
        ScrollBar bar = ShowScrollBar();

        // A thumb that contains y = 50 is at least 50 long and has at most 450 left to travel. The
        // pointer moves by 450, so the thumb reaches its end whatever its exact length.
        _input.PointAt(PointOn(bar, y: 50)).Press().PointAt(PointOn(bar, ViewHeight));

        Assert.Equal(MaxOffset, _list.Offset, 0.1f);
    }

    [Fact]
    public void Press_beside_the_thumb_centers_it_there()
    {
        ScrollBar bar = ShowScrollBar();

        _input.PointAt(PointOn(bar, ViewHeight / 2)).Press();

        Assert.Equal(MaxOffset / 2, _list.Offset, 0.1f);
    }

    [Fact]
    public void Press_just_beside_a_thin_scroll_bar_still_hits_it()
    {
        ScrollBar bar = ShowScrollBar();

        // From the middle of the 20 wide bar, 25 to the left is 15 outside it. The large button
        // lies there too and would be clicked if the bar did not take the press.
        _input.PointAt(PointOn(bar, ViewHeight / 2) - new Vector2(25, 0)).Press().Release();

        Assert.Equal(MaxOffset / 2, _list.Offset, 0.1f);
        Assert.Empty(_clicked);
    }

    [Fact]
    public void Page_keys_scroll_by_most_of_the_visible_part()
    {
        ShowScrollBar();
        Show(new ScrollBar(new ScrollArea(), Picture, Picture) { X = 700, Width = 20, Height = ViewHeight }); // has nothing to scroll

        // Three pages down are 1200, still short of the end at 1500, so the page up starts from an
        // unclamped offset. The second bar must not swallow the keys.
        _input.PressKeys(Key.PageDown, Key.PageDown, Key.PageDown, Key.PageUp);
        _testStage.Play(AnimationSeconds);

        Assert.Equal(2 * 0.8f * ViewHeight, _list.Offset, 0.1f);
    }

    [Fact]
    public void Scroll_bar_of_a_hidden_list_lets_clicks_through()
    {
        ScrollBar bar = ShowScrollBar();
        _list.IsVisible = false;
        _testStage.Step();

        _input.PointAt(PointOn(bar, ViewHeight / 2)).Press().Release();

        Assert.Equal(["behind the bar"], _clicked);
    }

    private UIPicture Picture => _testStage.Stage.Pictures.Get("ui/slider-knob");

    private Button CreateButton(string name) => new() { Width = 300, Height = RowHeight, Clicked = () => _clicked.Add(name) };

    /// <summary>Shows a scroll bar to the right of the list, in front of a large button.</summary>
    private ScrollBar ShowScrollBar()
    {
        var bar = new ScrollBar(_list, Picture, Picture) { X = 400, Width = 20, Height = ViewHeight };
        Button behind = CreateButton("behind the bar");
        // The button spans 310 to 610: clear of the list, which ends at 300, but on both sides of
        // the bar.
        behind.X = 310;
        behind.Height = ViewHeight;
        Show(behind, bar);
        return bar;
    }

    private static Vector2 PointOn(ScrollBar bar, float y) => Vector2.Transform(new Vector2(bar.Size.X / 2, y), bar.ToWindow);

    private void Show(params Element[] elements)
    {
        // Each call adds another canvas; those shown before stay.
        _testStage.Add("screen").Add(new Canvas { Children = elements });
        _testStage.Step();
    }

    private void ScrollWheel(float notches)
    {
        _input.PointAt(new Vector2(100, 200)).Scroll(notches);
        _testStage.Play(AnimationSeconds);
    }

    /// <summary>Drags the list by two movements of the pointer, without a release.</summary>
    private void DragUp(float from, float to) =>
        _input.PointAt(new Vector2(100, from)).Press().PointAt(new Vector2(105, (from + to) / 2)).PointAt(new Vector2(105, to));
}
