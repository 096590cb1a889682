using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using localization;
using time;

namespace journeys;

/// <summary>She walks through her village, by taps alone.</summary>
public sealed class VillageTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void From_her_bed_to_the_counter_of_the_shop_and_back()
    {
        Vector2 bed = new Vector2(600, 176) / Thing.DrawingUnits, counter = new Vector2(464, 136) / Thing.DrawingUnits;
        _play.BeginGame().At("08:00").WalkTo(bed);

        _play.GoTo("Area 1").GoTo("Area 2").GoTo("Toserba").WalkTo(counter);
        _play.GoTo("Area 2").GoTo("Area 1").GoTo("Rumah Ibu").WalkTo(bed);
    }

    [Fact]
    public void She_has_the_umbrella_with_her_until_its_owner_has_it()
    {
        _play.BeginGame();
        Sprite inHand = GLOBAL.Player.SceneObject!.Children.Single(static part => part.Name == "Errand").Get<Sprite>()!;
        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne);
        _play.GoTo("Area 1");
        Assert.Equal((true, "places/small/umbrella-carried"), (inHand.IsEnabled, inHand.Picture?.Name));

        RainTests.LetItPour(_play.Stage); // then she opens it
        _play.WaitUntil(() => !inHand.IsEnabled);
        Assert.True(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsUnderUmbrella);

        _play.GoTo("Rumah Ibu"); // there it stands beside the door
        Assert.False(inHand.IsEnabled);

        _play.GoTo("Area 1").At("01:59").Tap("ok").Wait(seconds: 5); // also when somebody has found her asleep
        Assert.Null(inHand.Picture);

        SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne);
        _play.GoTo("Area 1");
        Assert.False(inHand.IsEnabled);
    }

    [Theory]
    [InlineData(352, 30, "Area 1")]
    [InlineData(256, 246, "Kebun Rumah Ibu")]
    public void A_doormat_leads_through_its_door(float x, float y, string place) =>
        _play.BeginGame().TapWorld(new Vector2(x, y) / Thing.DrawingUnits).Arrive(place);

    [Fact]
    public void Who_taps_the_ground_without_haste_walks_there_too()
    {
        _play.BeginGame().GoTo("Area 1");
        Vector2 there = GLOBAL.Player.Position - Vector2.UnitX * 5;
        _play.Stage.Input.MovePointer(_play.Stage.World.View.ToPixels(there));
        _play.Stage.Input.Press();
        _play.Wait(seconds: 0.3f).Stage.Input.Release();
        _play.Wait(seconds: 0.1f).Stand();

        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, there), 0, 0.5f);
    }

    [Fact]
    public void A_tap_on_a_counter_leads_before_it()
    {
        Vector2 goods = new Vector2(380, 205) / Thing.DrawingUnits, foot = new Vector2(336, 160) / Thing.DrawingUnits;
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
    public void A_tap_over_a_keepers_head_leads_before_his_counter_and_one_on_his_hair_is_for_him(string shop, string name)
    {
        _play.BeginGame().LetEverybodyCome().At("10:00").RideTo(shop);
        Vector2 keeper = Play.Villager(name).Position;
        _play.TapWorld(keeper + new Vector2(0, 4.4f)).Stand();
        Assert.InRange(GLOBAL.Player.Position.Y, keeper.Y - 3, keeper.Y - 1.5f);

        _play.TapWorld(keeper + new Vector2(0, 4.1f)).Stand();
        Assert.True(Stage.Current.Canvases.TakeFocus); // they talk, or she is asked what she wants
    }

    [Theory]
    [InlineData("Rumah Ibu", "furniture/mirror")]
    [InlineData("Rumah Ibu", "furniture/chest-front")]
    [InlineData("Warteg", "furniture/drinks-fridge")]
    [InlineData("Gym", "furniture/weight-shelf")]
    [InlineData("Gym", "on-wall/mirror-wide")] // the shelf stands below it
    public void A_tap_on_what_stands_at_the_back_wall_leads_before_its_foot(string place, string picture)
    {
        _play.BeginGame().At("12:00").RideTo(place);
        PlaceThing thing = GLOBAL.CurrentScene.layout!.things.First(thing => thing.picture.Name == $"places/{picture}");
        Vector2 middle = thing.at + new Vector2(0, thing.lift - thing.picture.Bounds.Middle.Y);
        _play.TapWorld(middle / Thing.DrawingUnits).Stand();

        Vector2 feet = GLOBAL.Player.Position * Thing.DrawingUnits;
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
    public void Whoever_walks_out_of_the_picture_beside_the_road_leaves_the_street_too(string street, string next, float x)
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
    public void However_close_she_steps_up_to_a_bed_she_is_seen_before_it()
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
    public void What_is_locked_or_closed_says_why()
    {
        _play.BeginGame().GoTo("Area 1").Knock("Area 4");
        Assert.StartsWith("Kata Ibu, papannya bilang: jalan licin", _play.Hear());
        _play.Stand().Knock("Area 4"); // perhaps now
        Assert.StartsWith("Kata Ibu, papannya bilang: jalan licin", _play.Hear());

        _play.Stand().Knock("Area 4").See<Widget>("talk");
        _play.Strike(Key.Enter).Strike(Key.Enter).Wait(seconds: 0.1f); // all of it, and on
        Assert.False(_play.Has("talk"));

        _play.Stand().GoTo("Area 2").Knock("Bank");
        Assert.Equal("Bank Pelundi buka pukul 08:00 sampai 15:00.", _play.Hear());
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(7, Month.Jan, 1)); // a Sunday
        Assert.Equal("Bank Pelundi hari ini libur.", _play.Stand().Knock("Bank").Hear());
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(8, Month.Jan, 1));
        _play.GoTo("Bank");
    }

    [Fact]
    public void From_a_place_that_a_story_has_closed_round_her_she_can_leave_but_not_come_back()
    {
        _play.BeginGame().At("09:00").RideTo("Bank");
        SystemLocator.EnvironmentSystem.Lock(GLOBAL.CurrentScene, new Wording("Ada soang di brankas.", "There's a goose in the safe."));
        _play.Save("Local_0").Restart().Load("Local_0");

        _play.GoTo("Area 2").Knock("Bank");
        Assert.Equal("Ada soang di brankas.", _play.Hear());
    }

    [Fact]
    public void Her_bed_asks_before_the_day_is_over()
    {
        _play.BeginGame().At("21:00").TapBed();
        Assert.False(_play.Has("Tidur"));
        _play.Stand().Tap("close").TapBed();
        Assert.True(_play.Has("Tidur")); // she stands beside it already
        Assert.Equal("2/Jan/1 21", $"{Date.Now} {Time.Now}"[..10]);

        _play.Tap("close").Sleep();
        Assert.Equal("3/Jan/1 06", $"{Date.Now} {Time.Now}"[..10]);
    }

    [Fact]
    public void Who_has_never_saved_is_asked_before_she_sleeps_without_it()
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
    [InlineData("00:30", false)] // it is late, and not early
    public void Whoever_goes_to_bed_in_the_morning_is_asked_first(string time, bool isAsked)
    {
        _play.BeginGame().At(time).TapBed().Tap("Simpan & Tidur").Wait(seconds: 1);
        Assert.Equal((isAsked, !isAsked), (_play.Has("yes"), _play.Has("Local_0")));
    }

    [Theory]
    [InlineData("Simpan", "close")]
    [InlineData("Simpan & Tidur", "Local_0", "close")]
    public void Who_leaves_her_bed_before_the_save_is_made_is_told(params string[] taps)
    {
        _play.BeginGame().At("21:00").TapBed();
        foreach (string button in taps) _play.Tap(button);
        _play.Wait(seconds: 1);
        Assert.Contains("Belum tersimpan", _play.News);
    }

    [Fact]
    public void Her_bed_gives_her_time_to_make_up_her_mind()
    {
        _play.BeginGame().At("01:50").TapBed().Stand();
        Time asked = Time.Now;
        _play.Wait(seconds: 15);
        Assert.Equal(asked, Time.Now);

        _play.Tap("close").Wait(seconds: 2);
        Assert.True(Time.Now.IsAfter(asked));
    }

    [Fact]
    public void When_the_stall_closes_she_is_seen_to_the_door()
    {
        _play.BeginGame().GoTo("Area 1").GoTo("Warteg").At("20:59");
        _play.Wait(seconds: 3);
        _play.Tap("ok").Arrive("Area 1");

        Assert.True(_play.Has("phone"));
    }

    [Fact]
    public void What_she_reads_at_a_door_does_not_follow_her_home()
    {
        _play.BeginGame().GoTo("Area 1").Knock("Area 4").See<Widget>("talk");
        GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene);
        _play.Arrive("Rumah Ibu");

        Assert.False(_play.Has("talk"));
        _play.GoTo("Area 1");
    }

    [Fact]
    public void Two_doors_at_once_lead_to_one_place()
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
