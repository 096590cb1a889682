using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using localization;
using time;

namespace journeys;

/// <summary>Walking through the village by taps, and going to bed.</summary>
public sealed class VillageTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Player_character_walks_from_bed_to_shop_counter_and_back()
    {
        Vector2 bed = new Vector2(600, 176) / WorldDrawable.DrawingUnits, counter = new Vector2(464, 136) / WorldDrawable.DrawingUnits;
        _play.BeginGame().At("08:00").WalkTo(bed);

        _play.GoTo("Area 1").GoTo("Area 2").GoTo("Toserba").WalkTo(counter);
        _play.GoTo("Area 2").GoTo("Area 1").GoTo("Rumah Ibu").WalkTo(bed);
    }

    [Fact]
    public void Borrowed_umbrella_is_carried_until_it_is_returned()
    {
        _play.BeginGame();
        Sprite inHand = GLOBAL.Player.SceneObject!.Children.Single(static part => part.Name == "Errand").Get<Sprite>()!;
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        _play.GoTo("Area 1");
        Assert.Equal((true, "places/small/umbrella-carried"), (inHand.IsEnabled, inHand.Picture?.Name));

        RainTests.LetItPour(_play.Stage); // the umbrella opens
        _play.WaitUntil(() => !inHand.IsEnabled);
        Assert.True(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsUnderUmbrella);

        _play.GoTo("Rumah Ibu"); // the umbrella stays at the door
        Assert.False(inHand.IsEnabled);

        _play.GoTo("Area 1").At("01:59").Tap("ok").Wait(seconds: 5); // also after falling asleep outside
        Assert.Null(inHand.Picture);

        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne);
        _play.GoTo("Area 1");
        Assert.False(inHand.IsEnabled);
    }

    [Theory]
    [InlineData(352, 30, "Area 1")]
    [InlineData(256, 246, "Kebun Rumah Ibu")]
    public void Tap_on_doormat_leads_through_its_door(float x, float y, string place) =>
        _play.BeginGame().TapWorld(new Vector2(x, y) / WorldDrawable.DrawingUnits).Arrive(place);

    [Fact]
    public void Slow_tap_on_ground_makes_player_character_walk_there()
    {
        _play.BeginGame().GoTo("Area 1");
        Vector2 there = GLOBAL.Player.Position - Vector2.UnitX * 5;
        _play.Stage.Input.MovePointer(_play.Stage.World.View.ToPixels(there));
        _play.Stage.Input.Press();
        _play.Wait(seconds: 0.3f).Stage.Input.Release();
        _play.Wait(seconds: 0.1f).Stand();

        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, there), 0, 0.5f);
    }

    [Theory]
    [InlineData("Area 2", "15:00", "Mang Pepeng")]
    [InlineData("Kebun Rumah Ibu", "09:30", "Mama")]
    public void Tap_on_ground_at_feet_of_villager_leads_beside_them(string place, string hour, string name)
    {
        _play.BeginGame().At(hour).RideTo(place);
        Vector2 feet = Play.Villager(name).Position;
        _play.WalkTowards(feet).TapWorld(feet - new Vector2(0, 0.2f)).Stand();

        Assert.InRange(MathF.Abs(GLOBAL.Player.Position.X - feet.X), 1.5f, 2.5f);
        Assert.InRange(MathF.Abs(GLOBAL.Player.Position.Y - feet.Y), 0, 0.5f);
    }

    [Fact]
    public void Tap_on_counter_leads_to_its_front()
    {
        Vector2 goods = new Vector2(380, 205) / WorldDrawable.DrawingUnits, foot = new Vector2(336, 160) / WorldDrawable.DrawingUnits;
        _play.BeginGame().At("08:00").RideTo("Warteg").TapWorld(goods).Stand();

        Assert.InRange(GLOBAL.Player.Position.Y, foot.Y - 1.5f, foot.Y);
        Assert.InRange(GLOBAL.Player.Position.X, goods.X - 1, goods.X + 1);
    }

    [Theory]
    [InlineData("Toko Furniture", "Indra")]
    [InlineData("Cafe", "Reza")]
    [InlineData("Klinik", "Azril")]
    [InlineData("Warteg", "Bu Nina")]
    [InlineData("Salon", "Teh Lilis")]
    [InlineData("Tailor", "Uda Yusman")]
    public void Tap_above_keepers_head_leads_to_counter_and_tap_on_hair_to_him(string shop, string name)
    {
        _play.BeginGame().LetEverybodyCome().At("10:00").RideTo(shop);
        Vector2 keeper = Play.Villager(name).Position;
        _play.TapWorld(keeper + new Vector2(0, 4.4f)).Stand();
        Assert.InRange(GLOBAL.Player.Position.Y, keeper.Y - 3, keeper.Y - 1.5f);

        _play.TapWorld(keeper + new Vector2(0, 4.1f)).Stand();
        Assert.True(Stage.Current.Canvases.TakeFocus); // dialogue, or choice of a shopkeeper
    }

    [Theory]
    [InlineData("Rumah Ibu", "furniture/mirror")]
    [InlineData("Rumah Ibu", "furniture/chest-front")]
    [InlineData("Warteg", "furniture/drinks-fridge")]
    [InlineData("Gym", "furniture/weight-shelf")]
    [InlineData("Gym", "on-wall/mirror-wide")] // above the shelf
    public void Tap_on_object_at_back_wall_leads_to_its_foot(string place, string picture)
    {
        _play.BeginGame().At("12:00").RideTo(place);
        PlaceObject thing = GLOBAL.CurrentScene.layout!.things.First(thing => thing.picture.Name == $"places/{picture}");
        Vector2 middle = thing.at + new Vector2(0, thing.lift - thing.picture.Bounds.Middle.Y);
        _play.TapWorld(middle / WorldDrawable.DrawingUnits).Stand();

        Vector2 feet = GLOBAL.Player.Position * WorldDrawable.DrawingUnits;
        Assert.InRange(feet.Y, 224 - 2 * WalkMap.Cell, 224);
        Assert.InRange(feet.X, middle.X - WalkMap.Cell, middle.X + WalkMap.Cell);
    }

    [Theory]
    [InlineData("Area 1", "Area 2", 70.2f)]
    [InlineData("Area 2", "Area 1", 1.5f)]
    [InlineData("Area 2", "Area 3", 80.4f)]
    [InlineData("Area 3", "Area 2", 1.5f)]
    [InlineData("Area 3", "Area 4", 70.2f)]
    [InlineData("Area 4", "Area 1", 1.5f)]
    [InlineData("Area 4", "Area 3", 70.2f)]
    public void Walking_out_of_picture_beside_road_also_leaves_street(string street, string next, float x)
    {
        _play.BeginGame();
        SystemLocator.EnvironmentSystem.Unlock(_play.Place("Area 3"));
        SystemLocator.EnvironmentSystem.Unlock(_play.Place("Area 4"));
        _play.RideTo(street);
        GLOBAL.Player.Position = new Vector2(x, 1);
        Key way = x < 10 ? Key.A : Key.D;
        _play.Stage.Input.KeyDown(way);
        _play.Arrive(next).Stage.Input.KeyUp(way);
    }

    [Fact]
    public void Player_character_close_to_flower_bed_is_drawn_in_front_of_it()
    {
        _play.BeginGame();
        Assert.InRange(StepUp("Area 1", new Vector2(39, 6)), 6.5f, Play.Villager("Mang Pepeng").Position.Y);

        float edge = StepUp("Area 5", new Vector2(17, 1));
        SceneObject[] sunflowers = [.. _play.Stage.ActiveScene.Roots.Where(static thing => thing.Name.EndsWith("/kerb-bed"))];
        Assert.All(sunflowers, bed => Assert.InRange(edge, 1.5f, bed.Foot.Y));

        float StepUp(string place, Vector2 from)
        {
            _play.RideTo(place).WalkTo(from).Stage.Input.KeyDown(Key.W);
            _play.Wait(seconds: 1).Stage.Input.KeyUp(Key.W);
            return GLOBAL.Player.Position.Y;
        }
    }

    [Fact]
    public void Locked_or_closed_place_says_why()
    {
        _play.BeginGame().GoTo("Area 1").Knock("Area 4");
        Assert.StartsWith("Kata Ibu, papannya bilang: jalan licin", _play.Hear());
        _play.Stand().Knock("Area 4"); // the second attempt
        Assert.StartsWith("Kata Ibu, papannya bilang: jalan licin", _play.Hear());

        _play.Stand().Knock("Area 4").See<Widget>("talk");
        _play.Strike(Key.Enter).Strike(Key.Enter).Wait(seconds: 0.1f); // completes the text, then closes it
        Assert.False(_play.Has("talk"));

        _play.Stand().GoTo("Area 2").Knock("Bank");
        Assert.Equal("Bank Pelundi buka pukul 08:00 sampai 15:00.", _play.Hear());
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(7, Month.Jan, 1)); // a Sunday
        Assert.Equal("Bank Pelundi hari ini libur.", _play.Stand().Knock("Bank").Hear());
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(8, Month.Jan, 1));
        _play.GoTo("Bank");
    }

    [Fact]
    public void Place_locked_while_player_is_inside_can_be_left_but_not_entered_again()
    {
        _play.BeginGame().At("09:00").RideTo("Bank");
        SystemLocator.EnvironmentSystem.Lock(GLOBAL.CurrentScene,
            new BilingualText("Ada soang di brankas.", "There's a goose in the safe."));
        _play.Save("Local_0").Restart().Load("Local_0");

        _play.GoTo("Area 2").Knock("Bank");
        Assert.Equal("Ada soang di brankas.", _play.Hear());
    }

    [Fact]
    public void Bed_asks_before_day_ends()
    {
        _play.BeginGame().At("21:00").TapBed();
        Assert.False(_play.Has("Tidur"));
        _play.Stand().Tap("close").TapBed();
        Assert.True(_play.Has("Tidur")); // standing beside the bed already
        Assert.Equal("2/Jan/1 21", $"{Date.Now} {Time.Now}"[..10]);

        _play.Tap("close").Sleep();
        Assert.Equal("3/Jan/1 06", $"{Date.Now} {Time.Now}"[..10]);
    }

    [Fact]
    public void Sleeping_without_saving_asks_only_if_game_was_never_saved()
    {
        _play.BeginGame().At("21:00").TapBed().Tap("Tidur").Tap("no").Tap("Tidur").Tap("yes").Wait(seconds: 3);
        Assert.Equal("3/Jan/1 06", $"{Date.Now} {Time.Now}"[..10]);

        _play.Save("Local_0").At("21:00").TapBed().Tap("Tidur").Wait(seconds: 3);
        Assert.Equal("4/Jan/1 06", $"{Date.Now} {Time.Now}"[..10]);

        _play.Restart().Load("Local_0").At("21:00").TapBed().Tap("Tidur").Wait(seconds: 3);
        Assert.Equal("4/Jan/1 06", $"{Date.Now} {Time.Now}"[..10]);
    }

    [Theory]
    [InlineData("06:00", true)]
    [InlineData("11:59", true)]
    [InlineData("12:00", false)]
    [InlineData("00:30", false)] // night, not morning
    public void Going_to_bed_in_the_morning_asks_first(string time, bool isAsked)
    {
        _play.BeginGame().At(time).TapBed().Tap("Simpan & Tidur").Wait(seconds: 1);
        Assert.Equal((isAsked, !isAsked), (_play.Has("yes"), _play.Has("Local_0")));
    }

    [Theory]
    [InlineData("Simpan", "close")]
    [InlineData("Simpan & Tidur", "Local_0", "close")]
    public void Leaving_bed_before_saving_shows_notification(params string[] taps)
    {
        _play.BeginGame().At("21:00").TapBed();
        foreach (string button in taps) _play.Tap(button);
        _play.Wait(seconds: 1);
        Assert.Contains("Belum tersimpan", _play.News);
    }

    [Fact]
    public void Game_time_stands_still_while_bed_question_is_open()
    {
        _play.BeginGame().At("01:50").TapBed().Stand();
        Time asked = Time.Now;
        _play.Wait(seconds: 15);
        Assert.Equal(asked, Time.Now);

        _play.Tap("close").Wait(seconds: 2);
        Assert.True(Time.Now.IsAfter(asked));
    }

    [Fact]
    public void Player_is_sent_outside_when_stall_closes()
    {
        _play.BeginGame().GoTo("Area 1").GoTo("Warteg").At("20:59");
        _play.Wait(seconds: 3);
        _play.Tap("ok").Arrive("Area 1");

        Assert.True(_play.Has("phone"));
    }

    [Fact]
    public void Text_at_door_closes_when_player_travels_home()
    {
        _play.BeginGame().GoTo("Area 1").Knock("Area 4").See<Widget>("talk");
        GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene);
        _play.Arrive("Rumah Ibu");

        Assert.False(_play.Has("talk"));
        _play.GoTo("Area 1");
    }

    [Fact]
    public void Two_simultaneous_scene_changes_load_only_one_place()
    {
        _play.BeginGame().GoTo("Area 1").WalkTo(_play.Gate("Warteg").Get<SceneGate>()!.SpawnPosition);

        _play.TapWorld(Play.MiddleOf(_play.Gate("Warteg")));
        GLOBAL.App.LoadArea(GLOBAL.MotherHouseScene);
        for (int frames = 0; frames < 240; frames++)
        {
            _play.Wait(seconds: 1 / 60f);
            Assert.InRange(_play.Stage.Scenes.Count(scene => scene.Name.StartsWith("so_Scene")), 0, 1);
        }
        Assert.Equal("so_Scene - Warteg", GLOBAL.CurrentScene.name);
    }
}
