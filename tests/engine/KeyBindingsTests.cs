namespace engine.tests;

public sealed class KeyBindingsTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly List<string> _told = [];

    public KeyBindingsTests() => _hand = new Hand(_quiet);

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Tab_and_arrows_move_between_buttons_and_Enter_presses()
    {
        Show(0, new Grid { Columns = 2, Spacing = 20, Children = [Named("a"), Named("b"), Named("c"), Named("d")] });

        _hand.Strike(Key.Tab, Key.Enter)                                  // a
            .Strike(Key.Down, Key.Space)                                  // c
            .Strike(Key.Right, Key.Enter)                                 // d
            .Strike(Key.Tab, Key.Enter)                                   // round to a
            .StrikeWith(Key.Shift, Key.Tab).Strike(Key.Enter)             // back to d
            .Strike(Key.Up, Key.Enter);                                   // up to b

        Assert.Equal(["a", "c", "d", "a", "d", "b"], _told);
    }

    [Fact]
    public void First_arrow_key_starts_from_the_button_whose_shortcut_is_Enter()
    {
        Button main = Named("main");
        main.Shortcut = Key.Enter;
        Show(0, new Column { Spacing = 20, Children = [Named("first"), Named("second"), main] });

        _hand.Strike(Key.Up, Key.Enter);

        Assert.Equal(["second"], _told);
    }

    [Fact]
    public void Only_the_button_chosen_last_by_key_or_pointer_is_highlighted()
    {
        Button first = Named("first"), second = Named("second"), third = Named("third");
        Show(0, new Column { Spacing = 20, Children = [first, second, third] });
        (ButtonState, ButtonState, ButtonState) States() => (first.State, second.State, third.State);

        _hand.PointAt(second).Strike(Key.Tab);
        _quiet.Step();
        Assert.Equal((ButtonState.Hover, ButtonState.Normal, ButtonState.Normal), States());

        _hand.PointAt(third);
        Assert.Equal((ButtonState.Normal, ButtonState.Normal, ButtonState.Hover), States());
    }

    [Fact]
    public void Focus_ring_appears_with_the_first_key_and_disappears_with_a_click()
    {
        _quiet.Stage.Canvases.FocusRing = _quiet.Stage.Pictures.FromSvg("ring", new Rect(0, 0, 20, 20), static () =>
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 20 20'><circle cx='10' cy='10' r='9'/></svg>");
        Button button = Named("button");
        Show(0, button);
        Assert.False(HasRing());

        _hand.Strike(Key.Tab);
        Assert.True(HasRing());

        _hand.Tap(button);
        Assert.False(HasRing());

        bool HasRing()
        {
            _quiet.Step();
            _quiet.StepUntil(() => !_quiet.Stage.Pictures.IsBusy);
            _quiet.Step();
            return _quiet.Stage.Frame.Screen.Vertices.Length > 0;
        }
    }

    [Fact]
    public void Escape_and_Enter_press_their_shortcut_buttons_unless_these_are_covered()
    {
        Button close = Named("close"), yes = Named("yes"), no = Named("no");
        (close.Shortcut, yes.Shortcut, no.Shortcut) = (Key.Escape, Key.Enter, Key.Escape);
        Show(0, close);
        _hand.Strike(Key.Escape).Strike(Key.Tab);

        Canvas question = Show(1, new Fill(Color.Black), new Row { Anchor = Anchor.Middle, Children = [yes, no] });
        _quiet.Play(0.5f); // longer than the debounce time
        _hand.Strike(Key.Enter, Key.Escape);
        no.IsVisible = false;
        _hand.Strike(Key.Escape);
        question.Object.Destroy();
        _hand.Strike(Key.Escape);
        _hand.Strike(Key.Escape);

        Assert.Equal(["close", "yes", "no", "close"], _told);
    }

    [Fact]
    public void Focus_returns_to_the_previous_button_when_a_pop_up_closes()
    {
        Show(0, new Column { Children = [Named("apple"), Named("tea")] });
        _hand.Strike(Key.Tab, Key.Down, Key.Enter);
        Canvas question = Show(1, new Fill(Color.Black), Named("yes"));
        _quiet.Play(0.5f);
        _hand.Strike(Key.Tab).Strike(Key.Enter);
        question.Object.Destroy();
        _quiet.Play(0.5f);
        _hand.Strike(Key.Enter);

        Assert.Equal(["tea", "yes", "tea"], _told);
    }

    [Fact]
    public void Quick_second_press_reaches_neither_new_screen_nor_game_world()
    {
        const float Moment = 0.5f;
        Button yes = Named("yes"), close = Named("close");
        (yes.Shortcut, close.Shortcut) = (Key.Space, Key.Escape);
        _quiet.Stage.Input.KeyPressed += key => _told.Add($"{key}");
        _hand.Strike(Key.Space);
        Canvas question = Show(0, new Row { Children = [yes, close] });
        _hand.Strike(Key.Space);
        Assert.Equal(["Space"], _told);

        _quiet.Play(Moment);
        _hand.Strike(Key.Space);
        question.Object.Destroy();
        _quiet.Step();
        _hand.Strike(Key.Space, Key.F11);
        Assert.Equal(["Space", "yes", "F11"], _told);

        _quiet.Play(Moment);
        _hand.Strike(Key.Space);
        Assert.Equal(["Space", "yes", "F11", "Space"], _told);
    }

    [Fact]
    public void Repeated_press_does_not_activate_newly_focused_button()
    {
        Button place = Named("place"), ride = Named("ride");
        place.Clicked += () => _quiet.Stage.Input.Focused = ride;
        Show(0, new Row { Children = [place, ride] });
        _hand.Strike(Key.Tab);
        for (int strikes = 0; strikes < 8; strikes++)
        {
            _hand.Strike(Key.E);
            _quiet.Play(0.15f);
        }
        Assert.Equal(["place"], _told);

        _quiet.Play(0.15f); // the debounce time is over
        _hand.Strike(Key.E);
        Assert.Equal(["place", "ride"], _told);
    }

    [Theory]
    [InlineData(0.2f, 0.35f, null, false)]
    [InlineData(0.2f, 0.45f, null, true)]
    [InlineData(0.6f, 0.8f, null, false)]    // needs a pause of 1.5 times the pace
    [InlineData(0.6f, 0.95f, null, true)]
    [InlineData(5, 0.95f, null, false)]
    [InlineData(5, 1.05f, null, true)]       // but at most one second
    [InlineData(0.6f, 0.45f, Key.D, true)]   // walking resets the pace
    public void Key_that_closed_a_dialogue_reaches_the_game_again_after_a_pause(float pace, float pause, Key? walk, bool isHeard)
    {
        Canvas talk = Show(0, new Button { Width = 200, Height = 100, Shortcut = Key.Space });
        _hand.Strike(Key.Space);
        _quiet.Play(pace);
        _hand.Strike(Key.Space);
        talk.Object.Destroy();
        if (walk is { } key) _hand.Strike(key);
        _quiet.Play(pause);
        _quiet.Stage.Input.KeyPressed += key => _told.Add($"{key}");
        _hand.Strike(Key.Space);

        Assert.Equal(isHeard ? ["Space"] : [], _told);
    }

    [Fact]
    public void Held_key_is_reported_once()
    {
        _quiet.Stage.Input.KeyPressed += key => _told.Add($"{key}");
        for (int repeats = 0; repeats < 60; repeats++)
        {
            _quiet.Stage.Input.KeyDown(Key.E);
            _quiet.Step();
        }
        Assert.Equal(["E"], _told);
    }

    [Fact]
    public void Held_arrow_key_repeats_until_released()
    {
        Button[] rows = [.. Enumerable.Range(0, 100).Select(static _ => new Button { Width = 200, Height = 10 })];
        Show(0, new Column { Children = rows });
        _hand.Strike(Key.Tab);

        _quiet.Stage.Input.KeyDown(Key.Down);
        Assert.Equal(1, RowAfter(seconds: 0.2f)); // no repeat yet
        _quiet.Play(seconds: 1);
        _quiet.Stage.Input.KeyUp(Key.Down);
        int reached = RowAfter(seconds: 0.1f);
        Assert.InRange(reached, 5, 30);
        Assert.Equal(reached, RowAfter(seconds: 1));

        int RowAfter(float seconds)
        {
            _quiet.Play(seconds);
            return Array.IndexOf(rows, _quiet.Stage.Input.Focused);
        }
    }

    [Fact]
    public void Keys_that_no_widget_uses_reach_the_game()
    {
        Show(0, new Row { Children = [new TextField(new("PelundiRounded-SemiBold", 32, Color.Black)) { Width = 300, Height = 90 }] });
        _quiet.Stage.Input.KeyPressed += key => _told.Add($"{key}");

        _quiet.Stage.Input.KeyDown(Key.F11);
        _quiet.Stage.Input.KeyDown(Key.A);
        _quiet.Step();
        Assert.True(_quiet.Stage.Input.IsDown(Key.A));

        _quiet.Stage.Input.KeyUp(Key.A);
        _hand.Strike(Key.Tab);
        _quiet.Stage.Input.KeyDown(Key.A); // typed into the focused text field
        _quiet.Step();
        Assert.False(_quiet.Stage.Input.IsDown(Key.A));
        Assert.Equal(["F11", "A"], _told);
    }

    private Button Named(string name) => new() { Name = name, Width = 200, Height = 100, Clicked = () => _told.Add(name) };

    private Canvas Show(int order, params Element[] children)
    {
        Canvas canvas = _quiet.Add("screen").Add(new Canvas { Order = order, Children = children });
        _quiet.Step();
        return canvas;
    }
}
