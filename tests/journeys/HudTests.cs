using System.Numerics;
using actor;
using core;
using cutscene;
using economy;
using environment;
using item;
using localization;
using phone;
using player;
using quest;
using time;
using userInterface;

namespace journeys;

/// <summary>The HUD: clock, item bar, notifications, hints, and texts and signs in the world.</summary>
public sealed class HudTests : IDisposable
{
    private readonly Play _play = new();

    public HudTests() => _play.BeginGame().GoTo("Area 1");

    public void Dispose() => _play.Dispose();

    [Fact]
    public void HUD_shows_changed_coins_tickets_and_energy_while_clock_is_stopped()
    {
        SystemLocator.GameClock.Stop();
        GLOBAL.Player.SetCurrency(Currency.Money, 1250);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 12);
        GLOBAL.Player.Energy = 16;
        _play.Wait(seconds: 0.5f);

        Assert.Equal(("1.250", "12", "16/80"), (See<Chip>("coins").Text, See<Chip>("tickets").Text, See<Gauge>("energy").Text));
    }

    [Fact]
    public void Clock_shows_time_of_work_shift_and_then_game_time()
    {
        _play.At("23:30");
        var status = new TimeView(new UITheme(_play.Stage));
        ClockView day = status.Children.OfType<ClockView>().Single();
        var shift = new TimeRunner(Time.Now, Date.Now, secondsPerStep: 1.2f, minutesPerStep: 60);
        status.Follow();
        status.Set(shift);
        shift.Start();
        _play.Wait(seconds: 3); // game time passes as well
        shift.Stop();
        Assert.Equal(("01:30", "Rabu, 3 Januari"), (day.Time, day.Date));

        status.Unset();
        Assert.Equal("01:30", day.Time);
        SystemLocator.GameClock.Set(shift.Time, shift.Date);
        _play.Wait(seconds: 1.1f);
        Assert.Equal(("01:31", "Rabu, 3 Januari"), (day.Time, day.Date));
        status.Leave();
    }

    [Fact]
    public void Item_bar_hides_while_player_walks_and_never_covers_player_character()
    {
        Vector2 road = GLOBAL.Player.Position;
        Assert.False(IsBagThere()); // the bag is still empty
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        _play.Wait(seconds: 0.3f);
        Assert.True(IsBagThere());

        _play.TapWorld(road - Vector2.UnitX * 4).Wait(seconds: 0.3f);
        Assert.False(IsBagThere());
        _play.Stand().Wait(seconds: 0.3f);
        Assert.True(IsBagThere());

        Vector2 low = road with { Y = 1 };
        _play.WalkTo(low).Wait(seconds: 0.3f);
        Assert.True(IsBagThere());
        Assert.False(PlaceOf(See<Element>("atHand")).Contains(_play.Stage.World.View.ToPixels(low)));

        _play.GoTo("Rumah Ibu").Wait(seconds: 0.3f);
        Assert.True(IsBagThere()); // beside the door and the character
    }

    [Fact]
    public void Item_bar_rises_only_when_pointer_is_over_it()
    {
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        _play.Stage.Input.MovePointer(default);
        _play.Wait(seconds: 0.5f);
        Rect things = PlaceOf(See<Element>("atHand"));
        Assert.Equal(things.Y, TopWhenAt(things.Y - 4), tolerance: 1);
        Assert.InRange(TopWhenAt(things.Y + 4), 0, things.Y - 20);

        float TopWhenAt(float y)
        {
            _play.Stage.Input.MovePointer(new Vector2(things.Middle.X, y));
            _play.Wait(seconds: 0.5f);
            return PlaceOf(See<Element>("atHand")).Y;
        }
    }

    [Theory]
    [InlineData("Area 4", "Area 3")]
    [InlineData("Area 5", "Area 2")]
    public void Arrow_at_street_end_fades_where_it_would_cover_face_of_player_character(string street, string next)
    {
        _play.At("11:00").RideTo(street);
        SceneObject gate = _play.Gate(next), sign = gate.Children.Single(static part => part.Name == "Sign");
        Element arrow = sign.Get<WorldCanvas>()!.Children[0];
        Assert.Equal(1, OpacityWhenAt(gate.Get<SceneGate>()!.SpawnPosition)); // just arrived
        Assert.InRange(OpacityWhenAt(sign.Foot + new Vector2(0, 0.5f) - FaceBounds.Over(default).Middle), 0.1f, 0.5f);

        float OpacityWhenAt(Vector2 place)
        {
            GLOBAL.Player.Position = place;
            _play.Wait(seconds: 0.5f);
            return arrow.Opacity;
        }
    }

    [Fact]
    public void Door_arrow_below_clock_moves_beside_player_character_and_can_be_tapped()
    {
        _play.RideTo("Kebun Rumah Ibu");
        SceneObject gate = _play.Gate("Rumah Ibu");
        GLOBAL.Player.Position = gate.Get<SceneGate>()!.SpawnPosition;
        _play.Wait(seconds: 1);
        Rect arrow = PlaceOf(gate.Children.Single(static part => part.Name == "Sign").Get<WorldCanvas>()!.Children[0]);
        Assert.False(arrow.Overlaps(OnScreen(FaceBounds.Over(GLOBAL.Player.Position))));

        _play.TapWorld(_play.Stage.World.View.ToWorld(arrow.Middle)).Arrive("Rumah Ibu");
    }

    [Fact]
    public void Sign_with_key_stays_opaque_but_does_not_cover_face()
    {
        _play.GoTo("Rumah Ibu");
        SceneObject sign = _play.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static thing => thing.Name == "Inventory")
            .Children.Single(static part => part.Name == "Sign");
        Element chest = sign.Get<WorldCanvas>()!.Children[0];
        _play.Stage.Input.KeyDown(Key.A);
        _play.Wait(seconds: 0.1f).Stage.Input.KeyUp(Key.A);
        GLOBAL.Player.Position = sign.Foot + new Vector2(0, 0.5f) - FaceBounds.Over(default).Middle;
        _play.Wait(seconds: 1);

        Assert.Equal(1, chest.Opacity);
        Assert.False(PlaceOf(chest).Overlaps(OnScreen(FaceBounds.Over(GLOBAL.Player.Position))));
    }

    [Fact]
    public void Item_bar_stays_on_one_side_of_player_character_and_returns_to_middle()
    {
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        Vector2 road = GLOBAL.Player.Position;
        float usual = StandAt(road);
        float beside = StandAt(new Vector2(36, 1));
        Assert.NotEqual(usual, beside, tolerance: 100);

        foreach (Key way in (Key[])[Key.D, Key.A, Key.A, Key.D])
        {
            _play.Stage.Input.KeyDown(way);
            _play.Wait(seconds: 0.6f).Stage.Input.KeyUp(way);
            for (int i = 0; i < 10; i++) Assert.Equal(beside, MiddleAfter(seconds: 0.1f), tolerance: 100);
        }
        Assert.Equal(usual, StandAt(road), tolerance: 1);

        float StandAt(Vector2 place)
        {
            GLOBAL.Player.Position = place;
            return MiddleAfter(seconds: 2);
        }
        float MiddleAfter(float seconds)
        {
            _play.Wait(seconds);
            return PlaceOf(See<Element>("atHand")).Middle.X;
        }
    }

    [Fact]
    public void Item_bar_covers_no_exit_in_any_place()
    {
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        foreach (SceneData place in _play.Stage.Content.All<SceneData>().Where(place => place.layout is not null))
        {
            _play.At("11:00");
            if (place != GLOBAL.CurrentScene) _play.RideTo(place);
            foreach (PlaceDoor door in place.doors)
            {
                for (int steps = -12; steps <= 12; steps += 4) LookFrom(door.at.X / WorldDrawable.DrawingUnits + steps);
            }
        }

        void LookFrom(float x)
        {
            GLOBAL.Player.Position = new Vector2(x, 8);
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            _play.Wait(seconds: 0.1f);
            Element strip = See<Element>("atHand");
            _play.Stage.Input.MovePointer(Vector2.Transform(strip.Size / 2, strip.ToWindow));
            _play.Wait(seconds: 0.4f);

            Assert.True(IsBagThere());
            Assert.InRange(strip.Scale.X, 0.69f, 1); // large enough to read
            Rect things = PlaceOf(strip);
            Assert.DoesNotContain(GLOBAL.CurrentScene.doors, door => PlaceOf(door).Overlaps(things));
        }
    }

    [Fact]
    public void Items_and_bag_button_react_to_clicks_at_lower_screen_edge()
    {
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        TapAtEdge("bag1");
        Assert.Equal(1, See<Label>("overHead").Opacity);
        TapAtEdge("openBag");
        See<Widget>("slot1");

        void TapAtEdge(string thing)
        {
            _play.Stage.Input.MovePointer(Vector2.Zero);
            _play.Wait(seconds: 0.5f);
            Rect seen = PlaceOf(See<Widget>(thing));
            _play.Stage.Input.MovePointer(new Vector2(seen.Middle.X, _play.Stage.Frame.Size.Y - 1));
            _play.Wait(seconds: 0.5f).Stage.Input.Press();
            _play.Stage.Input.Release();
            _play.Wait(seconds: 0.5f);
        }
    }

    [Theory]
    [InlineData(36, 5.5f)]
    [InlineData(70, 9.4f)] // at the right edge, below the coins
    [InlineData(1, 9.4f)]
    [InlineData(36, 11)] // the highest position in a room
    public void Floating_text_stays_in_window_and_overlaps_no_HUD_element(float x, float y)
    {
        GLOBAL.Player.Position = new Vector2(x, y);
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        GLOBAL.Player.ShowFloatingText("Bawang: pegang, lalu seret", sound: null);
        _play.Wait(seconds: 0.7f);

        Rect words = PlaceOf(See<Label>("overHead")), window = new(default, _play.Stage.Frame.Size);
        Assert.Equal(words, words.Shared(window));
        Assert.DoesNotContain(SystemLocator.UISystem.Signs, sign => PlaceOf(sign).Overlaps(words));
        Assert.False(words.Contains(_play.Stage.World.View.ToPixels(GLOBAL.Player.Position + new Vector2(0, 2.5f))));
    }

    [Fact]
    public void Floating_text_of_others_does_not_cover_face_of_player_character()
    {
        SceneObject voice = _play.Stage.ActiveScene.Add("Voice");
        voice.Position = new Vector3(FaceBounds.Over(GLOBAL.Player.Position).Middle, 0);
        voice.Add(new FloatingSpawner(_play.Stage.Theme)).Emit("Hangat... hangat...", sound: null);
        _play.Wait(seconds: 0.5f);

        Rect words = PlaceOf(voice.Get<Canvas>()!.Children[0]);
        Assert.False(words.Overlaps(OnScreen(FaceBounds.Over(GLOBAL.Player.Position))));
    }

    [Fact]
    public void Repeated_floating_text_is_not_queued()
    {
        for (int tries = 0; tries < 9; tries++) GLOBAL.Player.ShowFloatingText("Ini bukan makanan", sound: null);
        _play.Wait(seconds: 4);

        Assert.Equal(0, See<Label>("overHead").Opacity);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(0.6f, 1.6f)] // behind the villager
    [InlineData(-0.6f, 1.6f)]
    [InlineData(0, 2.2f)]
    [InlineData(0.4f, -0.8f)] // floating text reaches the bubble
    [InlineData(0.4f, -2.2f)] // floating text reaches the face
    public void Villager_bubble_covers_no_face_and_no_floating_text_covers_it(float x, float y)
    {
        _play.RideTo("Area 2").At("16:00").Wait(seconds: 1);
        WorldNpcActor villager = Play.Villager("Mang Pepeng");
        GLOBAL.Player.Position = villager.Position + new Vector2(x, y);
        _play.Wait(seconds: 0.5f);

        Sprite bubble = villager.SceneObject!.Children.Single(part => part.Name == "Bubble").Get<Sprite>()!;
        Assert.True(bubble.IsRunning);
        var box = (Shape.Box)bubble.TouchShape!;
        Vector2 size = new(box.Width, box.Height), foot = new(bubble.Object.Position.X, bubble.Object.Position.Y + bubble.Lift);
        var place = new Rect(foot + box.Middle - size / 2, size);
        Assert.False(place.Overlaps(FaceBounds.Over(villager.Position)) || place.Overlaps(FaceBounds.Over(GLOBAL.Player.Position)));

        GLOBAL.Player.ShowFloatingText("Mang Pepeng +5", sound: null);
        _play.Wait(seconds: 0.5f);
        Rect words = PlaceOf(See<Label>("overHead"));
        Assert.False(place.Contains(_play.Stage.World.View.ToWorld(new Vector2(words.Middle.X, words.Bottom))));
        Assert.False(words.Overlaps(OnScreen(FaceBounds.Over(villager.Position))));
    }

    [Fact]
    public void Place_name_disappears_after_some_seconds_and_returns_only_in_next_place()
    {
        Assert.True(See<TitleSign>("place").IsVisible);

        _play.Wait(seconds: 4);
        Assert.False(See<TitleSign>("place").IsVisible);
        _play.Strike(Key.Escape).Strike(Key.Escape).Wait(seconds: 0.1f);
        Assert.False(See<TitleSign>("place").IsVisible); // not shown again after the phone

        _play.GoTo("Rumah Ibu");
        Assert.True(See<TitleSign>("place") is { IsVisible: true, Text: "Rumah Ibu" });
    }

    [Fact]
    public void Saving_shows_short_notification()
    {
        _play.Save("Local_0").Wait(seconds: 0.5f);
        Assert.Equal("Tersimpan", See<Banner>("notification").Children.OfType<Label>().Single().Text);
        float over = See<Banner>("notification").Y;
        _play.Strike(Key.Escape).Wait(seconds: 0.2f).Strike(Key.Escape).Wait(seconds: 0.2f); // opens and closes the phone
        Assert.Equal(over, See<Banner>("notification").Y);

        _play.Wait(seconds: 2.1f);
        Assert.Null(_play.Stage.Canvases.Find("notification"));
    }

    [Fact]
    public void Date_label_names_weekday_and_from_second_year_also_the_year()
    {
        Date[] days = [Date.DayOne, new(30, Month.Oct, 2)];
        Assert.Equal(["Senin, 1 Januari", "Sabtu, 30 Oktober, tahun 2"], days.Select(day => day.GetDateLabel()));
        Localization.SetLocale(Locale.English);
        Assert.Equal(["Monday, 1 January", "Saturday, 30 October, year 2"], days.Select(day => day.GetDateLabel()));
        Localization.SetLocale(Locale.Indonesia);
    }

    [Theory]
    [InlineData(9.4f)] // the upper right corner of the lane
    [InlineData(9.1f)] // covers only the hair
    public void HUD_element_fades_where_it_covers_head_of_player_character(float y)
    {
        Element sign = See<Gauge>("energy").Parent!;
        Vector2 road = GLOBAL.Player.Position;

        GLOBAL.Player.Position = new Vector2(68, y);
        _play.Wait(seconds: 1);
        Assert.InRange(sign.Opacity, 0.1f, 0.5f);

        GLOBAL.Player.Position = road;
        _play.Wait(seconds: 1);
        Assert.Equal(1, sign.Opacity);
    }

    [Fact]
    public void HUD_elements_stay_opaque_and_cover_no_villager_in_any_street()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne); // next step: the river
        _play.LetEverybodyCome();
        foreach (string street in (string[])["Area 2", "Area 3", "Area 4", "Area 5", "Area 1"])
        {
            _play.At("17:30").RideTo(street);
            float end = GLOBAL.CurrentScene.doors.Max(static door => door.at.X) / WorldDrawable.DrawingUnits;
            for (float x = 2; x < end; x += 4) LookFrom(x);
        }

        void LookFrom(float x)
        {
            GLOBAL.Player.Position = new Vector2(x, 5.5f);
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            _play.Wait(seconds: 0.3f);
            Element[] signs = [.. SystemLocator.UISystem.Signs.Where(static sign => sign.IsVisible), See<Element>("firstStep")];
            Assert.All(signs[..^1], static sign => Assert.Equal(1, sign.Opacity));
            foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors.Where(static he => he.Scene == GLOBAL.CurrentScene))
            {
                Rect face = OnScreen(FaceBounds.Over(villager.Position));
                Assert.DoesNotContain(signs, sign => PlaceOf(sign).Contains(new Vector2(face.Middle.X, face.Y)));
            }
        }
    }

    [Fact]
    public void Hint_in_own_house_overlaps_no_HUD_element()
    {
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Lunasi Utang Ibu"));
        _play.TellStory().At("10:00").RideTo("Rumah Player").Wait(seconds: 5);
        Assert.True(See<Element>("furnish").IsVisible);
        Rect advice = PlaceOf(See<Element>("advice"));
        Assert.DoesNotContain(SystemLocator.UISystem.Signs, sign => sign.IsVisible && PlaceOf(sign).Overlaps(advice));
    }

    [Theory]
    [InlineData("Area 1", 3, 7.6f)]
    [InlineData("Rumah Ibu", 10.2f, 9.9f)] // at the back door
    public void First_step_banner_stays_opaque_and_does_not_cover_player_character(string place, float x, float y)
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        if (place != "Area 1") _play.RideTo(place);
        GLOBAL.Player.Position = new Vector2(x, y);
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _play.Wait(seconds: 4);

        Element hint = See<Element>("firstStep");
        Assert.Equal(1, hint.Opacity);
        Assert.False(PlaceOf(hint).Contains(_play.Stage.World.View.ToPixels(FaceBounds.Over(GLOBAL.Player.Position).Middle)));
    }

    [Fact]
    public void Game_time_stands_still_while_phone_is_open()
    {
        NPCData writer = GLOBAL.Npcs[0];
        SystemLocator.NotificationState.ChatActors.Add(SystemLocator.ActorSystem.FindActor(writer)!);
        _play.At("09:00").Wait(seconds: 0.1f);
        Assert.Equal(2, See<IconButton>("phone").Badge.Count); // the message and the daily present

        _play.Strike(Key.Escape).Wait(seconds: 3);
        Assert.Equal("Selamat pagi, Ayu!", See<PhoneFrame>("phoneFrame").Greeting);
        Assert.Equal(1, See<IconButton>("chat").Badge.Count);
        Assert.Equal(Time._9AM, Time.Now);

        _play.Tap("settings").Strike(Key.Escape).Strike(Key.Escape).Wait(seconds: 3);
        Assert.True(_play.Has("phone") && Time.Now.IsAfter(Time._9AM));
    }

    [Fact]
    public void HUD_allocates_no_objects_per_frame()
    {
        SystemLocator.GameClock.Stop();
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        _play.Watch().Wait(seconds: 4); // until the place name is gone
        long before = GC.GetAllocatedBytesForCurrentThread();

        _play.Wait(seconds: 10);

        // One object a frame would be 14,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    private T See<T>(string name) where T : Element => Assert.IsAssignableFrom<T>(_play.Stage.Canvases.Find(name));

    private static Rect PlaceOf(Element sign)
    {
        Vector2 corner = Vector2.Transform(default, sign.ToWindow);
        return new Rect(corner, Vector2.Transform(sign.Size, sign.ToWindow) - corner);
    }

    /// <summary>Converts an area of the world, where Y points up, to pixels.</summary>
    private Rect OnScreen(Rect area)
    {
        engine.View view = _play.Stage.World.View;
        return new Rect(view.ToPixels(new Vector2(area.X, area.Bottom)), area.Size * view.PixelsPerUnit);
    }

    /// <summary>Area of the screen, in pixels, in which a tap hits this door.</summary>
    private Rect PlaceOf(PlaceDoor door)
    {
        SceneObject gate = SystemLocator.EnvironmentSystem.GetGate(door.to)!.Object;
        var box = (Shape.Box)gate.Get<Sprite>()!.TouchShape!;
        var size = new Vector2(box.Width, box.Height);
        return OnScreen(new Rect(Play.MiddleOf(gate) - size / 2, size));
    }

    private bool IsBagThere() => Vector2.Transform(Vector2.Zero, See<Element>("atHand").ToWindow).Y < _play.Stage.Frame.Size.Y;
}
