using System.Numerics;

namespace engine.tests;

public sealed class PointerTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly List<string> _told = [];

    public PointerTests() => _hand = new Hand(_quiet);

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Only_the_topmost_button_is_clicked()
    {
        Button below = Named("below"), above = Named("above"), pop = Named("pop-up");
        Show(0, below, above);
        Canvas popUp = Show(1, pop);
        _hand.Tap(below);
        popUp.IsEnabled = false;
        _quiet.Play(seconds: 0.5f);
        _hand.Tap(below);
        above.IsTouchable = false;
        _hand.Tap(below);

        Assert.Equal(["pop-up", "above", "below"], _told);
    }

    [Fact]
    public void Button_shows_hover_pressed_and_disabled_and_ignores_a_release_elsewhere()
    {
        Button button = Named("buy");
        button.X = 300;
        Element elsewhere = new() { X = 900, Width = 10, Height = 10 };
        Show(0, button, elsewhere);
        button.StateChanged = state => _told.Add($"{state}");

        _hand.PointAt(button).Press().PointAt(elsewhere).Release();
        Assert.Equal(["Hover", "Pressed", "Normal"], _told);

        _told.Clear();
        _hand.PointAt(button).Press();
        button.Parent!.IsEnabled = false;
        _hand.Release();
        Assert.Equal(["Hover", "Pressed", "Disabled"], _told);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0.5f)] // too slow for the operating system to call it a double click
    public void Second_click_of_double_click_is_ignored_on_what_the_first_has_opened(bool isDouble, float pressSeconds)
    {
        Button open = Named("open"), quit = Named("quit");
        Show(0, open);
        open.Clicked += () => Show(1, quit);

        _hand.PointAt(open).Press();
        _quiet.Play(pressSeconds);
        _hand.Release();
        _quiet.Play(pressSeconds);
        _hand.PointAt(_quiet.Stage.Input.Pointer + new Vector2(30, 0));
        _quiet.Stage.Input.Press(isDouble);
        _quiet.Play(pressSeconds);
        _hand.Release();
        Assert.Equal(["open"], _told);

        _quiet.Play(seconds: 1);
        _hand.Tap(quit);
        _quiet.Stage.Input.Press(isDouble: true);
        _hand.Release();
        Assert.Equal(["open", "quit", "quit"], _told);
    }

    [Theory]
    [InlineData(-15, true)]    // just beside it
    [InlineData(-25, false)]
    [InlineData(54, true)]     // in the gap, nearer to this button
    [InlineData(62, false)]    // on its neighbour
    public void Small_button_has_an_enlarged_touch_area(float x, bool isClicked)
    {
        Button small = new() { X = 500, Y = 500, Width = 50, Height = 50, Clicked = () => _told.Add("small") };
        Button neighbour = new() { X = 560, Y = 500, Width = 50, Height = 50, Order = -1 };
        Show(0, small, neighbour);

        _hand.PointAt(new Vector2(500 + x, 525)).Press().Release();

        Assert.Equal(isClicked, _told.Count > 0);
    }

    [Fact]
    public void Element_hidden_or_removed_while_pressed_or_dragged_gets_Cancel()
    {
        TouchRecorder pressed = new(_told), dragged = new(_told) { X = 400, TakesDrags = true };
        Show(0, pressed, dragged);

        _hand.PointAt(pressed).Press();
        pressed.IsVisible = false;
        _quiet.Step();
        _hand.Release();
        Assert.Equal(["Enter", "Press", "Cancel", "Leave"], _told);

        _told.Clear();
        _hand.PointAt(dragged).Press().PointAt(pressed);
        dragged.Parent!.Remove(dragged);
        _quiet.Step();
        _hand.Release();
        Assert.Equal(["Enter", "Press", "Leave", "DragStart", "Release", "Cancel"], _told);
    }

    [Fact]
    public void Long_press_sends_Hold_instead_of_Click()
    {
        var recorder = new TouchRecorder(_told);
        Show(0, recorder);

        _hand.PointAt(recorder).Press();
        _quiet.Play(seconds: 0.4f);
        Assert.DoesNotContain("Hold", _told);
        _quiet.Play(seconds: 0.2f);
        _hand.Release();

        Assert.Equal(["Enter", "Press", "Hold", "Release"], _told);
    }

    [Fact]
    public void Item_is_dragged_from_slot_to_slot()
    {
        Slot NewSlot(float x) => new(new Rect(20, 14, 88, 88)) { X = x, Width = 128, Height = 128 };
        Slot from = NewSlot(0), to = NewSlot(300), full = NewSlot(600);
        Show(0, from, to, full);
        from.Thing = full.Thing = _quiet.Stage.Pictures.Get("items/050-pisang");
        from.Released = wasTaken => _told.Add($"taken: {wasTaken}");
        to.Dropped = carried =>
        {
            (to.Thing, from.Thing) = (((Slot)carried).Thing, null);
            return true;
        };
        full.Dropped = _ => false;

        _hand.PointAt(from).Press().PointAt(to).PointAt(full);
        Assert.Equal((ButtonState.Normal, ButtonState.Hover), (from.State, full.State));
        _hand.Release();
        Assert.NotNull(from.Thing);
        _hand.PointAt(from).DragTo(to);
        Assert.NotNull(to.Thing);
        Assert.Null(from.Thing);
        _hand.PointAt(from).DragTo(to); // an empty slot has nothing to drag

        Assert.Equal(["taken: False", "taken: True"], _told);
    }

    [Fact]
    public void Item_stays_chosen_when_a_click_beside_it_is_ignored_as_too_quick()
    {
        Button apple = Named("apple");
        apple.Clicked = () => _quiet.Stage.Input.Chosen = apple;
        Show(0, apple);
        Vector2 beside = Vector2.Transform(new Vector2(210, 50), apple.ToWindow);

        _hand.PointAt(beside - new Vector2(20, 0)).Press().Release().PointAt(beside).Press().Release();
        Assert.Same(apple, _quiet.Stage.Input.Chosen);

        _quiet.Play(seconds: 1);
        _hand.Press().Release();
        Assert.Null(_quiet.Stage.Input.Chosen);
    }

    [Fact]
    public void Item_released_outside_the_window_is_not_dropped_on_a_slot_at_its_edge()
    {
        Slot NewSlot(float x) =>
            new(new Rect(0, 0, 88, 88)) { X = x, Width = 88, Height = 88, Thing = _quiet.Stage.Pictures.Get("items/050-pisang") };
        Slot from = NewSlot(0), half = NewSlot(1876);
        Show(0, from, half);
        from.Released = wasTaken => _told.Add($"taken: {wasTaken}");
        half.Dropped = _ => true;

        _hand.PointAt(from).Press().PointAt(new Vector2(1910, 44)).PointAt(new Vector2(1930, 44)).Release();
        _hand.PointAt(from).Press().PointAt(new Vector2(1910, 44)).Release();

        Assert.Equal(["taken: False", "taken: True"], _told);
    }

    [Fact]
    public void Dragged_item_disappears_from_the_pointer_when_its_slot_is_removed()
    {
        var slot = new Slot(new Rect(0, 0, 88, 88)) { Width = 88, Height = 88, Thing = _quiet.Stage.Pictures.Get("items/050-pisang") };
        Show(0, slot);
        _hand.PointAt(slot).Press().PointAt(new Vector2(500, 500));
        _quiet.StepUntil(() => _quiet.Stage.Frame.Screen.Batches.Length > 0);

        slot.Parent!.Remove(slot);
        _quiet.Step();

        Assert.Equal(0, _quiet.Stage.Frame.Screen.Batches.Length);
    }

    [Fact]
    public void World_objects_are_clicked_where_no_canvas_covers_them()
    {
        SceneObject cat = _quiet.Add("cat");
        cat.Position = new Vector3(2, 3, 0);
        cat.Add(new Sprite { TouchShape = new Shape.Circle(1) });
        cat.Add(new Cat(_told));
        cat.Add(new WorldCanvas { Children = [Named("name tag")] });
        Vector2 paws = _quiet.Stage.World.View.ToPixels(new Vector2(2, 2.5f));
        _quiet.Step();

        _hand.PointAt(paws).Press().Release().PointAt(paws - new Vector2(0, 80)).Press().Release();
        _hand.PointAt(paws).Press();
        cat.Position = new Vector3(5, 3, 0); // the cat moves before the release
        _hand.Release().Press().Release();
        cat.Position = new Vector3(2, 3, 0);
        _hand.Press();
        Show(0, new Fill(Color.Black));
        _hand.Release().PointAt(paws).Press().Release();

        Assert.Equal(["purrs at <2, 2.5>", "name tag", "purrs at <2, 2.5>"], _told);
    }

    [Fact]
    public void Click_handler_that_throws_is_logged_and_other_buttons_still_work()
    {
        Button broken = new() { Width = 100, Height = 100, Clicked = () => throw new InvalidOperationException("no change") };
        Button fine = Named("fine");
        fine.X = 300;
        Show(0, broken, fine);

        _hand.Tap(broken).Tap(fine);

        Assert.Contains("no change", Assert.Single(_quiet.Faults).Text);
        Assert.Equal(["fine"], _told);
    }

    private Button Named(string name) => new() { Name = name, Width = 200, Height = 100, Clicked = () => _told.Add(name) };

    private Canvas Show(int order, params Element[] children)
    {
        Canvas canvas = _quiet.Add("screen").Add(new Canvas { Order = order, Children = children });
        _quiet.Step();
        return canvas;
    }

    private sealed class Cat(List<string> told) : Component, ITouchable
    {
        public bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click) told.Add($"purrs at {touch.Point}");
            return touch.Kind == TouchKind.Click;
        }
    }

    private sealed class TouchRecorder : Element
    {
        private readonly List<string> _told;

        public TouchRecorder(List<string> told)
        {
            _told = told;
            Width = Height = 200;
        }

        public bool TakesDrags { get; init; }

        public override bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.DragStart && !TakesDrags) return false;
            _told.Add($"{touch.Kind}");
            return true;
        }

        protected override bool HitTest(Vector2 point) => new Rect(default, Size).Contains(point);
    }
}
