/*
 * Plays the village through its input: taps, keys and doors move the player character, and the
 * tests check where she ends up, which texts appear and how the clock goes on. Each test calls
 * BeginGame itself and then sets time and place, as the outcome often depends on opening hours.
 * Walks and scene changes take several frames, so a test waits for standing or arrival before it
 * checks the result. Points measured in the drawings are divided by WorldDrawable.DrawingUnits to
 * get world positions.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using localization;
using time;

namespace journeys;

/// <summary>Walking through the village by taps, places that are closed, and going to bed.</summary>
public sealed class VillageTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Player_character_walks_from_bed_to_shop_counter_and_back()
    {
        Vector2 bed = new Vector2(600, 176) / WorldDrawable.DrawingUnits, counter = new Vector2(464, 136) / WorldDrawable.DrawingUnits;
        _driver.BeginGame().SetTime("08:00").WalkTo(bed);

        // Each step uses a door or a street end, so the whole route must be passable in both
        // directions.
        _driver.GoTo("Area 1").GoTo("Area 2").GoTo("Toserba").WalkTo(counter);
        _driver.GoTo("Area 2").GoTo("Area 1").GoTo("Rumah Ibu").WalkTo(bed);
    }

    [Fact]
    public void Borrowed_umbrella_is_carried_until_it_is_returned()
    {
        _driver.BeginGame();
        // This child of the player character shows what she carries in her hand.
        Sprite umbrella = GLOBAL.Player.SceneObject!.Children.Single(static child => child.Name == "Errand").Get<Sprite>()!;
        // Marks the cutscene as completed without playing it, which is enough to lend the
        // umbrella.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Amplop Ceria"), Date.DayOne); // lends it

        // Outdoors, the player character carries it in her hand.
        _driver.GoTo("Area 1");
        Assert.True(umbrella.IsEnabled);
        Assert.Equal("places/small/umbrella-carried", umbrella.Picture?.Name);

        // In rain, she holds it over her head.
        RainTests.StartRain(_driver.Stage);
        // The sprite in her hand disappears when the open umbrella becomes part of her figure.
        _driver.WaitUntil(() => !umbrella.IsEnabled);
        Assert.True(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsUnderUmbrella);

        // At home, it stays at the door, also after she has fallen asleep outside.
        _driver.GoTo("Rumah Ibu");
        Assert.False(umbrella.IsEnabled);
        // One minute before she falls asleep outside, so that the game itself brings her home, not
        // a walk through the door.
        _driver.GoTo("Area 1").SetTime("01:59").Tap("ok").Wait(seconds: 5);
        Assert.Null(umbrella.Picture);

        // Afterwards, it belongs to its owner again.
        SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>("Utang"), Date.DayOne); // returns it
        // Outdoors is where a borrowed umbrella would be visible, so its absence is checked there.
        _driver.GoTo("Area 1");
        Assert.False(umbrella.IsEnabled);
    }

    [Theory]
    [InlineData(352, 30, "Area 1")]
    [InlineData(256, 246, "Kebun Rumah Ibu")]
    public void Tap_on_doormat_leads_through_its_door(float x, float y, string place) =>
        _driver.BeginGame().TapWorld(new Vector2(x, y) / WorldDrawable.DrawingUnits).WaitForArrival(place);

    [Fact]
    public void Slow_tap_on_ground_makes_player_character_walk_there()
    {
        _driver.BeginGame().GoTo("Area 1");
        Vector2 target = GLOBAL.Player.Position - Vector2.UnitX * 5;
        // The pointer stays down for 0.3 seconds, longer than in a quick tap, and must still count
        // as a tap on the ground.
        _driver.MovePointer(_driver.Stage.World.View.ToPixels(target)).PressPointer().Wait(seconds: 0.3f).ReleasePointer();
        _driver.Wait(seconds: 0.1f).WaitUntilStanding();

        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, target), 0, 0.5f);
    }

    [Theory]
    [InlineData("Area 2", "15:00", "Mang Pepeng")]
    [InlineData("Kebun Rumah Ibu", "09:30", "Mama")]
    public void Tap_on_ground_at_feet_of_villager_leads_beside_them(string place, string hour, string name)
    {
        _driver.BeginGame().SetTime(hour).FastTravelTo(place);
        Vector2 feet = GameDriver.Villager(name).Position;
        // The tap lands just below the feet, on the ground and not on the villager.
        _driver.WalkTowards(feet).TapWorld(feet - new Vector2(0, 0.2f)).WaitUntilStanding();

        // She must stop to the left or right of the villager, at nearly the same height, and not
        // inside them.
        Assert.InRange(MathF.Abs(GLOBAL.Player.Position.X - feet.X), 1.5f, 2.5f);
        Assert.InRange(MathF.Abs(GLOBAL.Player.Position.Y - feet.Y), 0, 0.5f);
    }

    [Fact]
    public void Tap_on_counter_leads_to_its_front()
    {
        Vector2 counterTop = new Vector2(380, 205) / WorldDrawable.DrawingUnits;
        Vector2 counterFoot = new Vector2(336, 160) / WorldDrawable.DrawingUnits;
        _driver.BeginGame().SetTime("08:00").FastTravelTo("Warteg").TapWorld(counterTop).WaitUntilStanding();

        // She stands below the counter's foot, by 1.5 at most, although the tap was on its top.
        // Sideways, she follows the tapped point.
        Assert.InRange(GLOBAL.Player.Position.Y, counterFoot.Y - 1.5f, counterFoot.Y);
        Assert.InRange(GLOBAL.Player.Position.X, counterTop.X - 1, counterTop.X + 1);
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
        _driver.BeginGame().UnlockAllVillagers().SetTime("10:00").FastTravelTo(shop);
        Vector2 keeper = GameDriver.Villager(name).Position;
        // The two taps are only 0.3 apart. The upper one must miss the keeper and count as a tap
        // on the room, the lower one must still hit the hair.
        _driver.TapWorld(keeper + new Vector2(0, 4.4f)).WaitUntilStanding();
        // In front of the counter, which keeps her at least 1.5 below the keeper.
        Assert.InRange(GLOBAL.Player.Position.Y, keeper.Y - 3, keeper.Y - 1.5f);

        _driver.TapWorld(keeper + new Vector2(0, 4.1f)).WaitUntilStanding();
        Assert.True(Stage.Current.Canvases.HasOpenScreen); // dialogue, or choice of a shopkeeper
    }

    [Theory]
    [InlineData("Rumah Ibu", "furniture/mirror")]
    [InlineData("Rumah Ibu", "furniture/chest-front")]
    [InlineData("Warteg", "furniture/drinks-fridge")]
    [InlineData("Gym", "furniture/weight-shelf")]
    [InlineData("Gym", "on-wall/mirror-wide")] // above the shelf
    public void Tap_on_object_at_back_wall_leads_to_its_foot(string place, string picture)
    {
        _driver.BeginGame().SetTime("12:00").FastTravelTo(place);
        // The same picture may stand in a place several times, and any of them will do.
        PlaceObject placeObject = GLOBAL.CurrentScene.layout!.things.First(placeObject => placeObject.picture.Name == $"places/{picture}");
        // Middle of the picture in drawing units. Its own Y axis points down while that of the
        // place points up, so Y is subtracted: at a height of 224 with a lift of 10 and a centre
        // of -30, the result is 264.
        Vector2 center = placeObject.at + new Vector2(0, placeObject.lift - placeObject.picture.Bounds.Center.Y);
        _driver.TapWorld(center / WorldDrawable.DrawingUnits).WaitUntilStanding();

        // Converted back to drawing units, in which the object's position and the cell size are
        // given.
        Vector2 playerPosition = GLOBAL.Player.Position * WorldDrawable.DrawingUnits;
        // She may stop up to two cells below the wall's foot, and one cell to either side of the
        // object's middle.
        Assert.InRange(playerPosition.Y, 224 - 2 * WalkMap.CellSize, 224);
        Assert.InRange(playerPosition.X, center.X - WalkMap.CellSize, center.X + WalkMap.CellSize);
    }

    [Theory]
    [InlineData("Area 1", "Area 2", 70.2f)]
    [InlineData("Area 2", "Area 1", 1.5f)]
    [InlineData("Area 2", "Area 3", 80.4f)]
    [InlineData("Area 3", "Area 2", 1.5f)]
    [InlineData("Area 3", "Area 4", 70.2f)]
    [InlineData("Area 4", "Area 1", 1.5f)]
    [InlineData("Area 4", "Area 3", 70.2f)]
    public void Walking_out_of_picture_beside_road_also_leaves_street(string street, string neighbor, float x)
    {
        _driver.BeginGame();
        // Streets that are still locked would stop her at the edge, so they are opened first.
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 3"));
        SystemLocator.EnvironmentSystem.Unlock(_driver.Place("Area 4"));
        _driver.FastTravelTo(street);
        GLOBAL.Player.Position = new Vector2(x, 1);
        // The start point tells the direction: 1.5 is at the left end of a street, so she walks
        // left with A. 70.2 and 80.4 are at the right end, so she walks right with D.
        Key key = x < 10 ? Key.A : Key.D;
        // The key is held until the new street is reached, then released so that she doesn't walk
        // on.
        _driver.HoldKey(key).WaitForArrival(neighbor).ReleaseKey(key);
    }

    [Fact]
    public void Player_character_close_to_flower_bed_is_drawn_in_front_of_it()
    {
        _driver.BeginGame();
        // The lower limit shows that she has moved up from 6. The upper one keeps her below the
        // villager.
        Assert.InRange(WalkUp("Area 1", new Vector2(39, 6)), 6.5f, GameDriver.Villager("Mang Pepeng").Position.Y);

        float edge = WalkUp("Area 5", new Vector2(17, 1));
        SceneObject[] sunflowers = [.. _driver.Stage.ActiveScene.Roots.Where(static sceneObject => sceneObject.Name.EndsWith("/kerb-bed"))];
        // A smaller Y is further to the front, so she must come to a stop below the foot of each
        // bed.
        Assert.All(sunflowers, bed => Assert.InRange(edge, 1.5f, bed.Position2D.Y));

        // Walks up from the given point for one second and returns the height at which she was
        // stopped.
        float WalkUp(string place, Vector2 from)
        {
            _driver.FastTravelTo(place).WalkTo(from).HoldKey(Key.W).Wait(seconds: 1).ReleaseKey(Key.W);
            return GLOBAL.Player.Position.Y;
        }
    }

    [Fact]
    public void Locked_place_says_why_at_every_attempt()
    {
        _driver.BeginGame().GoTo("Area 1");
        // The second attempt matters: the text must not be limited to the first visit.
        for (int attempts = 0; attempts < 2; attempts++)
        {
            _driver.TapDoor("Area 4");
            Assert.StartsWith("Kata Ibu, papannya bilang: jalan licin", _driver.ReadDialog()); // "Mum says the sign says: slippery road"
            // The next tap should start from a standing character, not in the middle of a walk.
            _driver.WaitUntilStanding();
        }
    }

    [Fact]
    public void Text_at_locked_place_is_completed_and_then_closed_by_key()
    {
        _driver.BeginGame().GoTo("Area 1").TapDoor("Area 4").WaitFor<Widget>("talk");
        // The first Enter shows the rest of the line, the second closes the text.
        _driver.PressKeys(Key.Enter).PressKeys(Key.Enter).Wait(seconds: 0.1f);
        Assert.False(_driver.CanUse("talk"));
    }

    [Theory]
    [InlineData(5, "07:00", "Bank Pelundi buka pukul 08:00 sampai 15:00.")] // Friday, an hour too early
    [InlineData(7, "08:00", "Bank Pelundi hari ini libur.")] // Sunday: "is closed today"
    public void Closed_bank_tells_opening_hours_or_that_it_is_closed_today(int day, string hour, string text)
    {
        _driver.BeginGame().GoTo("Area 1").GoTo("Area 2");
        // Sets the date as well as the time, because the bank's hours depend on the weekday. The
        // clock is set only after the walk, so that no time is lost on the way.
        SystemLocator.GameClock.Set(Time.Parse(hour), new Date(day, Month.Jan, 1));
        _driver.TapDoor("Bank");
        Assert.Equal(text, _driver.ReadDialog());

        // Exactly at opening time, the door must already let her in.
        SystemLocator.GameClock.Set(Time.Parse("08:00"), new Date(8, Month.Jan, 1)); // Monday
        _driver.WaitUntilStanding().GoTo("Bank");
    }

    [Fact]
    public void Place_locked_while_player_is_inside_can_be_left_but_not_entered_again()
    {
        _driver.BeginGame().SetTime("09:00").FastTravelTo("Bank");
        // The reason given here is the text that the door shows later, in the current language.
        SystemLocator.EnvironmentSystem.Lock(GLOBAL.CurrentScene,
            new BilingualText("Ada soang di brankas.", "There's a goose in the safe."));
        // Loading must bring her back into the locked place, and keep both the lock and its
        // reason.
        _driver.Save("Local_0").Restart().Load("Local_0");

        _driver.GoTo("Area 2").TapDoor("Bank");
        Assert.Equal("Ada soang di brankas.", _driver.ReadDialog());
    }

    [Fact]
    public void Bed_menu_opens_when_player_character_has_reached_bed()
    {
        _driver.BeginGame().SetTime("21:00").TapBed();
        // She is still on her way to the bed, so the menu must not be open yet.
        Assert.False(_driver.CanUse("Tidur"));

        _driver.WaitUntilStanding();
        Assert.True(_driver.CanUse("Tidur"));
    }

    [Fact]
    public void Closed_bed_menu_does_not_end_day()
    {
        _driver.BeginGame().SetTime("21:00").TapBed().WaitUntilStanding().Tap("close").TapBed();
        Assert.True(_driver.CanUse("Tidur")); // opens at once, beside the bed
        Assert.Equal((new Date(2, Month.Jan, 1), 21), (Date.Now, Time.Now.hour));
    }

    [Fact]
    public void Sleeping_without_saving_asks_first_if_game_was_never_saved()
    {
        // "Tidur" sleeps without saving. Answering "no" must leave the date as it was.
        _driver.BeginGame().SetTime("21:00").TapBed().Tap("Tidur").Tap("no");
        Assert.Equal(new Date(2, Month.Jan, 1), Date.Now);

        _driver.Tap("Tidur").Tap("yes").Wait(seconds: 3);
        // Sleeping leads to 6:00 on the next day.
        Assert.Equal((new Date(3, Month.Jan, 1), 6), (Date.Now, Time.Now.hour));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sleeping_without_saving_does_not_ask_in_saved_game(bool isLoaded)
    {
        _driver.BeginGame().Save("Local_0");
        // A game counts as saved both right after saving and when it was loaded after a restart.
        if (isLoaded) _driver.Restart().Load("Local_0");

        _driver.SetTime("21:00").TapBed().Tap("Tidur").Wait(seconds: 3);
        Assert.Equal((new Date(3, Month.Jan, 1), 6), (Date.Now, Time.Now.hour));
    }

    /// <summary>
    /// The question covers the time from 6:00 until just before 12:00. The rows test both ends, and
    /// an hour after midnight.
    /// </summary>
    [Theory]
    [InlineData("06:00", true)]
    [InlineData("11:59", true)]
    [InlineData("12:00", false)]
    [InlineData("00:30", false)] // night, not morning
    public void Going_to_bed_in_the_morning_asks_first(string time, bool isAsked)
    {
        _driver.BeginGame().SetTime(time).TapBed().Tap("Simpan & Tidur").Wait(seconds: 1);
        // Either the question or the list of slots is open, depending on the time, but not both.
        Assert.Equal(isAsked, _driver.IsConfirmationOpen);
        Assert.Equal(!isAsked, _driver.CanUse("Local_0")); // the list of slots is open
    }

    /// <summary>
    /// The rows differ in length. xUnit passes the buttons of a row as one array, and the test taps
    /// them in order.
    /// </summary>
    [Theory]
    [InlineData("Simpan", "close")]
    [InlineData("Simpan & Tidur", "Local_0", "close")]
    public void Leaving_bed_before_saving_shows_notification(params string[] taps)
    {
        _driver.BeginGame().SetTime("21:00").TapBed();
        foreach (string button in taps) _driver.Tap(button);
        _driver.Wait(seconds: 1);
        Assert.Contains("Belum tersimpan", _driver.NotificationText); // "Not saved"
    }

    [Fact]
    public void Game_time_stands_still_while_bed_question_is_open()
    {
        // Ten minutes before she would fall asleep, so a clock that ran on would soon end the day.
        _driver.BeginGame().SetTime("01:50").TapBed().WaitUntilStanding();
        Time timeBefore = Time.Now;
        _driver.Wait(seconds: 15);
        Assert.Equal(timeBefore, Time.Now);

        // The clock must start again after the menu is closed, not stay stopped.
        _driver.Tap("close").Wait(seconds: 2);
        Assert.True(Time.Now.IsAfter(timeBefore));
    }

    [Fact]
    public void No_time_passes_while_another_window_is_in_front()
    {
        _driver.BeginGame().SetTime("09:00");
        // Puts the game into the state it has while another window is in front.
        _driver.Stage.IsSuspended = true;
        _driver.Wait(seconds: 30);
        Assert.Equal("09:00", $"{Time.Now}");

        _driver.Stage.IsSuspended = false;
        // Three seconds are enough for the clock to move on, but only if the pause has ended.
        _driver.Wait(seconds: 3);
        Assert.True(Time.Now.IsAfter(Time._9AM));
    }

    [Fact]
    public void Player_is_sent_outside_when_stall_closes()
    {
        // One minute before closing, so that the message appears while she is inside.
        _driver.BeginGame().GoTo("Area 1").GoTo("Warteg").SetTime("20:59");
        _driver.Tap("ok").WaitForArrival("Area 1"); // the message that it closes

        Assert.True(_driver.IsInVillage);
    }

    [Fact]
    public void Text_at_door_closes_when_player_travels_home()
    {
        _driver.BeginGame().GoTo("Area 1").TapDoor("Area 4").WaitFor<Widget>("talk");
        // Starts the journey from code, as the open text is in front of the village.
        GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene);
        _driver.WaitForArrival("Rumah Ibu");

        Assert.False(_driver.CanUse("talk"));
        // Walking out again shows that the closed text no longer blocks the controls.
        _driver.GoTo("Area 1");
    }

    [Fact]
    public void Two_simultaneous_scene_changes_load_only_one_place()
    {
        // She already stands at the gate, so the tap starts the scene change without a long walk.
        _driver.BeginGame().GoTo("Area 1").WalkTo(_driver.Gate("Warteg").Get<SceneGate>()!.SpawnPosition);
        // Other scenes may be loaded beside the place, so places are recognised by their names.
        HashSet<string> placeNames = [.. _driver.Stage.Content.All<SceneData>().Select(static place => place.name)];

        _driver.TapWorld(GameDriver.CenterOf(_driver.Gate("Warteg")));
        // The second request comes while the first is under way. It must be dropped, as the player
        // ends up in the Warteg and not at home.
        GLOBAL.App.LoadArea(GLOBAL.MotherHouseScene);
        // Checks after each of 240 frames, four seconds in all, because two places might be loaded
        // together only briefly. None at all is allowed during the change.
        for (int frames = 0; frames < 240; frames++)
        {
            _driver.Wait(seconds: 1 / 60f);
            Assert.InRange(CountLoadedPlaces(), 0, 1);
        }
        Assert.Equal(1, CountLoadedPlaces());
        Assert.Equal(_driver.Place("Warteg"), GLOBAL.CurrentScene);

        int CountLoadedPlaces() => _driver.Stage.Scenes.Count(scene => placeNames.Contains(scene.Name));
    }
}
