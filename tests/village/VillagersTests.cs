/*
 * Plays the game through a GameDriver and checks where villagers are, how they move, what they
 * wear and how they answer a tap. Many tests take the same path: travel to a place, set the clock
 * just before a departure, let frames run, then read the actor and its SceneObject. The actor
 * keeps its scene and position while nobody sees it, but its SceneObject exists only while it is
 * in the player's current scene. The helpers that read posture, figure or talk icon therefore need
 * the player to be there first.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using environment;
using pawn;
using time;

namespace village;

/// <summary>Schedules, movements and looks of the villagers, and talking to them.</summary>
public sealed class VillagersTests : IDisposable
{
    // Longest walk between two places of the village, in game minutes.
    private const int MaxWalkMinutes = 55;

    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so each case begins a game
    /// with its own driver, and Dispose ends it.
    /// </summary>
    private readonly GameDriver _driver = new();

    public VillagersTests() => _driver.BeginGame();

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// Looked up again at each access, so it gives the actors of the system that SystemLocator
    /// holds at that moment.
    /// </summary>
    private static IReadOnlyCollection<WorldNpcActor> Villagers => SystemLocator.ActorSystem.worldActors;

    [Theory]
    [InlineData(Weekday.Mon)]
    [InlineData(Weekday.Sun)]
    public void Villagers_are_where_their_weekly_schedule_says(Weekday day)
    {
        _driver.UnlockAllVillagers();
        SleepUntil(day);
        _driver.FastTravelTo("Area 2");
        // The clock moves on inside PassTime, which also fails if it stands still; otherwise this
        // loop would not end.
        while (Time.Now.IsBefore(new Time(23, 0)))
        {
            PassTime(minutes: 5);
            foreach (WorldNpcActor villager in Villagers)
            {
                ScheduleEntry[] schedule = GameDriver.ScheduleOf(villager);
                // Takes the last entry that has begun, which relies on the schedule being in order
                // of time. Before the first entry has begun there is no match, and the first entry
                // stands in.
                ScheduleEntry entry = schedule.LastOrDefault(static entry => entry.time.IsAtOrBefore(Time.Now), schedule[0]);
                // A villager may still be on the way until the longest walk is over. For an entry
                // at 12:00, the check at 12:50 is skipped and the one at 12:55 is made.
                if (entry.time.MinutesUntil(Time.Now) < MaxWalkMinutes) continue;

                // The name is in both tuples just so that a failure tells which villager is in the
                // wrong place.
                Assert.Equal((villager.Name, entry.Place), (villager.Name, villager.Scene));
                Assert.False(villager.IsWalking, $"{villager.Name} is still walking.");
            }
        }
    }

    [Theory]
    [InlineData("Pak Danu", Weekday.Tue, "16:30", "Area 1")] // at the mother's door
    [InlineData("Koh Afen", Weekday.Fri, "12:10", "Warteg")] // pays for several lunches
    public void Villager_is_at_a_weekly_appointment_that_dialogue_mentions(string villager, Weekday day, string hour, string place)
    {
        _driver.UnlockAllVillagers();
        SleepUntil(day);
        _driver.SetTime(hour);
        Assert.Equal(_driver.Place(place), GameDriver.Villager(villager).Scene);
    }

    [Fact]
    public void No_villager_gets_stuck_or_overlaps_another_for_a_week()
    {
        _driver.UnlockAllVillagers();
        // One place per day: the player spends the day there and the day ends below, so seven
        // places make up the week. Changing places matters because villagers have a SceneObject
        // only where the player is.
        foreach (string place in (string[])["Area 1", "Warteg", "Area 2", "Rumah Ibu", "Area 5", "Gym", "Area 4"])
        {
            _driver.FastTravelTo(place);
            // Starts empty each day, so that positions from the evening are not compared with
            // those of the next morning.
            var before = new Dictionary<IActor, (SceneData?, Vector2)>();
            while (Time.Now.IsBefore(new Time(20, 50))) // before the first door closes
            {
                PassTime(minutes: 1);
                foreach (WorldNpcActor villager in Villagers)
                {
                    // A villager has a SceneObject exactly when he is in the scene that the player
                    // sees. One left behind or one missing both fail here.
                    Assert.Equal(villager.Scene == GLOBAL.CurrentScene, villager.SceneObject is not null);
                    // Stuck means that he counts as walking, yet has the same scene and position
                    // as one game minute ago.
                    Assert.False(villager.IsWalking && before.GetValueOrDefault(villager) == (villager.Scene, villager.Position),
                        $"{villager.Name} is stuck in {villager.Scene} at {villager.Position}.");
                    // The default position is (0, 0), which a villager has if nobody gave him a
                    // spot. Villagers without a scene, or in a scene without a layout, are exempt.
                    Assert.False(villager.Scene?.layout is not null && villager.Position == default,
                        $"{villager.Name} stands in the corner of {villager.Scene}.");
                    Assert.DoesNotContain(Villagers, other => other != villager && Overlap(villager, other));
                    // Stored after the checks, as they need the values of the minute before.
                    before[villager] = (villager.Scene, villager.Position);
                }
            }
            _driver.StartFlow(GLOBAL.App.ToNextDay).Wait(seconds: 3);
        }
    }

    [Fact]
    public void Walking_villager_moves_a_little_in_each_frame()
    {
        WorldNpcActor pepeng = WaitUntilPepengGoesToLunch();
        for (int frame = 0; frame < 60; frame++)
        {
            Vector2 last = pepeng.Position;
            _driver.Wait(seconds: 1 / 60f);
            // At 60 frames per second these limits mean a speed of 0.6 to 6 units per second. The
            // lower one catches a pause in a single frame, the upper one a jump.
            Assert.InRange(Vector2.Distance(last, pepeng.Position), 0.01f, 0.1f);
        }
    }

    [Fact]
    public void Walking_villager_waits_while_phone_is_open() =>
        CheckWalkingVillagerWaits(open: () => _driver.Tap("phone"), close: () => _driver.PressKeys(Key.Escape));

    [Fact]
    public void Walking_villager_waits_during_dialogue() => CheckWalkingVillagerWaits(
        open: () => SystemLocator.DialogSystem.Presenter.ShowText("Tutup.", SpeakerInfo.Empty),
        close: () => _driver.PressKeys(Key.Escape, Key.Space));

    [Fact]
    public void Walking_villager_arrives_unseen_after_player_has_left()
    {
        WorldNpcActor pepeng = WaitUntilPepengGoesToLunch();
        Vector2 before = pepeng.Position;
        // Takes away the visible figures but not the actors. His position must survive this,
        // because the rest of the walk goes on from there unseen.
        SystemLocator.ActorSystem.DespawnAll();
        Assert.Equal(before, pepeng.Position);

        // The player goes to a third place, so that he neither sees the street nor the food stall
        // when Pepeng arrives there.
        _driver.GoTo("Area 2").Wait(seconds: 20);
        Assert.Equal(_driver.Place("Warteg"), pepeng.Scene);
    }

    [Fact]
    public void Villager_on_the_way_has_arrived_after_load()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        // Departure number 3 leads to Area 2, where the player already waits. Four seconds are
        // enough to set out but not to arrive, as the next check makes sure.
        _driver.FastTravelTo("Area 2").SetTimeBeforeDeparture(pepeng, placeNumber: 3).Wait(seconds: 4);
        Assert.True(pepeng.IsWalking);

        _driver.Save("Local_0").Restart().Load("Local_0");
        // Looked up again, so that the checks read the actor of the loaded game and not the one
        // held from before the restart.
        pepeng = GameDriver.Villager("Mang Pepeng");
        Assert.Equal(_driver.Place("Area 2"), pepeng.Scene);
        Assert.False(pepeng.IsWalking);
        Assert.NotNull(pepeng.SceneObject);
    }

    [Fact]
    public void Belongings_of_a_villager_appear_and_disappear_with_him()
    {
        _driver.UnlockAllVillagers().SetTime("20:50").FastTravelTo("Area 2");
        WorldNpcActor reza = GameDriver.Villager("Reza");
        var besideJars = new Vector2(42, 4);
        GLOBAL.Player.Position = besideJars; // most other objects change only out of view
        // Searches all roots of the loaded scenes by the end of the name, so the jars are found
        // while they are inactive. Single fails if there are none or several.
        SceneObject tipJars = _driver.Stage.Scenes.SelectMany(static scene => scene.Roots)
            .Single(static sceneObject => sceneObject.Name.EndsWith("/tip-jars"));
        Assert.False(tipJars.IsActive);

        // Reza comes at nine to make music.
        _driver.WaitUntil(() => SystemLocator.ActorSystem.HasSettled(reza.Data)).Wait(seconds: 2);
        Assert.True(tipJars.IsActive);

        // He goes home at eleven.
        _driver.SetTime("22:59").Wait(seconds: 2);
        Assert.False(tipJars.IsActive);
    }

    [Fact]
    public void Villager_on_the_way_home_can_be_talked_to()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        // Departure number 4 is the way home. On this walk he stops for a talk, unlike on the way
        // to lunch, where a tap brings up just a floating text.
        _driver.FastTravelTo("Area 2").SetTimeBeforeDeparture(pepeng, placeNumber: 4);
        GLOBAL.Player.Position = pepeng.Position;
        _driver.Wait(seconds: 1.3f).TapWorld(GameDriver.FaceOf(pepeng)).WaitFor<Widget>("talk");
        _driver.FinishDialog();

        Vector2 before = pepeng.Position;
        _driver.Wait(seconds: 1);
        // He must go on walking once the dialogue is finished: at least 1 unit within a second,
        // but no leap of more than 4.
        Assert.InRange(Vector2.Distance(before, pepeng.Position), 1, 4);
        _driver.Wait(seconds: 30);
        // Being at home means having no scene at all, and therefore no SceneObject either.
        Assert.Equal((null, null), (pepeng.Scene, pepeng.SceneObject));
    }

    [Fact]
    public void Librarian_leaves_the_library_and_walks_home_in_the_evening()
    {
        WorldNpcActor sekar = GameDriver.Villager("Sekar");
        _driver.FastTravelTo("Area 2").SetTimeBeforeDeparture(sekar, placeNumber: 3).Wait(seconds: 3);
        Vector2 before = sekar.Position;
        _driver.Wait(seconds: 1);
        Assert.InRange(Vector2.Distance(before, sekar.Position), 1, 4);
        Assert.NotNull(sekar.SceneObject);

        // A full minute of play leaves time for the whole way from the library, after which she is
        // at home and has no scene.
        _driver.Wait(seconds: 60);
        Assert.Equal((null, null), (sekar.Scene, sekar.SceneObject));
    }

    [Fact]
    public void Villager_in_a_hurry_shows_a_floating_text_instead_of_dialogue()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        _driver.FastTravelTo("Area 1").SetTimeBeforeDeparture(pepeng, placeNumber: 2).Wait(seconds: 3);
        // He has been walking for three seconds, so the player is put where he is now; that keeps
        // him within reach of the tap 0.7 seconds later.
        GLOBAL.Player.Position = pepeng.Position;
        _driver.Wait(seconds: 0.7f).TapWorld(GameDriver.FaceOf(pepeng)).Wait(seconds: 0.1f);

        Assert.False(SystemLocator.DialogSystem.Presenter.IsSpeaking);
        Assert.Equal("Mang Pepeng sedang buru-buru.", _driver.FloatingText); // "... is in a hurry."
    }

    [Fact]
    public void Villager_stays_seated_at_lunch_while_talking()
    {
        WorldNpcActor pepeng = WaitUntilPepengHasLunch();
        // Remembered before the tap, because a villager who stands turns to the player when a talk
        // starts. A seated one has to keep facing the table.
        FaceDirection directionToTable = pepeng.FaceDirection;

        _driver.TapWorld(GameDriver.FaceOf(pepeng)).WaitUntilStanding().Wait(seconds: 0.5f);
        Assert.True(SystemLocator.DialogSystem.Presenter.IsSpeaking);
        Assert.Equal(Posture.SitTable, PostureOf(pepeng));
        Assert.Equal(directionToTable, pepeng.FaceDirection);
    }

    [Fact]
    public void Villager_gets_up_when_lunch_is_over()
    {
        WorldNpcActor pepeng = WaitUntilPepengHasLunch();

        _driver.SetTimeBeforeDeparture(pepeng, placeNumber: 3).Wait(seconds: 3);
        Assert.NotEqual(Posture.SitTable, PostureOf(pepeng));
    }

    [Theory]
    [InlineData("Klinik", "10:00", "azril")]
    [InlineData("Warteg", "13:55", "azril:libur")] // off duty
    public void Villager_wears_different_clothes_at_work_and_elsewhere(string place, string hour, string look)
    {
        WorldNpcActor azril = GameDriver.Villager("Azril");
        // The player has to be in the same place, and a second has to pass, before Azril has the
        // figure that FigureOf reads.
        _driver.UnlockAllVillagers().FastTravelTo(place).SetTime(hour).Wait(seconds: 1);

        Assert.Equal(GLOBAL.PersonPictures.Portrait(look, Expression.Normal), azril.Data.RenderData.portrait);
        Assert.Equal($"people/{look}/world", FigureOf(azril).Limbs[0].Pictures[0].Name);
        Assert.Equal(GLOBAL.PersonPictures.Icon("azril"), azril.Data.RenderData.icon); // the phone always shows the work clothes
    }

    [Fact]
    public void Every_place_with_clothes_of_its_own_exists() =>
        Assert.All(GLOBAL.PersonPictures.Table.Looks.Places.Keys, place => Assert.NotNull(_driver.Stage.Content.Get<SceneData>(place)));

    [Theory]
    [InlineData("pak-danu", true)]
    [InlineData("pak-danu:tanpa-payung", false, "Amplop Ceria")] // Pak Danu leaves his umbrella behind
    [InlineData("pak-danu", true, "Amplop Ceria", "Utang")] // he gets it back
    public void Cutscenes_change_the_look_of_a_villager(string look, bool hasUmbrella, params string[] seenCutscenes)
    {
        // Marks the cutscenes as seen in the given order without playing them. The later one
        // decides: "Amplop Ceria" alone takes the umbrella away, and "Utang" after it restores the
        // first look.
        foreach (string cutscene in seenCutscenes)
        {
            SystemLocator.CutsceneSystem.SetComplete(_driver.Stage.Content.Get<CutsceneGraph>(cutscene), Date.Now);
        }

        Assert.Equal(look, GameDriver.Villager("Pak Danu").Data.RenderData.Look);
        Assert.Equal(hasUmbrella, GLOBAL.PersonPictures.Doll(look)!.WithOwnUmbrella is not null);
    }

    /// <summary>
    /// Goes through the changes of all persons, joins the person's own look with the changed one to
    /// a key, and looks it up. A change without pictures thus fails here and not during play.
    /// </summary>
    [Fact]
    public void Every_look_that_a_cutscene_changes_to_exists() =>
        Assert.All(_driver.Stage.Content.All<ActorData>(), static person => Assert.All(person.changes, change =>
            Assert.NotNull(GLOBAL.PersonPictures.Find(LookTable.KeyOf(person.look, change.look)))));

    [Theory]
    [InlineData(Expression.Normal, "Bicara")] // moving lips
    [InlineData(Expression.Kaget, "Kaget")]
    public void Face_in_the_world_shows_which_villager_is_speaking(Expression expression, string face)
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        _driver.FastTravelTo("Warteg");
        SystemLocator.DialogSystem.Presenter.ShowText("Makan dulu, Nduk.", nina.GetSpeakerInfo(expression));

        // Collects the names over 30 frames, half a second, because a talking face changes its
        // picture and a single frame might show another one.
        var pictureNames = new HashSet<string>();
        for (int frames = 0; frames < 30; frames++)
        {
            _driver.Wait(seconds: 1 / 60f);
            pictureNames.UnionWith(FigureOf(nina).Limbs.SelectMany(static limb => limb.Pictures).Select(static picture => picture.Name));
        }
        Assert.Contains($"people/bu-nina/world-{face}", pictureNames);
    }

    [Fact]
    public void Tap_on_a_villager_starts_a_dialogue_and_both_face_each_other()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        int started = 0, finished = 0;
        SystemLocator.ActorSystem.TalkStarted += _ => started++;
        SystemLocator.ActorSystem.TalkFinished += _ => finished++;
        _driver.GoTo("Area 1").GoTo("Warteg");
        // Noted before the tap, since the talk turns her to the player and its end has to turn her
        // back.
        FaceDirection initialDirection = nina.FaceDirection;

        _driver.TapWorld(GameDriver.FaceOf(nina)).WaitUntilStanding();
        Assert.Equal((1, 0), (started, finished));
        Assert.False(HasTalkIcon(nina));
        Assert.InRange(nina.Position.Y - GLOBAL.Player.Position.Y, 2, 2.4f); // across the counter, as guests do
        // The player faces right exactly when he stands to the left of her. With the next check,
        // that she looks the other way, the two face each other.
        Assert.Equal(GLOBAL.Player.Position.X < nina.Position.X, GLOBAL.Player.FaceDirection == FaceDirection.Right);
        Assert.NotEqual(GLOBAL.Player.FaceDirection, nina.FaceDirection);

        _driver.FinishDialog();
        Assert.Equal((1, 1), (started, finished));
        Assert.Equal(initialDirection, nina.FaceDirection);
    }

    [Fact]
    public void Menu_of_a_villager_contains_choice_that_was_registered_for_the_talk()
    {
        WorldNpcActor nina = GameDriver.Villager("Bu Nina");
        string[] shownChoices = [];
        int orders = 0;
        var order = new DialogChoiceSet.Choice("Pesanan", () => orders++, default);
        // Registers the choice whenever a talk starts, so it is there for the second talk too,
        // which is the one that shows the menu.
        SystemLocator.ActorSystem.TalkStarted += villager => villager.RegisterChoiceWhenTalk(order);
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, choices) =>
            shownChoices = [.. choices.Choices.Select(choice => choice.Text)];
        _driver.GoTo("Area 1").GoTo("Warteg").TapWorld(GameDriver.FaceOf(nina)).WaitUntilStanding();
        _driver.FinishDialog(); // the greeting comes first

        _driver.TapWorld(GameDriver.FaceOf(nina)).Wait(seconds: 1);
        Assert.Equal(["Ngobrol", "Belanja", "Jual Barang", "Kerja", "Pesanan"], shownChoices);

        // Key 5 picks the fifth choice, the registered "Pesanan", whose action raises the counter.
        _driver.PressKeys(Key.D5).Wait(seconds: 1);
        nina.Locomotion!.Move(Vector2.UnitX);
        Assert.Equal(1, orders);
        Assert.NotEqual(Vector2.Zero, nina.Locomotion.Velocity); // the villager can move again
    }

    [Fact]
    public void Talk_icon_appears_over_a_villager_only_while_talking_is_possible()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        _driver.GoTo("Area 1").SetTime("11:00");
        foreach ((float distance, bool isNear) in ((float, bool)[])[(1, true), (5, false), (1, true)])
        {
            _driver.StandBeside(pepeng.Position, distance).Wait(seconds: 0.1f);
            Assert.Equal(isNear, HasTalkIcon(pepeng));
        }

        // Departure lies between 0.5 and 1.2 seconds after this call: the icon is still there at
        // the first check and gone at the second, once he is in a hurry.
        _driver.SetTimeBeforeDeparture(pepeng, placeNumber: 2).Wait(seconds: 0.5f); // nearly an hour later
        Assert.True(HasTalkIcon(pepeng));

        _driver.Wait(seconds: 0.7f); // time for lunch
        Assert.False(HasTalkIcon(pepeng));
    }

    [Fact]
    public void Dialogue_does_not_start_if_the_villager_has_moved_away()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        _driver.GoTo("Area 1");
        // From 6 units away the player first has to walk to him, and after half a second is still
        // on the way. That leaves time to move the villager before the talk can start.
        _driver.StandBeside(pepeng.Position, distance: 6).Wait(seconds: 2).TapWorld(GameDriver.FaceOf(pepeng)).Wait(seconds: 0.5f);
        pepeng.Position += new Vector2(6, 0);

        _driver.WaitUntilStanding();
        Assert.False(SystemLocator.DialogSystem.Presenter.IsSpeaking);
        // A second tap, at the new position, shows that the failed attempt does not block later
        // talks.
        _driver.TapWorld(GameDriver.FaceOf(pepeng)).WaitUntilStanding();
        Assert.True(SystemLocator.DialogSystem.Presenter.IsSpeaking);
    }

    /// <summary>Goes to the street of Mang Pepeng, and waits until he walks to the food stall at noon.</summary>
    private WorldNpcActor WaitUntilPepengGoesToLunch()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        var nearPepeng = new Vector2(46, 5);
        // The player walks first and the clock is set afterwards, so the length of that walk does
        // not matter. Three seconds later Pepeng is on his way, and callers rely on that.
        _driver.GoTo("Area 1").WalkTo(nearPepeng).SetTimeBeforeDeparture(pepeng, placeNumber: 2).Wait(seconds: 3);
        Assert.True(pepeng.IsWalking);
        return pepeng;
    }

    /// <summary>Goes to the food stall, and waits until Mang Pepeng sits there at noon.</summary>
    private WorldNpcActor WaitUntilPepengHasLunch()
    {
        WorldNpcActor pepeng = GameDriver.Villager("Mang Pepeng");
        _driver.FastTravelTo("Warteg").SetTimeBeforeDeparture(pepeng, placeNumber: 2);
        // Passes the longest possible walk, 55 game minutes or 275 frames, so that he has arrived
        // and sat down wherever he came from.
        PassTime(minutes: MaxWalkMinutes);
        Assert.Equal(Posture.SitTable, PostureOf(pepeng));
        return pepeng;
    }

    /// <summary>
    /// Needs a villager in the player's current scene; without a SceneObject this throws.
    /// </summary>
    private static Posture PostureOf(WorldNpcActor villager) => villager.SceneObject!.Get<AnimationHandler>()!.Posture;

    private void CheckWalkingVillagerWaits(Action open, Action close)
    {
        WorldNpcActor pepeng = WaitUntilPepengGoesToLunch();
        open();
        // Gives the phone or the dialogue a moment to stop him before his position is noted.
        _driver.Wait(seconds: 0.1f);
        Vector2 before = pepeng.Position;
        _driver.Wait(seconds: 3);
        Assert.InRange(Vector2.Distance(before, pepeng.Position), 0, 0.001f);

        close();
        _driver.Wait(seconds: 0.5f);
        // Half a second after closing he must have moved on by 0.5 to 2 units, the usual 1 to 4
        // per second. More would mean that he made up for the time he waited.
        Assert.InRange(Vector2.Distance(before, pepeng.Position), 0.5f, 2);
    }

    /// <summary>
    /// The icon is a sprite on a direct child of the villager. It has to be enabled as well, so a
    /// sprite that is merely switched off counts as no icon.
    /// </summary>
    private bool HasTalkIcon(WorldNpcActor villager) =>
        villager.SceneObject!.Children.SelectMany(static child => child.Components).OfType<Sprite>()
            .Any(sprite => sprite.IsEnabled && sprite.Picture == _driver.Stage.Pictures.Get("people/emote-talk"));

    /// <summary>
    /// Children without a figure give null, which OfType drops. Exactly one figure has to remain.
    /// </summary>
    private static Figure FigureOf(WorldNpcActor villager) =>
        villager.SceneObject!.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().Single();

    /// <summary>
    /// Two villagers at home both have a null scene and would count as being in the same one, so a
    /// scene with a layout is required. Walkers may pass through each other; standing ones need 1.5
    /// units between them.
    /// </summary>
    private static bool Overlap(WorldNpcActor villager, WorldNpcActor other) =>
        villager.Scene?.layout is not null && villager.Scene == other.Scene
        && IsStanding(villager) && IsStanding(other) && Vector2.Distance(villager.Position, other.Position) < 1.5f;

    /// <summary>
    /// A villager without Locomotion has no velocity and counts as standing, unless he is on a
    /// walk.
    /// </summary>
    private static bool IsStanding(WorldNpcActor villager) =>
        !villager.IsWalking && villager.Locomotion?.Velocity is null or { X: 0, Y: 0 };

    /// <summary>Sleeps until the morning of this weekday.</summary>
    private void SleepUntil(Weekday day)
    {
        // Sets the evening before the wanted day, as ToNextDay then leads to its morning. For a
        // day with the value 0 that is 7 January, followed by the 8th; the check below confirms
        // the weekday.
        SystemLocator.GameClock.Set(Time.Parse("21:00"), new Date(7 + (int)day, Month.Jan, 1));
        GLOBAL.App.ToNextDay();
        _driver.Wait(seconds: 3);
        Assert.Equal(day, Date.Now.GetWeekday());
    }

    /// <summary>Passes game time quickly, in frames of 0.2 seconds.</summary>
    private void PassTime(int minutes)
    {
        Time before = Time.Now;
        // Five frames of 0.2 seconds make one second of play for each game minute.
        for (int frames = 0; frames < 5 * minutes; frames++) _driver.Stage.Step(0.2f);
        Assert.NotEqual(before, Time.Now);
    }
}
