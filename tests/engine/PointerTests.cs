/*
 * Checks which element or world object receives the pointer's touches, and in what order. A test
 * builds its elements, Show or AddCat puts them on the stage and steps it once, then _input moves,
 * presses and releases the simulated pointer. Callbacks and recorders append text to _events,
 * which all elements of a test share, so one assert covers both who was reached and the sequence.
 * The stage has to be stepped after a change that the next touch depends on, unless the test is
 * about a change between two steps.
 */
using System.Numerics;

namespace engine.tests;

public sealed class PointerTests : IDisposable
{
    // In pixels.
    private const float WindowWidth = 1920, SlotSize = 88;

    // Pixels where no test has anything.
    private static readonly Vector2 s_emptyPlace = new(900, 500);

    // World units. Inside the cat's touch area, but not in its middle.
    private static readonly Vector2 s_pointOnCat = new(2, 2.5f);

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;

    // Names of clicked buttons, and what other elements have received.
    private readonly List<string> _events = [];

    public PointerTests() => _input = new InputSimulator(_testStage);

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Only_the_topmost_button_is_clicked()
    {
        // Both buttons have the same size and the default position, so they cover each other
        // exactly, and the later child lies on top.
        Button below = CreateButton("below"), above = CreateButton("above");
        Show(below, above);
        _input.Tap(below);
        Assert.Equal(["above"], _events);

        // The button still lies on top, but lets the click through to the one below.
        above.IsTouchable = false;
        _input.Tap(below);
        Assert.Equal(["above", "below"], _events);
    }

    [Fact]
    public void Pop_up_takes_all_clicks_until_it_closes()
    {
        Button button = CreateButton("button");
        Show(button);
        // Its button lies exactly over the first one, so the tap aimed at that one meets the
        // pop-up.
        Canvas popUp = ShowPopUp(CreateButton("pop-up"));
        _input.Tap(button);
        Assert.Equal(["pop-up"], _events);

        popUp.IsEnabled = false;
        _testStage.Play(seconds: 0.5f);
        _input.Tap(button);
        Assert.Equal(["pop-up", "button"], _events);
    }

    [Fact]
    public void Button_released_outside_is_not_clicked()
    {
        Button button = CreateButton("buy");
        Show(button);
        List<ButtonState> states = RecordStates(button);

        // The state returns to Normal without a click, because the release happens away from the
        // button.
        _input.PointAt(button).Press().PointAt(s_emptyPlace).Release();

        Assert.Equal([ButtonState.Hover, ButtonState.Pressed, ButtonState.Normal], states);
        Assert.Empty(_events);
    }

    [Fact]
    public void Button_disabled_while_pressed_is_not_clicked()
    {
        Button button = CreateButton("buy");
        Show(button);
        List<ButtonState> states = RecordStates(button);

        _input.PointAt(button).Press();
        // Disables the canvas rather than the button, so the button has to take the state over
        // from its parent.
        button.Parent!.IsEnabled = false;
        _input.Release();

        Assert.Equal([ButtonState.Hover, ButtonState.Pressed, ButtonState.Disabled], states);
        Assert.Empty(_events);
    }

    /// <summary>
    /// In the first case no time passes and the system reports the double click. In the second,
    /// each phase lasts half a second, so the second press comes a full second after the first and
    /// isn't reported.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0.5f)] // so slow that the system reports none
    public void Second_click_of_double_click_is_ignored_on_what_the_first_has_opened(bool isReportedBySystem, float pressSeconds)
    {
        Button open = CreateButton("open");
        Show(open);
        // Adds to the handler that records "open". The new button appears at the same place, right
        // under the second press.
        open.Clicked += () => ShowPopUp(CreateButton("quit"));

        _input.PointAt(open).Press();
        _testStage.Play(pressSeconds);
        _input.Release();
        _testStage.Play(pressSeconds);
        // The pointer moves from the middle of a button 200 wide, so it stays on it. A missing
        // "quit" therefore can't be explained by a miss.
        _input.PointAt(_testStage.Stage.Input.Pointer + new Vector2(30, 0)); // the hand isn't quite steady
        // Goes past the simulator to pass on whether the system has reported a double click.
        _testStage.Stage.Input.Press(isReportedBySystem);
        _testStage.Play(pressSeconds);
        _input.Release();

        Assert.Equal(["open"], _events);
    }

    [Fact]
    public void Double_click_on_a_button_that_stays_clicks_it_twice()
    {
        Button more = CreateButton("more");
        Show(more);

        _input.Tap(more);
        // The pointer still rests on the button, and nothing new has opened under it, so this
        // click counts as well.
        _testStage.Stage.Input.Press(isDouble: true);
        _input.Release();

        Assert.Equal(["more", "more"], _events);
    }

    /// <summary>
    /// The button spans 500 to 550 and its neighbour 560 to 610. At -15 the pointer is at 485,
    /// which still counts, but 475 doesn't. At 554 it is 4 from this button and 6 from the
    /// neighbour. At 562 it is only 12 away, but on the neighbour itself, which wins.
    /// </summary>
    [Theory]
    [InlineData(-15, true)]    // just beside it
    [InlineData(-25, false)]
    [InlineData(54, true)]     // in the gap, nearer to this button
    [InlineData(62, false)]    // on its neighbour
    public void Small_button_has_an_enlarged_touch_area(float x, bool isClicked)
    {
        Button small = new() { X = 500, Y = 500, Width = 50, Height = 50, Clicked = () => _events.Add("small") };
        // Has no click handler, so a click on it leaves _events empty. Its lower order puts it
        // beneath the small button, which still must not take clicks from it.
        Button neighbor = new() { X = 560, Y = 500, Width = 50, Height = 50, Order = -1 };
        Show(small, neighbor);

        _input.PointAt(new Vector2(small.X + x, 525)).Press().Release();

        Assert.Equal(isClicked, _events.Count > 0);
    }

    [Fact]
    public void Element_hidden_while_pressed_gets_Cancel_instead_of_Release()
    {
        var pressed = new TouchRecorder(_events);
        Show(pressed);

        _input.PointAt(pressed).Press();
        pressed.IsVisible = false;
        // The element gets Cancel in this step, so the later release finds nothing pressed and
        // adds no event.
        _testStage.Step();
        _input.Release();

        Assert.Equal(["Enter", "Press", "Cancel", "Leave"], _events);
    }

    [Fact]
    public void Element_removed_while_dragged_gets_Cancel_instead_of_DragEnd()
    {
        var dragged = new TouchRecorder(_events) { TakesDrags = true };
        Show(dragged);

        // Leaving the element with the button down starts the drag. The accepted drag ends the
        // press, which is why Release comes before Cancel in the expected list although the
        // pointer is still down.
        _input.PointAt(dragged).Press().PointAt(s_emptyPlace);
        dragged.Parent!.Remove(dragged);
        _testStage.Step();
        _input.Release();

        Assert.Equal(["Enter", "Press", "Leave", "DragStart", "Release", "Cancel"], _events);
    }

    [Fact]
    public void Long_press_sends_Hold_instead_of_Click()
    {
        var recorder = new TouchRecorder(_events);
        Show(recorder);

        _input.PointAt(recorder).Press();
        // No Hold after 0.4 seconds, but one after 0.6, so the limit lies in between.
        _testStage.Play(seconds: 0.4f);
        Assert.DoesNotContain("Hold", _events);
        _testStage.Play(seconds: 0.2f);
        _input.Release();

        Assert.Equal(["Enter", "Press", "Hold", "Release"], _events);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Slot_learns_whether_its_dragged_item_was_accepted(bool isAccepted)
    {
        Slot from = CreateSlot(x: 0, hasItem: true), to = CreateSlot(x: 300);
        Show(from, to);
        // Accepts only the item of the first slot, so the test also proves that the target is told
        // where the item comes from.
        to.Dropped = dragged => isAccepted && dragged == from;

        _input.PointAt(from).DragTo(to);

        // Only the slot that the item came from is told the result; the target has the same
        // callback, but adds nothing.
        Assert.Equal([$"accepted: {isAccepted}"], _events);
    }

    [Fact]
    public void Slot_under_a_dragged_item_is_highlighted()
    {
        Slot from = CreateSlot(x: 0, hasItem: true), to = CreateSlot(x: 300);
        Show(from, to);

        // Not released, so the drag is still going on when the states are read.
        _input.PointAt(from).Press().PointAt(to);
        _testStage.Step();

        Assert.Equal(ButtonState.Normal, from.State);
        Assert.Equal(ButtonState.Hover, to.State);
    }

    [Fact]
    public void Nothing_can_be_dragged_out_of_an_empty_slot()
    {
        Slot empty = CreateSlot(x: 0), to = CreateSlot(x: 300);
        Show(empty, to);
        // Would accept anything, so only the missing item can prevent the drop.
        to.Dropped = _ => true;

        _input.PointAt(empty).DragTo(to);

        Assert.Empty(_events);
    }

    [Theory]
    [InlineData(WindowWidth - 10, true)]
    [InlineData(WindowWidth + 10, false)]
    public void Slot_at_the_edge_takes_only_items_released_inside_the_window(float releaseX, bool isAccepted)
    {
        // Half of the slot sticks out: it spans 1876 to 1964 in a window 1920 wide. Both 1910 and
        // 1930 are therefore within its bounds, but only 1910 is inside the window.
        Slot from = CreateSlot(x: 0, hasItem: true), slotAtEdge = CreateSlot(x: WindowWidth - SlotSize / 2);
        Show(from, slotAtEdge);
        slotAtEdge.Dropped = _ => true;

        // Passes over the visible half first, so in the second case the slot was already under the
        // pointer before it left the window.
        _input.PointAt(from).Press().PointAt(new Vector2(WindowWidth - 10, SlotSize / 2))
            .PointAt(new Vector2(releaseX, SlotSize / 2)).Release();

        Assert.Equal([$"accepted: {isAccepted}"], _events);
    }

    [Fact]
    public void Dragged_item_disappears_from_the_pointer_when_its_slot_is_removed()
    {
        Slot slot = CreateSlot(x: 0, hasItem: true);
        Show(slot);
        _input.PointAt(slot).Press().PointAt(new Vector2(500, 500));
        // Waits until something is drawn, or else the zero at the end would prove nothing.
        _testStage.StepUntil(() => _testStage.Stage.Frame.Screen.QuadCount > 0);

        slot.Parent!.Remove(slot);
        _testStage.Step();

        Assert.Equal(0, _testStage.Stage.Frame.Screen.QuadCount);
    }

    [Fact]
    public void Item_stays_selected_when_a_click_beside_it_is_ignored_as_too_quick()
    {
        Button apple = CreateButton("apple");
        // Replaces the recording handler, since this test looks at the selection and not at
        // _events.
        apple.Clicked = () => _testStage.Stage.Input.SelectedItem = apple;
        Show(apple);
        // The middle of the right edge in window pixels. The test clicks 10 pixels to either side
        // of it.
        Vector2 edge = Vector2.Transform(new Vector2(apple.Size.X, apple.Size.Y / 2), apple.ToWindow);

        _input.PointAt(edge - new Vector2(10, 0)).Press().Release().PointAt(edge + new Vector2(10, 0)).Press().Release();
        Assert.Same(apple, _testStage.Stage.Input.SelectedItem);

        _testStage.Play(seconds: 1);
        // Clicks at the same place as before, so only the time that has passed can explain why the
        // selection is now cleared.
        _input.Press().Release();
        Assert.Null(_testStage.Stage.Input.SelectedItem);
    }

    [Fact]
    public void Click_reaches_an_object_in_the_world_with_its_position_there()
    {
        AddCat();

        PointAtCat().Press().Release();

        // The cat's center is at (2, 3), so reporting the object's position instead of the touched
        // point would fail here.
        Assert.Equal([$"cat at {s_pointOnCat}"], _events);
    }

    [Fact]
    public void Name_tag_in_front_of_an_object_takes_the_click()
    {
        SceneObject cat = AddCat();
        Button nameTag = CreateButton("name tag");
        cat.Add(new WorldCanvas { Children = [nameTag] });
        // Lets the stage take in the new canvas before the simulator looks for the tag.
        _testStage.Step();

        _input.Tap(nameTag);

        Assert.Equal(["name tag"], _events);
    }

    [Fact]
    public void Object_that_moves_away_while_pressed_is_still_clicked()
    {
        SceneObject cat = AddCat();

        PointAtCat().Press();
        // The pointer stays where it was, 3 units to the left of the new center and outside the
        // radius of 1. The release still belongs to the object that was pressed.
        cat.Position = new Vector3(5, 3, 0);
        _input.Release();
        Assert.Equal([$"cat at {s_pointOnCat}"], _events);

        _input.Press().Release();
        Assert.Single(_events); // the next click hits the empty place
    }

    [Fact]
    public void Object_covered_by_a_screen_is_not_clicked()
    {
        AddCat();

        PointAtCat().Press();
        // Show also steps the stage, so the fill already covers the cat when the release comes.
        // Neither the click under way nor a new one may get through.
        Show(new Fill(Color.Black));
        _input.Release();
        PointAtCat().Press().Release();

        Assert.Empty(_events);
    }

    [Fact]
    public void Click_handler_that_throws_is_logged_and_other_buttons_still_work()
    {
        Button broken = new() { Width = 100, Height = 100, Clicked = () => throw new InvalidOperationException("no change") };
        Button fine = CreateButton("fine");
        fine.X = 300;
        Show(broken, fine);

        // The second tap follows at once, so the exception must not escape from the first or leave
        // the input stuck.
        _input.Tap(broken).Tap(fine);

        Assert.Contains("no change", Assert.Single(_testStage.LoggedErrors).Text);
        Assert.Equal(["fine"], _events);
    }

    /// <summary>
    /// Leaves the position at its default, so buttons overlap unless a test moves them.
    /// </summary>
    private Button CreateButton(string name) => new() { Name = name, Width = 200, Height = 100, Clicked = () => _events.Add(name) };

    /// <summary>
    /// Lists changes only, so the state at the time of the call is missing. Replaces an earlier
    /// StateChanged handler.
    /// </summary>
    private static List<ButtonState> RecordStates(Button button)
    {
        var states = new List<ButtonState>();
        button.StateChanged = states.Add;
        return states;
    }

    /// <summary>Creates a slot that records whether a target has accepted its item.</summary>
    private Slot CreateSlot(float x, bool hasItem = false) => new(pictureBounds: new Rect(0, 0, SlotSize, SlotSize))
    {
        X = x,
        Width = SlotSize,
        Height = SlotSize,
        ItemPicture = hasItem ? _testStage.Stage.Pictures.Get("items/050-pisang") : null,
        Released = wasAccepted => _events.Add($"accepted: {wasAccepted}"),
    };

    /// <summary>Adds an object with a radius of 1 that records its clicks.</summary>
    private SceneObject AddCat()
    {
        SceneObject cat = _testStage.Add("cat");
        cat.Position = new Vector3(2, 3, 0);
        cat.Add(new Sprite { TouchShape = new Shape.Circle(1) });
        cat.Add(new ClickRecorder(_events));
        // Without this step the cat's new position might not count yet when a test points at it.
        _testStage.Step();
        return cat;
    }

    /// <summary>
    /// The simulator expects window pixels, so the world point goes through the view first.
    /// </summary>
    private InputSimulator PointAtCat() => _input.PointAt(_testStage.Stage.World.View.ToPixels(s_pointOnCat));

    private Canvas Show(params Element[] elements) => Show(new Canvas { Children = elements });
    private Canvas ShowPopUp(params Element[] elements) => Show(new Canvas { Children = elements, Order = 1 });

    /// <summary>
    /// Puts each canvas on an object of its own. The step makes sure that the elements can be
    /// pointed at when the method returns.
    /// </summary>
    private Canvas Show(Canvas canvas)
    {
        _testStage.Add("screen").Add(canvas);
        _testStage.Step();
        return canvas;
    }

    private sealed class ClickRecorder(List<string> events) : Component, ITouchable
    {
        /// <summary>
        /// Accepts clicks only and turns down the other kinds. The recorded text holds the object
        /// and the touched point, as in "cat at" followed by the vector.
        /// </summary>
        public bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click) events.Add($"{Object} at {touch.Point}");
            return touch.Kind == TouchKind.Click;
        }
    }

    /// <summary>Records everything that the pointer does to it.</summary>
    private sealed class TouchRecorder : Element
    {
        private readonly List<string> _events;

        public TouchRecorder(List<string> events)
        {
            _events = events;
            Width = Height = 200;
        }

        public bool TakesDrags { get; init; }

        public override bool OnTouch(in Touch touch)
        {
            // A refused drag isn't recorded, so DragStart shows up only in tests that set
            // TakesDrags.
            if (touch.Kind == TouchKind.DragStart && !TakesDrags) return false;
            _events.Add($"{touch.Kind}");
            return true;
        }

        /// <summary>
        /// The point is relative to the element's own corner, so the area starts at zero wherever
        /// the element is placed.
        /// </summary>
        protected override bool HitTest(Vector2 point) => new Rect(default, Size).Contains(point);
    }
}
