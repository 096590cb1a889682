using System.Numerics;

namespace engine.tests;

public sealed class PointerTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly List<string> _events = [];

    public PointerTests() => _input = new InputSimulator(_testStage);

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Only_the_topmost_button_is_clicked()
    {
        Button below = CreateButton("below"), above = CreateButton("above"), popUpButton = CreateButton("pop-up");
        Show(0, below, above);
        Canvas popUp = Show(1, popUpButton);
        _input.Tap(below);
        popUp.IsEnabled = false;
        _testStage.Play(seconds: 0.5f);
        _input.Tap(below);
        above.IsTouchable = false;
        _input.Tap(below);

        Assert.Equal(["pop-up", "above", "below"], _events);
    }

    [Fact]
    public void Button_shows_hover_pressed_and_disabled_and_ignores_a_release_elsewhere()
    {
        Button button = CreateButton("buy");
        button.X = 300;
        Element elsewhere = new() { X = 900, Width = 10, Height = 10 };
        Show(0, button, elsewhere);
        button.StateChanged = state => _events.Add($"{state}");

        _input.PointAt(button).Press().PointAt(elsewhere).Release();
        Assert.Equal(["Hover", "Pressed", "Normal"], _events);

        _events.Clear();
        _input.PointAt(button).Press();
        button.Parent!.IsEnabled = false;
        _input.Release();
        Assert.Equal(["Hover", "Pressed", "Disabled"], _events);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0.5f)] // too slow for the operating system to call it a double click
    public void Second_click_of_double_click_is_ignored_on_what_the_first_has_opened(bool isDouble, float pressSeconds)
    {
        Button open = CreateButton("open"), quit = CreateButton("quit");
        Show(0, open);
        open.Clicked += () => Show(1, quit);

        _input.PointAt(open).Press();
        _testStage.Play(pressSeconds);
        _input.Release();
        _testStage.Play(pressSeconds);
        _input.PointAt(_testStage.Stage.Input.Pointer + new Vector2(30, 0));
        _testStage.Stage.Input.Press(isDouble);
        _testStage.Play(pressSeconds);
        _input.Release();
        Assert.Equal(["open"], _events);

        _testStage.Play(seconds: 1);
        _input.Tap(quit);
        _testStage.Stage.Input.Press(isDouble: true);
        _input.Release();
        Assert.Equal(["open", "quit", "quit"], _events);
    }

    [Theory]
    [InlineData(-15, true)]    // just beside it
    [InlineData(-25, false)]
    [InlineData(54, true)]     // in the gap, nearer to this button
    [InlineData(62, false)]    // on its neighbor
    public void Small_button_has_an_enlarged_touch_area(float x, bool isClicked)
    {
        Button small = new() { X = 500, Y = 500, Width = 50, Height = 50, Clicked = () => _events.Add("small") };
        Button neighbour = new() { X = 560, Y = 500, Width = 50, Height = 50, Order = -1 };
        Show(0, small, neighbour);

        _input.PointAt(new Vector2(500 + x, 525)).Press().Release();

        Assert.Equal(isClicked, _events.Count > 0);
    }

    [Fact]
    public void Element_hidden_or_removed_while_pressed_or_dragged_gets_Cancel()
    {
        TouchRecorder pressed = new(_events), dragged = new(_events) { X = 400, TakesDrags = true };
        Show(0, pressed, dragged);

        _input.PointAt(pressed).Press();
        pressed.IsVisible = false;
        _testStage.Step();
        _input.Release();
        Assert.Equal(["Enter", "Press", "Cancel", "Leave"], _events);

        _events.Clear();
        _input.PointAt(dragged).Press().PointAt(pressed);
        dragged.Parent!.Remove(dragged);
        _testStage.Step();
        _input.Release();
        Assert.Equal(["Enter", "Press", "Leave", "DragStart", "Release", "Cancel"], _events);
    }

    [Fact]
    public void Long_press_sends_Hold_instead_of_Click()
    {
        var recorder = new TouchRecorder(_events);
        Show(0, recorder);

        _input.PointAt(recorder).Press();
        _testStage.Play(seconds: 0.4f);
        Assert.DoesNotContain("Hold", _events);
        _testStage.Play(seconds: 0.2f);
        _input.Release();

        Assert.Equal(["Enter", "Press", "Hold", "Release"], _events);
    }

    [Fact]
    public void Item_is_dragged_from_slot_to_slot()
    {
        Slot CreateSlot(float x) => new(new Rect(20, 14, 88, 88)) { X = x, Width = 128, Height = 128 };
        Slot from = CreateSlot(0), to = CreateSlot(300), full = CreateSlot(600);
        Show(0, from, to, full);
        from.ItemPicture = full.ItemPicture = _testStage.Stage.Pictures.Get("items/050-pisang");
        from.Released = wasAccepted => _events.Add($"accepted: {wasAccepted}");
        to.Dropped = dragged =>
        {
            (to.ItemPicture, from.ItemPicture) = (((Slot)dragged).ItemPicture, null);
            return true;
        };
        full.Dropped = _ => false;

        _input.PointAt(from).Press().PointAt(to).PointAt(full);
        Assert.Equal((ButtonState.Normal, ButtonState.Hover), (from.State, full.State));
        _input.Release();
        Assert.NotNull(from.ItemPicture);
        _input.PointAt(from).DragTo(to);
        Assert.NotNull(to.ItemPicture);
        Assert.Null(from.ItemPicture);
        _input.PointAt(from).DragTo(to); // an empty slot has nothing to drag

        Assert.Equal(["accepted: False", "accepted: True"], _events);
    }

    [Fact]
    public void Item_stays_selected_when_a_click_beside_it_is_ignored_as_too_quick()
    {
        Button apple = CreateButton("apple");
        apple.Clicked = () => _testStage.Stage.Input.SelectedItem = apple;
        Show(0, apple);
        Vector2 beside = Vector2.Transform(new Vector2(210, 50), apple.ToWindow);

        _input.PointAt(beside - new Vector2(20, 0)).Press().Release().PointAt(beside).Press().Release();
        Assert.Same(apple, _testStage.Stage.Input.SelectedItem);

        _testStage.Play(seconds: 1);
        _input.Press().Release();
        Assert.Null(_testStage.Stage.Input.SelectedItem);
    }

    [Fact]
    public void Item_released_outside_the_window_is_not_dropped_on_a_slot_at_its_edge()
    {
        Picture banana = _testStage.Stage.Pictures.Get("items/050-pisang");
        Slot CreateSlot(float x) => new(new Rect(0, 0, 88, 88)) { X = x, Width = 88, Height = 88, ItemPicture = banana };
        Slot from = CreateSlot(0), half = CreateSlot(1876);
        Show(0, from, half);
        from.Released = wasAccepted => _events.Add($"accepted: {wasAccepted}");
        half.Dropped = _ => true;

        _input.PointAt(from).Press().PointAt(new Vector2(1910, 44)).PointAt(new Vector2(1930, 44)).Release();
        _input.PointAt(from).Press().PointAt(new Vector2(1910, 44)).Release();

        Assert.Equal(["accepted: False", "accepted: True"], _events);
    }

    [Fact]
    public void Dragged_item_disappears_from_the_pointer_when_its_slot_is_removed()
    {
        Picture banana = _testStage.Stage.Pictures.Get("items/050-pisang");
        var slot = new Slot(new Rect(0, 0, 88, 88)) { Width = 88, Height = 88, ItemPicture = banana };
        Show(0, slot);
        _input.PointAt(slot).Press().PointAt(new Vector2(500, 500));
        _testStage.StepUntil(() => _testStage.Stage.Frame.Screen.Batches.Length > 0);

        slot.Parent!.Remove(slot);
        _testStage.Step();

        Assert.Equal(0, _testStage.Stage.Frame.Screen.Batches.Length);
    }

    [Fact]
    public void World_objects_are_clicked_where_no_canvas_covers_them()
    {
        SceneObject cat = _testStage.Add("cat");
        cat.Position = new Vector3(2, 3, 0);
        cat.Add(new Sprite { TouchShape = new Shape.Circle(1) });
        cat.Add(new Cat(_events));
        cat.Add(new WorldCanvas { Children = [CreateButton("name tag")] });
        Vector2 paws = _testStage.Stage.World.View.ToPixels(new Vector2(2, 2.5f));
        _testStage.Step();

        _input.PointAt(paws).Press().Release().PointAt(paws - new Vector2(0, 80)).Press().Release();
        _input.PointAt(paws).Press();
        cat.Position = new Vector3(5, 3, 0); // the cat moves before the release
        _input.Release().Press().Release();
        cat.Position = new Vector3(2, 3, 0);
        _input.Press();
        Show(0, new Fill(Color.Black));
        _input.Release().PointAt(paws).Press().Release();

        Assert.Equal(["purrs at <2, 2.5>", "name tag", "purrs at <2, 2.5>"], _events);
    }

    [Fact]
    public void Click_handler_that_throws_is_logged_and_other_buttons_still_work()
    {
        Button broken = new() { Width = 100, Height = 100, Clicked = () => throw new InvalidOperationException("no change") };
        Button fine = CreateButton("fine");
        fine.X = 300;
        Show(0, broken, fine);

        _input.Tap(broken).Tap(fine);

        Assert.Contains("no change", Assert.Single(_testStage.LoggedErrors).Text);
        Assert.Equal(["fine"], _events);
    }

    private Button CreateButton(string name) => new() { Name = name, Width = 200, Height = 100, Clicked = () => _events.Add(name) };

    private Canvas Show(int order, params Element[] children)
    {
        Canvas canvas = _testStage.Add("screen").Add(new Canvas { Order = order, Children = children });
        _testStage.Step();
        return canvas;
    }

    private sealed class Cat(List<string> events) : Component, ITouchable
    {
        public bool OnTouch(in Touch touch)
        {
            if (touch.Kind == TouchKind.Click) events.Add($"purrs at {touch.Point}");
            return touch.Kind == TouchKind.Click;
        }
    }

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
            if (touch.Kind == TouchKind.DragStart && !TakesDrags) return false;
            _events.Add($"{touch.Kind}");
            return true;
        }

        protected override bool HitTest(Vector2 point) => new Rect(default, Size).Contains(point);
    }
}
