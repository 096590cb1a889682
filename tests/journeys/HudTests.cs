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

/// <summary>What stands around the village while she walks in it, and her phone.</summary>
public sealed class HudTests : IDisposable
{
    private readonly Play _play = new();

    public HudTests() => _play.BeginGame().GoTo("Area 1");

    public void Dispose() => _play.Dispose();

    [Fact]
    public void What_she_wins_and_spends_is_seen_also_while_the_clock_stands_still()
    {
        SystemLocator.GameClock.Stop();
        GLOBAL.Player.SetCurrency(Currency.Money, 1250);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 12);
        GLOBAL.Player.Energy = 16;
        _play.Wait(seconds: 0.5f);

        Assert.Equal(("1.250", "12", "16/80"), (See<Chip>("coins").Text, See<Chip>("tickets").Text, See<Gauge>("energy").Text));
    }

    [Fact]
    public void At_work_it_shows_how_late_it_has_become_there_and_afterwards_how_late_it_is()
    {
        _play.At("23:30");
        var status = new TimeView(new Kit(_play.Stage));
        DayCard day = status.Children.OfType<DayCard>().Single();
        var shift = new TimeRunner(Time.Now, Date.Now, secondsPerStep: 1.2f, minutesPerStep: 60);
        status.Follow();
        status.Set(shift);
        shift.Start();
        _play.Wait(seconds: 3); // minutes of the village pass as well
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
    public void Her_things_make_room_while_she_walks_and_lie_beside_her_where_she_would_be_behind_them()
    {
        Vector2 road = GLOBAL.Player.Position;
        Assert.False(IsBagThere()); // it is still empty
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
        Assert.True(IsBagThere()); // it lies beside the door, and so beside her
    }

    [Fact]
    public void They_come_up_when_she_points_at_them_and_not_at_the_pond_above()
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
    public void The_arrow_at_the_end_of_a_street_leaves_her_face_free(string street, string next)
    {
        _play.At("11:00").RideTo(street);
        SceneObject gate = _play.Gate(next), sign = gate.Children.Single(static part => part.Name == "Sign");
        Element arrow = sign.Get<WorldCanvas>()!.Children[0];
        Assert.Equal(1, OpacityWhenAt(gate.Get<SceneGate>()!.SpawnPosition)); // she has just come
        Assert.InRange(OpacityWhenAt(sign.Foot + new Vector2(0, 0.5f) - Faces.Over(default).Middle), 0.1f, 0.5f);

        float OpacityWhenAt(Vector2 place)
        {
            GLOBAL.Player.Position = place;
            _play.Wait(seconds: 0.5f);
            return arrow.Opacity;
        }
    }

    [Fact]
    public void Under_the_clock_the_arrow_of_a_door_hangs_beside_her_and_leads_in_there()
    {
        _play.RideTo("Kebun Rumah Ibu");
        SceneObject gate = _play.Gate("Rumah Ibu");
        GLOBAL.Player.Position = gate.Get<SceneGate>()!.SpawnPosition;
        _play.Wait(seconds: 1);
        Rect arrow = PlaceOf(gate.Children.Single(static part => part.Name == "Sign").Get<WorldCanvas>()!.Children[0]);
        Assert.False(arrow.Overlaps(OnScreen(Faces.Over(GLOBAL.Player.Position))));

        _play.TapWorld(_play.Stage.World.View.ToWorld(arrow.Middle)).Arrive("Rumah Ibu");
    }

    [Fact]
    public void A_sign_on_which_she_has_to_read_the_key_leaves_her_face()
    {
        _play.GoTo("Rumah Ibu");
        SceneObject sign = _play.Stage.Scenes.SelectMany(static scene => scene.Roots).Single(static thing => thing.Name == "Inventory")
            .Children.Single(static part => part.Name == "Sign");
        Element chest = sign.Get<WorldCanvas>()!.Children[0];
        _play.Stage.Input.KeyDown(Key.A);
        _play.Wait(seconds: 0.1f).Stage.Input.KeyUp(Key.A);
        GLOBAL.Player.Position = sign.Foot + new Vector2(0, 0.5f) - Faces.Over(default).Middle;
        _play.Wait(seconds: 1);

        Assert.Equal(1, chest.Opacity);
        Assert.False(PlaceOf(chest).Overlaps(OnScreen(Faces.Over(GLOBAL.Player.Position))));
    }

    [Fact]
    public void Her_things_keep_to_one_side_of_her_and_come_back_to_the_middle()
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
    public void In_no_place_a_way_out_lies_under_her_things()
    {
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        foreach (SceneData place in _play.Stage.Content.All<SceneData>().Where(place => place.layout is not null))
        {
            _play.At("11:00");
            if (place != GLOBAL.CurrentScene) _play.RideTo(place);
            foreach (PlaceDoor door in place.doors)
            {
                for (int steps = -12; steps <= 12; steps += 4) LookFrom(door.at.X / Thing.DrawingUnits + steps);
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
            Assert.InRange(strip.Scale.X, 0.69f, 1); // she can read what it holds
            Rect things = PlaceOf(strip);
            Assert.DoesNotContain(GLOBAL.CurrentScene.doors, door => PlaceOf(door).Overlaps(things));
        }
    }

    [Fact]
    public void Her_things_and_her_bag_are_tapped_where_she_has_found_them_at_the_edge_of_the_screen()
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
    [InlineData(70, 9.4f)] // at the right edge, under her purse
    [InlineData(1, 9.4f)]
    [InlineData(36, 11)] // as high as one gets in a room
    public void Words_over_her_head_can_be_read_wherever_she_is(float x, float y)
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
    public void What_somebody_calls_does_not_lie_on_her_face()
    {
        SceneObject voice = _play.Stage.ActiveScene.Add("Voice");
        voice.Position = new Vector3(Faces.Over(GLOBAL.Player.Position).Middle, 0);
        voice.Add(new FloatingSpawner(_play.Stage.Kit)).Emit("Hangat... hangat...", sound: null);
        _play.Wait(seconds: 0.5f);

        Rect words = PlaceOf(voice.Get<Canvas>()!.Children[0]);
        Assert.False(words.Overlaps(OnScreen(Faces.Over(GLOBAL.Player.Position))));
    }

    [Fact]
    public void What_she_tries_again_and_again_is_refused_in_as_many_words_as_she_can_read_meanwhile()
    {
        for (int tries = 0; tries < 9; tries++) GLOBAL.Player.ShowFloatingText("Ini bukan makanan", sound: null);
        _play.Wait(seconds: 4);

        Assert.Equal(0, See<Label>("overHead").Opacity);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(0.6f, 1.6f)] // she stands behind him
    [InlineData(-0.6f, 1.6f)]
    [InlineData(0, 2.2f)]
    [InlineData(0.4f, -0.8f)] // her news rise as high as that
    [InlineData(0.4f, -2.2f)] // and here as high as his face
    public void His_bubble_lies_neither_on_a_face_nor_under_her_news(float x, float y)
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
        Assert.False(place.Overlaps(Faces.Over(villager.Position)) || place.Overlaps(Faces.Over(GLOBAL.Player.Position)));

        GLOBAL.Player.ShowFloatingText("Mang Pepeng +5", sound: null);
        _play.Wait(seconds: 0.5f);
        Rect words = PlaceOf(See<Label>("overHead"));
        Assert.False(place.Contains(_play.Stage.World.View.ToWorld(new Vector2(words.Middle.X, words.Bottom))));
        Assert.False(words.Overlaps(OnScreen(Faces.Over(villager.Position))));
    }

    [Fact]
    public void The_name_of_the_place_leaves_when_she_has_read_it()
    {
        Assert.True(See<Sign>("place").IsVisible);

        _play.Wait(seconds: 4);
        Assert.False(See<Sign>("place").IsVisible);
        _play.Strike(Key.Escape).Strike(Key.Escape).Wait(seconds: 0.1f);
        Assert.False(See<Sign>("place").IsVisible); // she has only looked at her phone

        _play.GoTo("Rumah Ibu");
        Assert.True(See<Sign>("place") is { IsVisible: true, Text: "Rumah Ibu" });
    }

    [Fact]
    public void That_her_life_is_saved_is_said_in_passing()
    {
        _play.Save("Local_0").Wait(seconds: 0.5f);
        Assert.Equal("Tersimpan", See<Banner>("notification").Children.OfType<Label>().Single().Text);
        float over = See<Banner>("notification").Y;
        _play.Strike(Key.Escape).Wait(seconds: 0.2f).Strike(Key.Escape).Wait(seconds: 0.2f); // her phone
        Assert.Equal(over, See<Banner>("notification").Y);

        _play.Wait(seconds: 2.1f);
        Assert.Null(_play.Stage.Canvases.Find("notification"));
    }

    [Fact]
    public void A_date_reads_as_on_the_wall()
    {
        Date[] days = [Date.DayOne, new(30, Month.Oct, 2)];
        Assert.Equal(["Senin, 1 Januari", "Sabtu, 30 Oktober, tahun 2"], days.Select(day => day.GetDateLabel()));
        Localization.SetLocale(Locale.English);
        Assert.Equal(["Monday, 1 January", "Saturday, 30 October, year 2"], days.Select(day => day.GetDateLabel()));
        Localization.SetLocale(Locale.Indonesia);
    }

    [Theory]
    [InlineData(9.4f)] // the upper right corner of the lane
    [InlineData(9.1f)] // it covers only her hair
    public void Her_head_is_seen_also_behind_a_sign(float y)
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
    public void Nobody_in_a_street_stands_behind_a_sign_and_none_is_clear_over_the_name_of_a_shop()
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne); // off to the river
        _play.LetEverybodyCome();
        foreach (string street in (string[])["Area 2", "Area 3", "Area 4", "Area 5", "Area 1"])
        {
            _play.At("17:30").RideTo(street);
            float end = GLOBAL.CurrentScene.doors.Max(static door => door.at.X) / Thing.DrawingUnits;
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
                Rect face = OnScreen(Faces.Over(villager.Position));
                Assert.DoesNotContain(signs, sign => PlaceOf(sign).Contains(new Vector2(face.Middle.X, face.Y)));
            }
        }
    }

    [Fact]
    public void In_her_own_house_too_what_she_can_do_lies_on_no_sign()
    {
        SystemLocator.QuestSystem.StartQuest(_play.Stage.Content.Get<QuestData>("Lunasi Utang Ibu"));
        _play.TellStory().At("10:00").RideTo("Rumah Player").Wait(seconds: 5);
        Assert.True(See<Element>("furnish").IsVisible);
        Rect advice = PlaceOf(See<Element>("advice"));
        Assert.DoesNotContain(SystemLocator.UISystem.Signs, sign => sign.IsVisible && PlaceOf(sign).Overlaps(advice));
    }

    [Theory]
    [InlineData("Area 1", 3, 7.6f)]
    [InlineData("Rumah Ibu", 10.2f, 9.9f)] // in the back door
    public void What_she_is_to_do_can_be_read_also_where_she_would_stand_behind_it(string place, float x, float y)
    {
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        if (place != "Area 1") _play.RideTo(place);
        GLOBAL.Player.Position = new Vector2(x, y);
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        _play.Wait(seconds: 4);

        Element hint = See<Element>("firstStep");
        Assert.Equal(1, hint.Opacity);
        Assert.False(PlaceOf(hint).Contains(_play.Stage.World.View.ToPixels(Faces.Over(GLOBAL.Player.Position).Middle)));
    }

    [Fact]
    public void While_she_looks_at_her_phone_the_village_stands_still()
    {
        NPCData writer = GLOBAL.Npcs[0];
        SystemLocator.NotificationState.ChatActors.Add(SystemLocator.ActorSystem.FindActor(writer)!);
        _play.At("09:00").Wait(seconds: 0.1f);
        Assert.Equal(2, See<IconButton>("phone").Badge.Count); // today's present waits, too

        _play.Strike(Key.Escape).Wait(seconds: 3);
        Assert.Equal("Selamat pagi, Ayu!", See<PhoneFrame>("phoneFrame").Greeting);
        Assert.Equal(1, See<IconButton>("chat").Badge.Count);
        Assert.Equal(Time._9AM, Time.Now);

        _play.Tap("settings").Strike(Key.Escape).Strike(Key.Escape).Wait(seconds: 3);
        Assert.True(_play.Has("phone") && Time.Now.IsAfter(Time._9AM));
    }

    [Fact]
    public void Between_two_minutes_nothing_new_is_made_for_it()
    {
        SystemLocator.GameClock.Stop();
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(55)!, ItemQuality.Biasa);
        _play.Watch().Wait(seconds: 4); // by then she has read where she is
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

    /// <summary>The world goes upwards.</summary>
    private Rect OnScreen(Rect area)
    {
        engine.View view = _play.Stage.World.View;
        return new Rect(view.ToPixels(new Vector2(area.X, area.Bottom)), area.Size * view.PixelsPerUnit);
    }

    /// <summary>Where a door is tapped.</summary>
    private Rect PlaceOf(PlaceDoor door)
    {
        SceneObject gate = SystemLocator.EnvironmentSystem.GetGate(door.to)!.Object;
        var box = (Shape.Box)gate.Get<Sprite>()!.TouchShape!;
        var size = new Vector2(box.Width, box.Height);
        return OnScreen(new Rect(Play.MiddleOf(gate) - size / 2, size));
    }

    private bool IsBagThere() => Vector2.Transform(Vector2.Zero, See<Element>("atHand").ToWindow).Y < _play.Stage.Frame.Size.Y;
}
