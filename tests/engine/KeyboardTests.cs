namespace engine.tests;

public sealed class KeyboardTests : IDisposable
{
    // After this time, the next press on a new screen is no longer dropped as too quick.
    private const float DebounceSeconds = 0.5f;

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;

    // Names of clicked buttons, and keys that reach the game.
    private readonly List<string> _events = [];

    public KeyboardTests() => _input = new InputSimulator(_testStage);

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Tab_moves_through_all_buttons_and_around()
    {
        Show(new Row { Spacing = 20, Children = [CreateButton("a"), CreateButton("b")] });

        _input.PressKeys(Key.Tab, Key.Enter).PressKeys(Key.Tab, Key.Enter).PressKeys(Key.Tab, Key.Enter);
        Assert.Equal(["a", "b", "a"], _events);

        _input.PressKeyCombination(Key.Shift, Key.Tab).PressKeys(Key.Enter);
        Assert.Equal(["a", "b", "a", "b"], _events);
    }

    [Fact]
    public void Arrow_keys_move_to_the_next_button_in_their_direction()
    {
        string[] names = ["upper left", "upper right", "lower left", "lower right"];
        Show(new Grid { Columns = 2, Spacing = 20, Children = [.. names.Select(name => CreateButton(name))] });
        _input.PressKeys(Key.Tab);

        _input.PressKeys(Key.Down, Key.Space).PressKeys(Key.Right, Key.Enter).PressKeys(Key.Up, Key.Enter).PressKeys(Key.Left, Key.Enter);

        Assert.Equal(["lower left", "lower right", "upper right", "upper left"], _events);
    }

    [Fact]
    public void First_arrow_key_starts_from_the_button_whose_shortcut_is_Enter()
    {
        Button main = CreateButton("main", shortcut: Key.Enter);
        Show(new Column { Spacing = 20, Children = [CreateButton("first"), CreateButton("second"), main] });

        _input.PressKeys(Key.Up, Key.Enter);

        Assert.Equal(["second"], _events);
    }

    [Fact]
    public void Only_the_button_chosen_last_by_key_or_pointer_is_highlighted()
    {
        Button[] buttons = [CreateButton("first"), CreateButton("second"), CreateButton("third")];
        Show(new Column { Spacing = 20, Children = buttons });

        _input.PointAt(buttons[1]).PressKeys(Key.Tab);
        _testStage.Step();
        Assert.Equal([ButtonState.Hover, ButtonState.Normal, ButtonState.Normal], buttons.Select(button => button.State));

        _input.PointAt(buttons[2]);
        Assert.Equal([ButtonState.Normal, ButtonState.Normal, ButtonState.Hover], buttons.Select(button => button.State));
    }

    [Fact]
    public void Focus_ring_appears_with_the_first_key_and_disappears_with_a_click()
    {
        _testStage.Stage.Canvases.FocusRing = _testStage.Stage.Pictures.FromSvg("ring", new Rect(0, 0, 20, 20), static () =>
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 20 20'><circle cx='10' cy='10' r='9'/></svg>");
        Button button = CreateButton("button");
        Show(button);
        Assert.False(HasRing());

        _input.PressKeys(Key.Tab);
        Assert.True(HasRing());

        _input.Tap(button);
        Assert.False(HasRing());

        // The button itself has no picture, so the ring is all that could be drawn.
        bool HasRing()
        {
            _testStage.Step();
            _testStage.StepUntil(() => !_testStage.Stage.Pictures.IsBusy);
            _testStage.Step();
            return _testStage.Stage.Frame.Screen.QuadCount > 0;
        }
    }

    [Fact]
    public void Key_presses_the_button_that_has_it_as_its_shortcut()
    {
        Show(new Row { Children = [CreateButton("yes", shortcut: Key.Enter), CreateButton("no", shortcut: Key.Escape)] });

        _input.PressKeys(Key.Escape, Key.Enter);

        Assert.Equal(["no", "yes"], _events);
    }

    [Fact]
    public void Shortcut_does_not_press_a_button_below_a_pop_up()
    {
        Show(CreateButton("close", shortcut: Key.Escape));
        _input.PressKeys(Key.Tab); // focuses the button, too
        Canvas popUp = ShowPopUp(new Fill(Color.Black));
        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Escape);
        Assert.Empty(_events);

        popUp.Object.Destroy();
        _testStage.Step();
        _input.PressKeys(Key.Escape);
        Assert.Equal(["close"], _events);
    }

    [Fact]
    public void Shortcut_does_not_press_a_hidden_button()
    {
        Button close = CreateButton("close", shortcut: Key.Escape);
        Show(close);
        _input.PressKeys(Key.Escape);

        close.IsVisible = false;
        _input.PressKeys(Key.Escape);

        Assert.Equal(["close"], _events);
    }

    [Fact]
    public void Focus_returns_to_the_previous_button_when_a_pop_up_closes()
    {
        Show(new Column { Children = [CreateButton("apple"), CreateButton("tea")] });
        _input.PressKeys(Key.Tab, Key.Down, Key.Enter);
        Canvas question = ShowPopUp(new Fill(Color.Black), CreateButton("yes"));
        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Tab).PressKeys(Key.Enter);

        question.Object.Destroy();
        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Enter);

        Assert.Equal(["tea", "yes", "tea"], _events);
    }

    [Fact]
    public void Quick_second_press_does_not_reach_a_screen_that_has_just_opened()
    {
        RecordKeysInGame();
        _input.PressKeys(Key.Space);
        Show(CreateButton("yes", shortcut: Key.Space));
        _input.PressKeys(Key.Space);
        Assert.Equal(["Space"], _events);

        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Space);
        Assert.Equal(["Space", "yes"], _events);
    }

    [Fact]
    public void Quick_second_press_does_not_reach_the_game_when_a_screen_has_just_closed()
    {
        RecordKeysInGame();
        Canvas question = Show(CreateButton("yes", shortcut: Key.Space));
        _input.PressKeys(Key.Space);
        question.Object.Destroy();
        _testStage.Step();
        _input.PressKeys(Key.Space, Key.F11); // only keys that confirm are dropped
        Assert.Equal(["yes", "F11"], _events);

        _testStage.Play(DebounceSeconds);
        _input.PressKeys(Key.Space);
        Assert.Equal(["yes", "F11", "Space"], _events);
    }

    [Fact]
    public void Repeated_press_does_not_activate_newly_focused_button()
    {
        const float quickIntervalSeconds = 0.15f;
        Button place = CreateButton("place"), ride = CreateButton("ride");
        place.Clicked += () => _testStage.Stage.Input.Focused = ride;
        Show(new Row { Children = [place, ride] });
        _input.PressKeys(Key.Tab);
        for (int presses = 0; presses < 8; presses++)
        {
            _input.PressKeys(Key.E);
            _testStage.Play(quickIntervalSeconds);
        }
        Assert.Equal(["place"], _events);

        _testStage.Play(quickIntervalSeconds); // twice the interval is a pause
        _input.PressKeys(Key.E);
        Assert.Equal(["place", "ride"], _events);
    }

    [Theory]
    [InlineData(0.2f, 0.35f, false)] // needs at least 0.4 s
    [InlineData(0.2f, 0.45f, true)]
    [InlineData(0.6f, 0.8f, false)] // needs 1.5 times the interval
    [InlineData(0.6f, 0.95f, true)]
    [InlineData(5, 0.95f, false)]
    [InlineData(5, 1.05f, true)] // but at most one second
    public void Key_that_closed_a_dialogue_reaches_the_game_again_after_a_pause(float pressInterval, float pause, bool isReported)
    {
        CloseDialogueByTwoPresses(pressInterval);
        _testStage.Play(pause);
        RecordKeysInGame();
        _input.PressKeys(Key.Space);

        Assert.Equal(isReported ? ["Space"] : [], _events);
    }

    [Fact]
    public void After_walking_a_short_pause_is_enough_whatever_the_interval_was_before()
    {
        CloseDialogueByTwoPresses(pressInterval: 0.6f);
        _input.PressKeys(Key.D);
        _testStage.Play(0.45f);
        RecordKeysInGame();
        _input.PressKeys(Key.Space);

        Assert.Equal(["Space"], _events);
    }

    [Fact]
    public void Held_key_is_reported_once()
    {
        RecordKeysInGame();

        // The operating system repeats the event while a key is held.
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
        Show(new Column { Children = rows });
        _input.PressKeys(Key.Tab);

        _testStage.Stage.Input.KeyDown(Key.Down);
        Assert.Equal(1, FocusedRowAfter(seconds: 0.2f)); // no repeat yet

        _testStage.Play(seconds: 1);
        _testStage.Stage.Input.KeyUp(Key.Down);
        int reachedRow = FocusedRowAfter(seconds: 0.1f);
        Assert.InRange(reachedRow, 5, 30);
        Assert.Equal(reachedRow, FocusedRowAfter(seconds: 1));

        int FocusedRowAfter(float seconds)
        {
            _testStage.Play(seconds);
            return Array.IndexOf(rows, _testStage.Stage.Input.Focused);
        }
    }

    [Fact]
    public void Letter_reaches_the_game_unless_it_is_typed_into_a_text_field()
    {
        RecordKeysInGame();
        Show(new TextField(new("PelundiRounded-SemiBold", 32, Color.Black)) { Width = 300, Height = 90 });

        _testStage.Stage.Input.KeyDown(Key.A);
        _testStage.Step();
        Assert.True(_testStage.Stage.Input.IsHeldInWorld(Key.A));
        _testStage.Stage.Input.KeyUp(Key.A);

        _input.PressKeys(Key.Tab); // focuses the text field
        _testStage.Stage.Input.KeyDown(Key.A);
        _testStage.Step();
        Assert.False(_testStage.Stage.Input.IsHeldInWorld(Key.A));
        Assert.Equal(["A"], _events);
    }

    private void RecordKeysInGame() => _testStage.Stage.Input.KeyPressed += key => _events.Add($"{key}");

    /// <summary>Shows a dialogue that is advanced by Space, and closes it after the second press.</summary>
    private void CloseDialogueByTwoPresses(float pressInterval)
    {
        Canvas dialog = Show(new Button { Width = 200, Height = 100, Shortcut = Key.Space });
        _input.PressKeys(Key.Space);
        _testStage.Play(pressInterval);
        _input.PressKeys(Key.Space);
        dialog.Object.Destroy();
    }

    private Button CreateButton(string name, Key? shortcut = null) =>
        new() { Name = name, Width = 200, Height = 100, Shortcut = shortcut, Clicked = () => _events.Add(name) };

    private Canvas Show(params Element[] elements) => Show(new Canvas { Children = elements });
    private Canvas ShowPopUp(params Element[] elements) => Show(new Canvas { Children = elements, Order = 1 });

    private Canvas Show(Canvas canvas)
    {
        _testStage.Add("screen").Add(canvas);
        _testStage.Step();
        return canvas;
    }
}
