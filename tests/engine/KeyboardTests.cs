namespace engine.tests;

public sealed class KeyboardTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly List<string> _events = [];

    public KeyboardTests() => _input = new InputSimulator(_testStage);

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Tab_and_arrows_move_between_buttons_and_Enter_presses()
    {
        Show(0, new Grid
        {
            Columns = 2,
            Spacing = 20,
            Children = [CreateButton("a"), CreateButton("b"), CreateButton("c"), CreateButton("d")],
        });

        _input.PressKeys(Key.Tab, Key.Enter)                                 // a
            .PressKeys(Key.Down, Key.Space)                                  // c
            .PressKeys(Key.Right, Key.Enter)                                 // d
            .PressKeys(Key.Tab, Key.Enter)                                   // round to a
            .PressKeyCombination(Key.Shift, Key.Tab).PressKeys(Key.Enter)    // back to d
            .PressKeys(Key.Up, Key.Enter);                                   // up to b

        Assert.Equal(["a", "c", "d", "a", "d", "b"], _events);
    }

    [Fact]
    public void First_arrow_key_starts_from_the_button_whose_shortcut_is_Enter()
    {
        Button main = CreateButton("main");
        main.Shortcut = Key.Enter;
        Show(0, new Column { Spacing = 20, Children = [CreateButton("first"), CreateButton("second"), main] });

        _input.PressKeys(Key.Up, Key.Enter);

        Assert.Equal(["second"], _events);
    }

    [Fact]
    public void Only_the_button_chosen_last_by_key_or_pointer_is_highlighted()
    {
        Button first = CreateButton("first"), second = CreateButton("second"), third = CreateButton("third");
        Show(0, new Column { Spacing = 20, Children = [first, second, third] });
        (ButtonState, ButtonState, ButtonState) States() => (first.State, second.State, third.State);

        _input.PointAt(second).PressKeys(Key.Tab);
        _testStage.Step();
        Assert.Equal((ButtonState.Hover, ButtonState.Normal, ButtonState.Normal), States());

        _input.PointAt(third);
        Assert.Equal((ButtonState.Normal, ButtonState.Normal, ButtonState.Hover), States());
    }

    [Fact]
    public void Focus_ring_appears_with_the_first_key_and_disappears_with_a_click()
    {
        _testStage.Stage.Canvases.FocusRing = _testStage.Stage.Pictures.FromSvg("ring", new Rect(0, 0, 20, 20), static () =>
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 20 20'><circle cx='10' cy='10' r='9'/></svg>");
        Button button = CreateButton("button");
        Show(0, button);
        Assert.False(HasRing());

        _input.PressKeys(Key.Tab);
        Assert.True(HasRing());

        _input.Tap(button);
        Assert.False(HasRing());

        bool HasRing()
        {
            _testStage.Step();
            _testStage.StepUntil(() => !_testStage.Stage.Pictures.IsBusy);
            _testStage.Step();
            return _testStage.Stage.Frame.Screen.Vertices.Length > 0;
        }
    }

    [Fact]
    public void Escape_and_Enter_press_their_shortcut_buttons_unless_these_are_covered()
    {
        Button close = CreateButton("close"), yes = CreateButton("yes"), no = CreateButton("no");
        (close.Shortcut, yes.Shortcut, no.Shortcut) = (Key.Escape, Key.Enter, Key.Escape);
        Show(0, close);
        _input.PressKeys(Key.Escape).PressKeys(Key.Tab);

        Canvas question = Show(1, new Fill(Color.Black), new Row { Anchor = Anchor.Center, Children = [yes, no] });
        _testStage.Play(0.5f); // longer than the debounce time
        _input.PressKeys(Key.Enter, Key.Escape);
        no.IsVisible = false;
        _input.PressKeys(Key.Escape);
        question.Object.Destroy();
        _input.PressKeys(Key.Escape);
        _input.PressKeys(Key.Escape);

        Assert.Equal(["close", "yes", "no", "close"], _events);
    }

    [Fact]
    public void Focus_returns_to_the_previous_button_when_a_pop_up_closes()
    {
        Show(0, new Column { Children = [CreateButton("apple"), CreateButton("tea")] });
        _input.PressKeys(Key.Tab, Key.Down, Key.Enter);
        Canvas question = Show(1, new Fill(Color.Black), CreateButton("yes"));
        _testStage.Play(0.5f);
        _input.PressKeys(Key.Tab).PressKeys(Key.Enter);
        question.Object.Destroy();
        _testStage.Play(0.5f);
        _input.PressKeys(Key.Enter);

        Assert.Equal(["tea", "yes", "tea"], _events);
    }

    [Fact]
    public void Quick_second_press_reaches_neither_new_screen_nor_game_world()
    {
        const float DebounceSeconds = 0.5f;
        Button yes = CreateButton("yes"), close = CreateButton("close");
        (yes.Shortcut, close.Shortcut) = (Key.Space, Key.Escape);
        _testStage.Stage.Input.KeyPressed += key => _events.Add($"{key}");
        _input.PressKeys(Key.Space);
        Canvas question = Show(0, new Row { Children = [yes, close] });
        _input.PressKeys(Key.Space);
        Assert.Equal(["Space"], _events);

        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Space);
        question.Object.Destroy();
        _testStage.Step();
        _input.PressKeys(Key.Space, Key.F11);
        Assert.Equal(["Space", "yes", "F11"], _events);

        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Space);
        Assert.Equal(["Space", "yes", "F11", "Space"], _events);
    }

    [Fact]
    public void Repeated_press_does_not_activate_newly_focused_button()
    {
        Button place = CreateButton("place"), ride = CreateButton("ride");
        place.Clicked += () => _testStage.Stage.Input.Focused = ride;
        Show(0, new Row { Children = [place, ride] });
        _input.PressKeys(Key.Tab);
        for (int presses = 0; presses < 8; presses++)
        {
            _input.PressKeys(Key.E);
            _testStage.Play(0.15f);
        }
        Assert.Equal(["place"], _events);

        _testStage.Play(0.15f); // the debounce time is over
        _input.PressKeys(Key.E);
        Assert.Equal(["place", "ride"], _events);
    }

    [Theory]
    [InlineData(0.2f, 0.35f, null, false)]
    [InlineData(0.2f, 0.45f, null, true)]
    [InlineData(0.6f, 0.8f, null, false)]    // needs a pause of 1.5 times the interval
    [InlineData(0.6f, 0.95f, null, true)]
    [InlineData(5, 0.95f, null, false)]
    [InlineData(5, 1.05f, null, true)]       // but at most one second
    [InlineData(0.6f, 0.45f, Key.D, true)]   // walking resets the interval
    public void Key_that_closed_a_dialogue_reaches_the_game_again_after_a_pause(float pressInterval, float pause, Key? walkKey,
        bool isReported)
    {
        Canvas dialog = Show(0, new Button { Width = 200, Height = 100, Shortcut = Key.Space });
        _input.PressKeys(Key.Space);
        _testStage.Play(pressInterval);
        _input.PressKeys(Key.Space);
        dialog.Object.Destroy();
        if (walkKey is { } key) _input.PressKeys(key);
        _testStage.Play(pause);
        _testStage.Stage.Input.KeyPressed += key => _events.Add($"{key}");
        _input.PressKeys(Key.Space);

        Assert.Equal(isReported ? ["Space"] : [], _events);
    }

    [Fact]
    public void Held_key_is_reported_once()
    {
        _testStage.Stage.Input.KeyPressed += key => _events.Add($"{key}");
        for (int repeats = 0; repeats < 60; repeats++)
        {
            _testStage.Stage.Input.KeyDown(Key.E);
            _testStage.Step();
        }
        Assert.Equal(["E"], _events);
    }

    [Fact]
    public void Held_arrow_key_repeats_until_released()
    {
        Button[] rows = [.. Enumerable.Range(0, 100).Select(static _ => new Button { Width = 200, Height = 10 })];
        Show(0, new Column { Children = rows });
        _input.PressKeys(Key.Tab);

        _testStage.Stage.Input.KeyDown(Key.Down);
        Assert.Equal(1, RowAfter(seconds: 0.2f)); // no repeat yet
        _testStage.Play(seconds: 1);
        _testStage.Stage.Input.KeyUp(Key.Down);
        int reached = RowAfter(seconds: 0.1f);
        Assert.InRange(reached, 5, 30);
        Assert.Equal(reached, RowAfter(seconds: 1));

        int RowAfter(float seconds)
        {
            _testStage.Play(seconds);
            return Array.IndexOf(rows, _testStage.Stage.Input.Focused);
        }
    }

    [Fact]
    public void Keys_that_no_widget_uses_reach_the_game()
    {
        Show(0, new Row { Children = [new TextField(new("PelundiRounded-SemiBold", 32, Color.Black)) { Width = 300, Height = 90 }] });
        _testStage.Stage.Input.KeyPressed += key => _events.Add($"{key}");

        _testStage.Stage.Input.KeyDown(Key.F11);
        _testStage.Stage.Input.KeyDown(Key.A);
        _testStage.Step();
        Assert.True(_testStage.Stage.Input.IsHeldInWorld(Key.A));

        _testStage.Stage.Input.KeyUp(Key.A);
        _input.PressKeys(Key.Tab);
        _testStage.Stage.Input.KeyDown(Key.A); // typed into the focused text field
        _testStage.Step();
        Assert.False(_testStage.Stage.Input.IsHeldInWorld(Key.A));
        Assert.Equal(["F11", "A"], _events);
    }

    private Button CreateButton(string name) => new() { Name = name, Width = 200, Height = 100, Clicked = () => _events.Add(name) };

    private Canvas Show(int order, params Element[] children)
    {
        Canvas canvas = _testStage.Add("screen").Add(new Canvas { Order = order, Children = children });
        _testStage.Step();
        return canvas;
    }
}
