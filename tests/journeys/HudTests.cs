using System.Numerics;
using actor;
using core;
using cutscene;
using economy;
using environment;
using localization;
using phone;
using player;
using quest;
using time;
using userInterface;
using static shared.ItemNames;

namespace journeys;

/// <summary>The HUD: clock, item bar, notifications, hints, and texts and signs in the world.</summary>
public sealed class HudTests : IDisposable
{
    // The item bar appears and disappears within this time.
    private const float SlideSeconds = 0.3f;

    private readonly GameDriver _driver = new();

    public HudTests() => _driver.BeginGame().GoTo("Area 1");

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void HUD_shows_changed_coins_tickets_and_energy_while_clock_is_stopped()
    {
        SystemLocator.GameClock.Stop();
        GLOBAL.Player.SetCurrency(Currency.Money, 1250);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 12);
        GLOBAL.Player.Energy = 16;
        _driver.Wait(seconds: 0.5f);

        Assert.Equal("1.250", Find<Chip>("coins").Text);
        Assert.Equal("12", Find<Chip>("tickets").Text);
        Assert.Equal("16/80", Find<Gauge>("energy").Text);
    }

    [Fact]
    public void Clock_shows_time_of_work_shift_and_then_game_time()
    {
        _driver.SetTime("23:30");
        var timeView = new TimeView(new UITheme(_driver.Stage));
        ClockView clock = timeView.Children.OfType<ClockView>().Single();
        var shift = new TimeRunner(Time.Now, Date.Now, secondsPerStep: 1.2f, minutesPerStep: 60);
        timeView.Subscribe();
        timeView.Set(shift);
        shift.Start();
        _driver.Wait(seconds: 3); // game time passes as well
        shift.Stop();
        Assert.Equal(("01:30", "Rabu, 3 Januari"), (clock.Time, clock.Date));

        timeView.Unset();
        Assert.Equal("01:30", clock.Time);
        SystemLocator.GameClock.Set(shift.Time, shift.Date);
        _driver.Wait(seconds: 1.1f);
        Assert.Equal(("01:31", "Rabu, 3 Januari"), (clock.Time, clock.Date));
        timeView.Unsubscribe();
    }

    [Fact]
    public void Item_bar_hides_while_bag_is_empty_or_player_character_walks()
    {
        Assert.False(IsItemBarVisible());
        _driver.AddToBag(Apple).Wait(SlideSeconds);
        Assert.True(IsItemBarVisible());

        _driver.TapWorld(GLOBAL.Player.Position - Vector2.UnitX * 4).Wait(SlideSeconds);
        Assert.False(IsItemBarVisible());
        _driver.WaitUntilStanding().Wait(SlideSeconds);
        Assert.True(IsItemBarVisible());
    }

    [Fact]
    public void Item_bar_moves_aside_for_player_character_at_lower_edge()
    {
        Vector2 lowerEdge = GLOBAL.Player.Position with { Y = 1 };
        _driver.AddToBag(Apple).WalkTo(lowerEdge).Wait(SlideSeconds);
        Assert.True(IsItemBarVisible());
        Assert.False(BoundsOf(Find<Element>("floatingItemBar")).Contains(_driver.Stage.World.View.ToPixels(lowerEdge)));

        _driver.GoTo("Rumah Ibu").Wait(SlideSeconds);
        Assert.True(IsItemBarVisible()); // beside the door and the character
    }

    [Fact]
    public void Item_bar_rises_only_when_pointer_is_over_it()
    {
        _driver.AddToBag(Apple);
        _driver.Stage.Input.MovePointer(default);
        _driver.Wait(seconds: 0.5f);
        Rect barBounds = BoundsOf(Find<Element>("floatingItemBar"));
        Assert.Equal(barBounds.Y, TopWhenAt(barBounds.Y - 4), tolerance: 1);
        Assert.InRange(TopWhenAt(barBounds.Y + 4), 0, barBounds.Y - 20);

        float TopWhenAt(float y)
        {
            _driver.Stage.Input.MovePointer(new Vector2(barBounds.Center.X, y));
            _driver.Wait(seconds: 0.5f);
            return BoundsOf(Find<Element>("floatingItemBar")).Y;
        }
    }

    [Theory]
    [InlineData("Area 4", "Area 3")]
    [InlineData("Area 5", "Area 2")]
    public void Arrow_at_street_end_fades_where_it_would_cover_face_of_player_character(string street, string neighbor)
    {
        _driver.SetTime("11:00").FastTravelTo(street);
        SceneObject gate = _driver.Gate(neighbor), sign = gate.Children.Single(static child => child.Name == "Sign");
        Element arrow = sign.Get<WorldCanvas>()!.Children[0];
        Assert.Equal(1, OpacityWhenAt(gate.Get<SceneGate>()!.SpawnPosition)); // just arrived
        Assert.InRange(OpacityWhenAt(sign.Position2D + new Vector2(0, 0.5f) - FaceBounds.At(default).Center), 0.1f, 0.5f);

        float OpacityWhenAt(Vector2 position)
        {
            GLOBAL.Player.Position = position;
            _driver.Wait(seconds: 0.5f);
            return arrow.Opacity;
        }
    }

    [Fact]
    public void Door_arrow_below_clock_moves_beside_player_character_and_can_be_tapped()
    {
        _driver.FastTravelTo("Kebun Rumah Ibu");
        SceneObject gate = _driver.Gate("Rumah Ibu");
        GLOBAL.Player.Position = gate.Get<SceneGate>()!.SpawnPosition;
        _driver.Wait(seconds: 1);
        Rect arrow = BoundsOf(gate.Children.Single(static child => child.Name == "Sign").Get<WorldCanvas>()!.Children[0]);
        Assert.False(arrow.Overlaps(OnScreen(FaceBounds.At(GLOBAL.Player.Position))));

        _driver.TapWorld(_driver.Stage.World.View.ToWorld(arrow.Center)).WaitForArrival("Rumah Ibu");
    }

    [Fact]
    public void Sign_with_key_stays_opaque_but_does_not_cover_face()
    {
        _driver.GoTo("Rumah Ibu");
        IEnumerable<SceneObject> roots = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots);
        SceneObject chest = roots.Single(static sceneObject => sceneObject.Name == "Inventory");
        SceneObject sign = chest.Children.Single(static child => child.Name == "Sign");
        Element chestSign = sign.Get<WorldCanvas>()!.Children[0];
        _driver.Stage.Input.KeyDown(Key.A);
        _driver.Wait(seconds: 0.1f).Stage.Input.KeyUp(Key.A);
        GLOBAL.Player.Position = sign.Position2D + new Vector2(0, 0.5f) - FaceBounds.At(default).Center;
        _driver.Wait(seconds: 1);

        Assert.Equal(1, chestSign.Opacity);
        Assert.False(BoundsOf(chestSign).Overlaps(OnScreen(FaceBounds.At(GLOBAL.Player.Position))));
    }

    [Fact]
    public void Item_bar_stays_on_one_side_of_player_character_and_returns_to_middle()
    {
        _driver.AddToBag(Apple);
        Vector2 initialPosition = GLOBAL.Player.Position;
        float defaultX = StandAt(initialPosition);
        var lowerEdge = new Vector2(36, 1);
        float shiftedX = StandAt(lowerEdge);
        Assert.NotEqual(defaultX, shiftedX, tolerance: 100);

        foreach (Key key in (Key[])[Key.D, Key.A, Key.A, Key.D])
        {
            _driver.Stage.Input.KeyDown(key);
            _driver.Wait(seconds: 0.6f).Stage.Input.KeyUp(key);
            for (int i = 0; i < 10; i++) Assert.Equal(shiftedX, CenterAfter(seconds: 0.1f), tolerance: 100);
        }
        Assert.Equal(defaultX, StandAt(initialPosition), tolerance: 1);

        float StandAt(Vector2 position)
        {
            GLOBAL.Player.Position = position;
            return CenterAfter(seconds: 2);
        }
        float CenterAfter(float seconds)
        {
            _driver.Wait(seconds);
            return BoundsOf(Find<Element>("floatingItemBar")).Center.X;
        }
    }

    [Fact]
    public void Item_bar_covers_no_exit_in_any_place()
    {
        _driver.AddToBag(Apple);
        foreach (SceneData place in _driver.Stage.Content.All<SceneData>().Where(place => place.layout is not null))
        {
            _driver.SetTime("11:00");
            if (place != GLOBAL.CurrentScene) _driver.FastTravelTo(place);
            foreach (PlaceDoor door in place.doors)
            {
                for (int offset = -12; offset <= 12; offset += 4) CheckFrom(door.at.X / WorldDrawable.DrawingUnits + offset);
            }
        }

        void CheckFrom(float x)
        {
            GLOBAL.Player.Position = new Vector2(x, 8);
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            _driver.Wait(seconds: 0.1f);
            Element itemBar = Find<Element>("floatingItemBar");
            _driver.Stage.Input.MovePointer(Vector2.Transform(itemBar.Size / 2, itemBar.ToWindow));
            _driver.Wait(seconds: 0.4f);

            Assert.True(IsItemBarVisible());
            Assert.InRange(itemBar.Scale.X, 0.69f, 1); // large enough to read
            Rect barBounds = BoundsOf(itemBar);
            Assert.DoesNotContain(GLOBAL.CurrentScene.doors, door => BoundsOf(door).Overlaps(barBounds));
        }
    }

    [Fact]
    public void Items_and_bag_button_react_to_clicks_at_lower_screen_edge()
    {
        _driver.AddToBag(Apple);
        TapAtEdge("bag1");
        Assert.Equal(1, Find<Label>("overHead").Opacity);
        TapAtEdge("openBag");
        Find<Widget>("slot1");

        void TapAtEdge(string name)
        {
            _driver.Stage.Input.MovePointer(Vector2.Zero);
            _driver.Wait(seconds: 0.5f);
            Rect bounds = BoundsOf(Find<Widget>(name));
            _driver.Stage.Input.MovePointer(new Vector2(bounds.Center.X, _driver.Stage.Frame.Size.Y - 1));
            _driver.Wait(seconds: 0.5f).Stage.Input.Press();
            _driver.Stage.Input.Release();
            _driver.Wait(seconds: 0.5f);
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
        _driver.Wait(seconds: 0.7f);

        Rect textBounds = BoundsOf(Find<Label>("overHead")), window = new(default, _driver.Stage.Frame.Size);
        Assert.Equal(textBounds, textBounds.Intersect(window));
        Assert.DoesNotContain(SystemLocator.UISystem.HudElements, hudElement => BoundsOf(hudElement).Overlaps(textBounds));
        Assert.False(textBounds.Contains(_driver.Stage.World.View.ToPixels(GLOBAL.Player.Position + new Vector2(0, 2.5f))));
    }

    [Fact]
    public void Floating_text_of_others_does_not_cover_face_of_player_character()
    {
        SceneObject speaker = _driver.Stage.ActiveScene.Add("Voice");
        speaker.Position = new Vector3(FaceBounds.At(GLOBAL.Player.Position).Center, 0);
        speaker.Add(new FloatingSpawner(_driver.Stage.Theme)).Emit("Hangat... hangat...", sound: null);
        _driver.Wait(seconds: 0.5f);

        Rect textBounds = BoundsOf(speaker.Get<Canvas>()!.Children[0]);
        Assert.False(textBounds.Overlaps(OnScreen(FaceBounds.At(GLOBAL.Player.Position))));
    }

    [Fact]
    public void Repeated_floating_text_is_not_queued()
    {
        for (int tries = 0; tries < 9; tries++) GLOBAL.Player.ShowFloatingText("Ini bukan makanan", sound: null);
        _driver.Wait(seconds: 0.5f);
        Assert.Equal(1, Find<Label>("overHead").Opacity);

        _driver.Wait(seconds: 3.5f);
        Assert.Equal(0, Find<Label>("overHead").Opacity);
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
        _driver.FastTravelTo("Area 2").SetTime("16:00").Wait(seconds: 1);
        WorldNpcActor villager = GameDriver.Villager("Mang Pepeng");
        GLOBAL.Player.Position = villager.Position + new Vector2(x, y);
        _driver.Wait(seconds: 0.5f);

        Sprite bubble = villager.SceneObject!.Children.Single(child => child.Name == "Bubble").Get<Sprite>()!;
        Assert.True(bubble.IsRunning);
        var box = (Shape.Box)bubble.TouchShape!;
        Vector2 size = new(box.Width, box.Height), foot = new(bubble.Object.Position.X, bubble.Object.Position.Y + bubble.Lift);
        var bubbleBounds = new Rect(foot + box.Center - size / 2, size);
        Assert.False(bubbleBounds.Overlaps(FaceBounds.At(villager.Position)));
        Assert.False(bubbleBounds.Overlaps(FaceBounds.At(GLOBAL.Player.Position)));

        GLOBAL.Player.ShowFloatingText("Mang Pepeng +5", sound: null);
        _driver.Wait(seconds: 0.5f);
        Rect textBounds = BoundsOf(Find<Label>("overHead"));
        Assert.False(bubbleBounds.Contains(_driver.Stage.World.View.ToWorld(new Vector2(textBounds.Center.X, textBounds.Bottom))));
        Assert.False(textBounds.Overlaps(OnScreen(FaceBounds.At(villager.Position))));
    }

    [Fact]
    public void Place_name_disappears_after_some_seconds_and_returns_only_in_next_place()
    {
        Assert.True(Find<TitleSign>("place").IsVisible);

        _driver.Wait(seconds: 4);
        Assert.False(Find<TitleSign>("place").IsVisible);
        _driver.PressKeys(Key.Escape).PressKeys(Key.Escape).Wait(seconds: 0.1f);
        Assert.False(Find<TitleSign>("place").IsVisible); // not shown again after the phone

        _driver.GoTo("Rumah Ibu");
        Assert.True(Find<TitleSign>("place") is { IsVisible: true, Text: "Rumah Ibu" });
    }

    [Fact]
    public void Saving_shows_short_notification_that_phone_does_not_move()
    {
        _driver.Save("Local_0").Wait(seconds: 0.5f);
        Assert.Equal("Tersimpan", Find<Banner>("notification").Children.OfType<Label>().Single().Text);
        float notificationY = Find<Banner>("notification").Y;
        _driver.PressKeys(Key.Escape).Wait(seconds: 0.2f).PressKeys(Key.Escape).Wait(seconds: 0.2f); // opens and closes the phone
        Assert.Equal(notificationY, Find<Banner>("notification").Y);

        _driver.Wait(seconds: 2.1f);
        Assert.Null(_driver.Stage.Canvases.Find("notification"));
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
        Element hudElement = Find<Gauge>("energy").Parent!;
        Vector2 initialPosition = GLOBAL.Player.Position;

        GLOBAL.Player.Position = new Vector2(68, y);
        _driver.Wait(seconds: 1);
        Assert.InRange(hudElement.Opacity, 0.1f, 0.5f);

        GLOBAL.Player.Position = initialPosition;
        _driver.Wait(seconds: 1);
        Assert.Equal(1, hudElement.Opacity);
    }

    [Fact]
    public void HUD_elements_stay_opaque_and_cover_no_villager_in_any_street()
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne); // next step: the river
        _driver.UnlockAllVillagers();
        foreach (string street in (string[])["Area 2", "Area 3", "Area 4", "Area 5", "Area 1"])
        {
            _driver.SetTime("17:30").FastTravelTo(street);
            float end = GLOBAL.CurrentScene.doors.Max(static door => door.at.X) / WorldDrawable.DrawingUnits;
            for (float x = 2; x < end; x += 4) CheckFrom(x);
        }

        void CheckFrom(float x)
        {
            GLOBAL.Player.Position = new Vector2(x, 5.5f);
            GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
            _driver.Wait(seconds: 0.3f);
            Element[] hudElements = [.. SystemLocator.UISystem.HudElements.Where(static hudElement => hudElement.IsVisible)];
            Assert.All(hudElements, static hudElement => Assert.Equal(1, hudElement.Opacity));
            Rect[] coveredAreas = [.. hudElements.Append(Find<Element>("firstStep")).Select(BoundsOf)];
            foreach (WorldNpcActor villager in SystemLocator.ActorSystem.worldActors)
            {
                if (villager.Scene != GLOBAL.CurrentScene) continue;
                Rect face = OnScreen(FaceBounds.At(villager.Position));
                Assert.DoesNotContain(coveredAreas, area => area.Contains(new Vector2(face.Center.X, face.Y)));
            }
        }
    }

    [Theory]
    [InlineData("10:00", Locale.Indonesia)]
    [InlineData("15:30", Locale.English)] // "Afternoon" makes the clock wider
    public void Hint_in_own_house_overlaps_no_HUD_element(string time, Locale language)
    {
        Localization.SetLocale(language);
        SystemLocator.QuestSystem.StartQuest(_driver.Stage.Content.Get<QuestData>("Lunasi Utang Ibu"));
        _driver.EnableRegisteredCutscenes().SetTime(time).FastTravelTo("Rumah Player").Wait(seconds: 5);
        Assert.True(Find<Element>("furnish").IsVisible);
        Rect hintBounds = BoundsOf(Find<Element>("advice"));
        Assert.DoesNotContain(
            SystemLocator.UISystem.HudElements, hudElement => hudElement.IsVisible && BoundsOf(hudElement).Overlaps(hintBounds));
    }

    [Theory]
    [InlineData("Area 1", 3, 7.6f)]
    [InlineData("Rumah Ibu", 10.2f, 9.9f)] // at the back door
    public void First_step_banner_stays_opaque_and_does_not_cover_player_character(string place, float x, float y)
    {
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        if (place != "Area 1") _driver.FastTravelTo(place);
        GLOBAL.Player.Position = new Vector2(x, y);
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _driver.Wait(seconds: 4);

        Element banner = Find<Element>("firstStep");
        Assert.Equal(1, banner.Opacity);
        Assert.False(BoundsOf(banner).Contains(_driver.Stage.World.View.ToPixels(FaceBounds.At(GLOBAL.Player.Position).Center)));
    }

    [Fact]
    public void Phone_greets_player_and_counts_news()
    {
        NPCData sender = GLOBAL.Npcs[0];
        SystemLocator.NotificationState.ChatActors.Add(SystemLocator.ActorSystem.FindActor(sender)!);
        _driver.SetTime("09:00").Wait(seconds: 0.1f);
        Assert.Equal(2, Find<IconButton>("phone").Badge.Count); // the message and the daily present

        _driver.Tap("phone").Wait(seconds: 0.5f);
        Assert.Equal("Selamat pagi, Ayu!", Find<PhoneFrame>("phoneFrame").Greeting);
        Assert.Equal(1, Find<IconButton>("chat").Badge.Count);
    }

    [Fact]
    public void Game_time_stands_still_while_phone_is_open()
    {
        _driver.SetTime("09:00").PressKeys(Key.Escape).Wait(seconds: 3); // opens the phone
        Assert.Equal(Time._9AM, Time.Now);

        _driver.Tap("settings").PressKeys(Key.Escape).PressKeys(Key.Escape).Wait(seconds: 3); // closes the settings and the phone
        Assert.True(_driver.IsInVillage);
        Assert.True(Time.Now.IsAfter(Time._9AM));
    }

    [Fact]
    public void HUD_allocates_no_objects_per_frame()
    {
        SystemLocator.GameClock.Stop();
        _driver.AddToBag(Apple);
        _driver.EnableRendering().Wait(seconds: 4); // until the place name is gone
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,000 bytes
    }

    private T Find<T>(string name) where T : Element => Assert.IsAssignableFrom<T>(_driver.Stage.Canvases.Find(name));

    private static Rect BoundsOf(Element element)
    {
        Vector2 corner = Vector2.Transform(default, element.ToWindow);
        return new Rect(corner, Vector2.Transform(element.Size, element.ToWindow) - corner);
    }

    /// <summary>Converts an area of the world, where Y points up, to pixels.</summary>
    private Rect OnScreen(Rect area)
    {
        engine.View view = _driver.Stage.World.View;
        return new Rect(view.ToPixels(new Vector2(area.X, area.Bottom)), area.Size * view.PixelsPerUnit);
    }

    /// <summary>Area of the screen, in pixels, in which a tap hits this door.</summary>
    private Rect BoundsOf(PlaceDoor door)
    {
        SceneObject gate = SystemLocator.EnvironmentSystem.GetGate(door.to)!.Object;
        var box = (Shape.Box)gate.Get<Sprite>()!.TouchShape!;
        var size = new Vector2(box.Width, box.Height);
        return OnScreen(new Rect(GameDriver.CenterOf(gate) - size / 2, size));
    }

    private bool IsItemBarVisible() => BoundsOf(Find<Element>("floatingItemBar")).Y < _driver.Stage.Frame.Size.Y;
}
