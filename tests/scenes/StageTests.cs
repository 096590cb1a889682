/*
 * Runs short scene scripts in a rehearsed game and checks where people stand, what is shown and
 * what is left behind once a script has ended. The scripts are the string constants at the top;
 * they are handed to one Rehearsal, and a test later starts one by passing the same string to
 * Perform, Open, Begin or Await. Perform is used where the outcome alone matters, while the others
 * leave the test free to act through Play, tapping, dragging or travelling as the player would.
 * People are compared as text: SeenAtEnd tells how they stood when the scene ended, Seen how they
 * stand now. Tests that play along usually wait for IsHerTurn before they act, and for the routine
 * to be done and the app out of its flow before they judge the result.
 */
using System.Numerics;
using actor;
using core;
using dialog;
using economy;
using engine.tests;
using environment;
using item;
using journeys;
using quest;
using tovarine.util;

namespace scenes;

/// <summary>What authors tell people to do in a scene, they do; and however it ends, all is as it was before.</summary>
public sealed class StageTests : IDisposable
{
    /// <summary>
    /// An entry as Seen and SeenAtEnd give it: name, place in drawing units, side faced and pose.
    /// The scripts say Mama, but the entry says Ibu.
    /// </summary>
    private const string AtTable = "Ibu 160,127 Left SitTable";

    private const string Stay = "~ Mama at the table\n~ Mama stays afterwards";

    /// <summary>
    /// Defines a spot of its own, then hands over to the player until she has found Ibu. The goose
    /// and the apple it holds are there so that a test can look for leftovers of both when the game
    /// is left midway.
    /// </summary>
    private const string Lesson = """
        spots in Warteg
          high up: 385 235

        ~ Mama at high up
        ~ eni at the door
        ~ eni holds Apel
        ~ lesson look for Ibu
          banner: Cari Ibu!
            | Find your mother!
          nearer, Mama: Hangat!
            | Warm!
          beside her, Mama: Panas!
            | Hot!
        """;

    private const string Shift = "~ Mama at the table\n~ Player at the sink\n~ sound tapWater goes on\n~ lesson work short";

    private const string Meal = "~ Player at the counter\n~ lesson shop";

    private const string Gift = """
        ~ Mama at the counter
        ~ Player at beside Mama
        ~ she gives Apel to Mama
          banner: Seret apelnya ke Ibu, [player].
            | Drag the apple to your mother, [player].
        ~ told: [player] lupa makan.
          | [player] forgot to eat.
        """;

    private const string Errand = """
        ~ Mama at the counter
        ~ she goes to Rumah Ibu
          banner: Pulang, yuk!
            | Let's go home!
        ~ Mama at the stove
        """;

    /// <summary>
    /// The sacks are named outright, whereas the glass counter goes by way of "all near the
    /// counter". The wait leaves time to look at the room while both are away.
    /// </summary>
    private const string Cleared = "~ places/furniture/rice-sacks is put away\n~ all near the counter is put away\n~ wait 5";

    private const string Lap = "spots in Warteg\n  a lap: 200 100, lift 25\n\n~ eni at a lap\n~ wait 1";

    private const string Handover = """
        ~ Mama at the counter
        ~ Player at beside Mama
        ~ Mama carries places/furniture/suitcase
        ~ Mama passes places/furniture/suitcase to Player
        ~ wait 5
        """;

    private const string Bustle = """
        ~ Mama at the table
        ~ Tiara at the sink
        ~ Player at the counter
        ~ clear
        ~ there are 3 places/furniture/plastic-chair-right from the door to the sink
        ~ Tiara wears tanpa-siaran
        ~ wait 0.5
        > put on Kardigan Ibu
        ~ wait 0.5
        ~ Mama holds places/furniture/plastic-chair-right
        ~ Mama runs backwards to the sink
        """;

    /// <summary>
    /// Tapping Mama leads to the section sup, which moves her from the sink to the counter, so her
    /// new place proves that the branch was taken.
    /// </summary>
    private const string Feast = """
        ~ Mama at the sink
        ~ Player at the counter
        ~ she looks round, then goes to the table
          banner: Ketuk Ibu.
            | Tap your mother.
          Mama -> sup

        == sup
        ~ Mama at the counter
        """;

    private const string Outing = "~ now in Cafe\n~ it is at least 21:30\n~ Mama at the first table";

    private const string Row = """
        ~ Mama at the counter
        ~ Bu Nina at the counter
        ~ eni at the counter
        ~ Bu Nina walks 2 steps left
        ~ eni walks 2 steps right
        ~ Player at the sink
        ~ she looks round, then goes to the table
          banner: Ketuk Ibu.
            | Tap your mother.
          Mama, Bu Nina, eni -> sup

        == sup
        ~ wait 5
        """;

    private const string Welcome = """
        ~ Mama at the table
        ~ Bu Nina at the table
        ~ Tiara at the table
        ~ Sekar at the table
        ~ Dinda at the table
        ~ Player at the counter
        ~ she finds the table
          banner: Masuk!
            | Come in!
          Mama: Satu piring, satu kursi, satu Ibu.
            | One plate, one chair, one mother.
          Bu Nina: Dua centong, yang satu buat musik.
            | Two ladles, and one's for the music.
          Tiara: Tiga kamera, dua di antaranya ponsel.
            | Three cameras, and two of them are phones.
          Sekar: Empat.
            | Four.
          Dinda: Lima.
            | Five.
        """;

    private const string Rows = """
        ~ Mama at the counter
        ~ Mama sits
        ~ Player at the table
        ~ she finds the door
          banner: Jalan ke depan.
            | Walk to the front.
          Mama: Satu.
            | One.
        """;

    /// <summary>
    /// The arrow is followed when Mama's wish is an active quest; otherwise the scene ends with her
    /// at the sink. That is why the table of scenes expects the sink, and the test with a real
    /// demand expects the table.
    /// </summary>
    private const string Wish = """
        ~ Mama at the sink
        ~ the wish of Mama leads on
          Makanan -> lapar

        == lapar
        ~ Mama at the table
        ~ told: [itemquest]
          | [itemquest]
        """;

    private static readonly string[] s_guests =
    [
        "Mama", "Tiara", "Olivia", "Indra", "Angga", "Azril", "Reza", "Bu Nina", "Mang Pepeng", "Koh Afen", "Pak Danu", "Bu Retno", "Sekar",
        "Bang Togar", "Teh Lilis", "Uda Yusman", "Pak Broto", "Mbah Karto", "Suster Wulan", "Dinda", "eni", "bapak", "pak-untung", "nenek", "yosi",
    ];

    /// <summary>
    /// Static fields are initialised in the order they are written, so this has to stay below
    /// s_guests; above it, Select would get null and throw. The wait of 30 seconds has to outlast
    /// the 15 that the memory test lets pass before it measures.
    /// </summary>
    private static readonly string Wedding =
        $"{string.Join('\n', s_guests.Select(static guest => $"~ {guest} at the counter"))}\n~ Mama wears pesta\n~ wait 30";

    /// <summary>What happens, and where Mama is then.</summary>
    private static readonly Dictionary<string, string> s_scenes = new()
    {
        ["~ Mama at the table"] = AtTable,
        ["~ Mama at the counter\n~ Mama walks to the table"] = AtTable,
        ["~ Mama at the counter\n~ Mama runs to the table\n~ Mama gets up\n~ Mama turns round"] = "Ibu 160,127 Right Stand",
        ["~ Mama comes from Area 1 to the table"] = AtTable,
        ["~ Mama at the counter\n~ Mama pushes places/outdoor/food-cart to the table"] = AtTable,
        ["~ Mama at the counter, looks right"] = "Ibu 380,152 Right Stand",
        ["~ Mama at the sink\n~ eni at the table\n~ Mama walks up to eni"] = "Ibu 208,127 Left Stand",
        ["~ Mama at Bu Nina\n~ Mama walks 2 steps right"] = "Ibu 395,206 Right Stand",
        ["~ Mama at the counter\n~ Bu Nina at the sink\n~ Mama turns to Bu Nina\n~ Mama gives Apel to Bu Nina"] = "Ibu 380,152 Right Stand",
        ["~ Mama at the counter\n~ Mama steps back"] = "Ibu 425,152 Left Stand",
        ["~ Mama at the table\n~ Mama leaves"] = "",
        ["~ Mama at the counter\n~ Mama leaves backwards to Area 1"] = "",
        ["~ Mama at the table\n~ everybody is gone\n~ Mama walks to the table"] = AtTable,
        ["~ Mama at the table\n~ now in Rumah Ibu\n~ Mama at the stove\n~ now in Warteg"] = "",
        // Nobody has demanded anything, so nothing follows; but what stands beside it does.
        ["~ Mama at the table\nwhen in Warteg\n  > failed wish Mama\n~ Mama at the sink"] = AtTable,
        ["~ Mama at the sink\n~ together\n  ~ in order\n    > failed wish Mama\n    ~ Mama leaves\n~ Mama at the table"] = AtTable,
        [Wish] = "Ibu 592,216 Right Stand",
    };

    /// <summary>
    /// Takes every script that a test starts, Wish among them as a key of s_scenes. A new script
    /// constant belongs in this list too.
    /// </summary>
    private readonly Rehearsal _stage =
        new([
            .. s_scenes.Keys, Stay, Lesson, Shift, Meal, Gift, Errand, Lap, Handover,
            Bustle, Feast, Welcome, Rows, Row, Outing, Cleared, Wedding,
        ]);

    private Play Play => _stage.Play;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case and disposes it afterwards, so
    /// no test sees the rehearsal of another, and one may end while its scene is still running.
    /// </summary>
    public void Dispose() => _stage.Dispose();

    /// <summary>She has her hands free, and is told what for.</summary>
    private bool IsHerTurn() => !GLOBAL.App.IsBusy && Play.Stage.Canvases.Find("task") is not null;

    /// <summary>There is no HUD to keep clear of.</summary>
    private Play Tap(float x, float y) => Play.TapWorld(new Vector2(x, y) / Thing.DrawingUnits).Stand();

    /// <summary>
    /// Returns false in either case so that it can stand behind "scene.IsDone ||" in a wait: each
    /// check that finds the scene unfinished taps the story away if there is one, and the waiting
    /// goes on.
    /// </summary>
    private bool Read()
    {
        if (Play.Has("story")) Play.Tap("story");
        return false;
    }

    private Play Knock(string place) => Play.TapWorld(Play.MiddleOf(Play.Gate(place))).Stand();

    /// <summary>
    /// The scenes run one after another on the same stage, so whatever one left behind would fail
    /// its own comparison before the next begins.
    /// </summary>
    [Fact]
    public void People_do_what_the_script_says()
    {
        // Copied into an array because Seen is read again after each scene; the copy keeps the
        // state from before the first one.
        string[] before = [.. _stage.Seen];
        foreach ((string scene, string expected) in s_scenes)
        {
            _stage.Perform(scene);
            // Null when Mama is not there at the end, which the table writes as an empty string.
            string? mama = _stage.SeenAtEnd.FirstOrDefault(static one => one.StartsWith("Ibu", StringComparison.Ordinal));
            // The script is part of both tuples, so a failure shows which scene went wrong.
            Assert.Equal((scene, expected), (scene, mama ?? ""));
            Assert.Equal(before, _stage.Seen);
        }
    }

    [Fact]
    public void What_a_story_brings_is_there_when_its_scene_is_over()
    {
        // Roots includes inactive things as well, which is how the cat can be found before any
        // scene has brought it.
        SceneObject cat = Play.Stage.ActiveScene.Roots.Single(static thing => thing.Name == "places/cats/sore-sleep");
        Assert.False(cat.IsActive);

        _stage.Perform(s_scenes.Keys.First());
        Assert.True(cat.IsActive);
    }

    [Fact]
    public void What_somebody_demands_leads_to_words_about_it()
    {
        // After this call exactly one antagonist quest must be active and have a target, or the
        // next line throws.
        Forgetting.Forget(Play.Stage.Content.Get<QuestData>("Permintaan Mama"));
        string wish = SystemLocator.QuestSystem.ActiveQuests.OfType<AntagonistQuestInstance>().Single().Target!.Name;

        Routine scene = _stage.Open(Wish);
        // The text equals the target's name only if the branch to lapar was taken and [itemquest]
        // was filled in. This has to be checked before Read starts tapping the words away.
        Play.WaitUntil(() => (Play.Stage.Canvases.Find("told") as Label)?.Text == wish);
        Play.WaitUntil(() => scene.IsDone || Read());

        Assert.Contains(AtTable, _stage.SeenAtEnd);
    }

    [Fact]
    public void A_goose_stays_on_a_lap()
    {
        Routine scene = _stage.Open(Lap);
        // Looks the goose up anew at each call and counts it only while it is active, so the wait
        // below ends at the first check that finds it visible. The script's lift of 25 shows up
        // here as a Lift of 1.
        Sprite? Goose() => Play.Stage.Persistent.Roots.FirstOrDefault(static one => one.IsActive && one.Name == "eni")?.Get<Sprite>();
        Play.WaitUntil(() => Goose() is not null);
        Assert.Equal(1, Goose()!.Lift); // nobody sees it under the chair first
        Play.Wait(seconds: 0.5f);
        Assert.Equal(1, Goose()!.Lift);

        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
    }

    /// <summary>
    /// Takes the suitcase two seconds after it first appears, when Mama should have passed it on.
    /// The script's closing wait keeps it in the player's hand meanwhile.
    /// </summary>
    [Fact]
    public void What_hung_from_a_hand_hangs_from_the_next_one_and_never_below_the_ground()
    {
        const float Reach = 0.5f;
        Routine scene = _stage.Open(Handover);
        SceneObject? Suitcase() => Play.Stage.Persistent.Roots.FirstOrDefault(static one => one.Name == "Thing");
        Play.WaitUntil(() => Suitcase() is not null).Wait(seconds: 2);

        SceneObject drawing = Suitcase()!.Children.Single();
        Sprite sprite = drawing.Get<Sprite>()!;
        // Foot and player position are compared along X alone; half a unit is near enough to say
        // that it hangs from her and no longer from Mama.
        Assert.InRange(MathF.Abs(Suitcase()!.Foot.X - GLOBAL.Player.Position.X), 0, Reach);
        // Works out the height of the picture's lower edge: the lift minus how far the scaled
        // picture reaches below its origin. A picture reaching 10 drawing units down at scale 1
        // needs a lift of at least 10 / DrawingUnits. The small negative bound allows for
        // rounding.
        Assert.InRange(sprite.Lift - sprite.Picture!.Bounds.Bottom * drawing.LocalScale.Y / Thing.DrawingUnits, -0.001f, Reach);

        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Nothing_flashes_up_and_nobody_is_gone_for_a_moment()
    {
        var viewer = new Viewer { Doing = "bustle" };
        // The viewer joins the persistent stage before the scene starts, so that it is already
        // looking when the first people appear.
        Play.Watch().Stage.Persistent.Add("viewer").Add(viewer);
        _stage.Perform(Bustle);

        Assert.Empty(viewer.Flashes);
    }

    [Fact]
    public void What_is_in_the_way_is_put_away_until_the_scene_is_over()
    {
        // Takes just what is active now, since some things, such as the cat, are inactive without
        // any scene and would spoil both checks.
        SceneObject[] room = [.. Play.Stage.ActiveScene.Roots.Where(static thing => thing.IsActive)];
        Routine scene = _stage.Open(Cleared);
        // Four seconds fall within the script's wait of five, so the things are still away. The
        // names are sorted because the order of the roots does not matter here.
        Play.Wait(seconds: 4);
        string[] gone = [.. room.Where(static thing => !thing.IsActive).Select(static thing => thing.Name).Order()];
        Assert.Equal(["places/furniture/glass-counter", "places/furniture/rice-sacks"], gone);

        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.All(room, static thing => Assert.True(thing.IsActive));
    }

    [Fact]
    public void A_wedding_costs_no_memory_while_all_stand_there()
    {
        Play.Watch();
        Routine wedding = _stage.Open(Wedding);
        Play.WaitUntil(() => _stage.Seen.Count() > 25).Wait(seconds: 15); // by then each has done what he does by himself
        // Counts the bytes allocated by this thread alone, around a single frame of a sixtieth of
        // a second.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play.Stage.Step(1 / 60f);
        // Both bounds are 0, so one allocated byte fails the test. The difference is computed
        // before InRange is entered, so what the assertion itself allocates does not count.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 0);

        Play.WaitUntil(() => wedding.IsDone && !GLOBAL.App.IsInFlow);
    }

    /// <summary>
    /// Stay ends with "stays afterwards", so here Seen, not SeenAtEnd, must still hold Mama after
    /// the scene. Riding away and back is what removes her.
    /// </summary>
    [Fact]
    public void Whom_a_scene_leaves_standing_is_there_until_she_goes_elsewhere()
    {
        _stage.Perform(Stay);
        Assert.Contains(AtTable, _stage.Seen);

        Play.RideTo("Area 1").RideTo("Warteg");
        Assert.DoesNotContain(AtTable, _stage.Seen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_waits_where_she_goes_sees_her_come(bool isRide)
    {
        Play.RideTo("Area 1").TellStory();
        // She is in Area 1 and the scene belongs to Warteg, so it is awaited rather than opened:
        // arriving there sets it off, whether she rides or goes on foot.
        _stage.Await(Stay);
        _ = isRide ? Play.RideTo("Warteg") : Play.GoTo("Warteg");
        Assert.Contains(_stage.SeenAtEnd, static one => one.StartsWith("Player ", StringComparison.Ordinal));
    }

    [Fact]
    public void Where_a_scene_has_taken_her_she_is_led_on_from_there()
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.MotherHouseScene, releaseOnArrival: true);
        using Loan<DirectionGuideInstance> toShop = DirectionGuidePool.Set(Play.Place("Toserba"), releaseOnArrival: true);
        // Both guides are set before the scene, from Warteg, where the way home leads through Area
        // 1. The scene then moves her to the Cafe, and the same guide must point to Area 2 without
        // being set again.
        Assert.Equal("so_Scene - Area 1", guide.Item!.Current?.name);

        _stage.Perform(Outing);
        Assert.Equal("so_Scene - Area 2", guide.Item!.Current?.name);
        Assert.Null(toShop.Item!.Current); // it has closed meanwhile
    }

    [Fact]
    public void In_a_lesson_she_plays_and_then_the_scene_goes_on()
    {
        Routine scene = _stage.Open(Lesson);
        Play.WaitUntil(IsHerTurn);
        Element call = Play.Stage.Persistent.Roots.Single(static one => one.Name == "Voice").Get<Canvas>()!.Children[0];
        // A call fades in, so its place is judged once it is fully opaque.
        Play.WaitUntil(() => call.Opacity == 1);
        Element task = Play.Stage.Canvases.Find("task")!;
        // SeenFrom gives the call's rectangle in the task's own coordinates, where the task itself
        // reaches from zero to its size.
        Assert.False(call.SeenFrom(task).Overlaps(new Rect(default, task.Size))); // she can read both
        Tap(430, 192);
        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);

        // After the lesson the task must be gone and input enabled again; going to Area 1 then
        // shows that she can really move.
        Assert.Null(Play.Stage.Canvases.Find("task"));
        Assert.True(SystemLocator.InputService.Enabled);
        Play.GoTo("Area 1");
    }

    [Fact]
    public void At_a_feast_she_hears_whom_she_taps_and_then_goes_on_when_she_likes()
    {
        Routine scene = _stage.Open(Feast);
        Play.WaitUntil(IsHerTurn);
        // This is the table, where the task sends her. Reaching it must not end the scene yet.
        Tap(160, 127).Wait(seconds: 1);
        Assert.False(scene.IsDone); // she has heard nobody yet

        // Taps Mama at the sink and waits until sup has put her at the counter. After that it is
        // the player's turn again, and the same walk to the table now ends the scene.
        Tap(592, 250).WaitUntil(() => _stage.Seen.Contains("Ibu 380,152 Left Stand"));
        Play.WaitUntil(IsHerTurn).Wait(seconds: 1);
        Tap(190, 127).WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void However_many_call_as_she_passes_she_can_read_each_of_them()
    {
        Routine scene = _stage.Open(Welcome);
        Play.WaitUntil(IsHerTurn);
        Play.TapWorld(new Vector2(160, 127) / Thing.DrawingUnits);
        var read = new HashSet<string>();
        // The condition doubles as the test: at each check it sorts the visible calls by height
        // and demands more than 20 between neighbours. Heights of 100, 125 and 150 pass, while 100
        // and 115 fail, and the exception ends the wait.
        Play.WaitUntil(() =>
        {
            Label[] calls = [.. Calls().OrderBy(static call => HeightOf(call))];
            Assert.All(calls.Zip(calls.Skip(1)), static pair => Assert.True(HeightOf(pair.Second) > HeightOf(pair.First) + 20));
            read.UnionWith(calls.Select(static call => call.Text));
            return scene.IsDone;
        });
        // The set keeps each text once however many checks saw it, so five means that each guest's
        // line was visible at some time.
        Assert.Equal(5, read.Count);

        // Calls at half opacity or less are left out, as they are still fading in or nearly gone.
        IEnumerable<Label> Calls() => Play.Stage.Persistent.Roots
            .SelectMany(static one => one.Children).Where(static part => part.Name == "Words")
            .Select(static words => (Label)words.Get<Canvas>()!.Children[0]).Where(static call => call.Opacity > 0.5f);
        static float HeightOf(Label call) => Vector2.Transform(default, call.ToWindow).Y;
    }

    [Fact]
    public void She_never_walks_behind_those_who_sit_and_watch_her()
    {
        Routine scene = _stage.Open(Rows);
        Play.WaitUntil(IsHerTurn);
        // The tap lies at a Y of 192, beyond the row where Mama sits at 152. A larger Y is farther
        // back, so the player has to stop between the table's row at 127 and Mama's own.
        Tap(430, 192).WaitUntil(static () => !GLOBAL.Player.Locomotion!.IsWalkingPath);
        Assert.InRange(GLOBAL.Player.Position.Y * Thing.DrawingUnits, 127, 152);

        Tap(80, 26).WaitUntil(() => scene.IsDone);
    }

    [Fact]
    public void Among_others_she_stands_before_whom_she_talks_with_and_not_behind_his_neighbour()
    {
        _stage.Open(Row);
        Play.WaitUntil(IsHerTurn);
        // Waits just until her turn is over, not for the scene to end: the wait in sup keeps
        // everybody in place while Seen is read. At 376,104 she is almost level with Mama, who is
        // at 380, and in front of her row at 152.
        Tap(380, 190).WaitUntil(() => !IsHerTurn());

        Assert.Contains("Player 376,104 Right Stand", _stage.Seen);
    }

    [Fact]
    public void After_a_shift_in_the_middle_of_a_scene_everybody_stands_where_he_stood()
    {
        Routine scene = _stage.Open(Shift);
        Play.Tap("work").WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);

        // Compares the whole list, so somebody extra would fail it as much as somebody who has
        // moved.
        Assert.Equal([AtTable, "Player 592,216 Right Stand"], _stage.SeenAtEnd);
    }

    [Fact]
    public void Whoever_closes_a_shop_too_early_finds_it_open_again_at_its_counter()
    {
        // The meal costs 25, so 30 leaves the 5 checked at the end, and a second charge could not
        // go unnoticed.
        GLOBAL.Player.SetCurrency(Currency.Money, 30);
        Routine scene = _stage.Open(Meal);
        Play.Tap("close").Wait(seconds: 1);
        // Closing the shop without buying leaves a sign in the scene. Single demands exactly one,
        // and tapping it opens the shop again.
        SceneObject counter = Play.Stage.Persistent.Roots.Single(static thing => thing.Name == "Lesson sign");

        Play.TapWorld(Play.MiddleOf(counter)).Tap("Nasi Bungkus").Tap("yes").WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.Equal(5, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void She_gives_somebody_what_he_waits_for_and_neither_eats_it_nor_gives_him_anything_else()
    {
        // The order matters: the egg lands in bag1 and the apple in bag2, which the drags below
        // rely on.
        foreach (string thing in (string[])["Telur", "Apel"])
        {
            SystemLocator.InventorySystem.AddItem(Play.Stage.Content.Get<ItemData>(thing), ItemQuality.Biasa);
        }
        RoutineInstance scene = _stage.Begin(Gift);
        Play.WaitUntil(IsHerTurn);
        Assert.Equal("Seret apelnya ke Ibu, Ayu.", Play.Stage.Canvases.Find("task")!.Children.OfType<Label>().Single().Text);

        Vector2 mama = new Vector2(380, 200) / Thing.DrawingUnits, away = new Vector2(160, 127) / Thing.DrawingUnits;
        // Two drags that must change nothing: the wrong thing to the right person, and the right
        // thing to a place where nobody waits for it.
        Play.Drag("bag1", mama).Drag("bag2", away).Wait(seconds: 1);
        Assert.Equal("Telur, Apel", InBag());

        Play.Drag("bag2", mama).WaitUntil(() => Play.Stage.Canvases.Find("told") is Label { Text: "Ayu lupa makan." });
        Assert.Equal("Telur", InBag());
        Play.Tap("story").Tap("story").WaitUntil(() => scene.IsComplete && !GLOBAL.App.IsInFlow);

        // With no apple left the lesson is passed over, so the words appear without any drag. The
        // test ends there and leaves the running scene to Dispose.
        scene = _stage.Begin(Gift); // now she has none, and nobody waits for it
        Play.WaitUntil(() => Play.Stage.Canvases.Find("told") is not null);

        // Goes through the slots in order and joins the items by their data's text, so an item
        // lost, added or moved past another changes the string.
        static string InBag() => string.Join(", ",
            SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Select(static item => item.Data));
    }

    [Fact]
    public void Who_leaves_the_game_in_the_middle_of_a_lesson_finds_nothing_of_it_in_the_next()
    {
        // Counted before the lesson starts, to be compared with the same place in a new game.
        int before = _stage.Seen.Count();
        _stage.Open(Lesson);
        Play.WaitUntil(IsHerTurn);
        GLOBAL.App.ToMainMenu();
        Play.BeginGame().RideTo("Warteg").At("12:00").Wait(seconds: 1);

        Assert.Equal(before, _stage.Seen.Count());
        Assert.DoesNotContain(_stage.Seen, static one => one.StartsWith("eni", StringComparison.Ordinal));
        // A thing in somebody's hand is a persistent root of this name, so the goose's apple would
        // be found here.
        Assert.DoesNotContain(Play.Stage.Persistent.Roots, static thing => thing.Name == "Thing");
        Play.GoTo("Area 1");
    }

    [Fact]
    public void She_goes_through_the_doors_on_her_way_and_others_tell_her_where_to_go()
    {
        Routine scene = _stage.Open(Errand);
        Play.WaitUntil(IsHerTurn);
        Knock("Area 1").WaitUntil(() => GLOBAL.CurrentScene.name.EndsWith("Area 1", StringComparison.Ordinal)).Wait(seconds: 2);
        string said = "";
        // Listens only after she has reached Area 1, so that the page caught is the one shown when
        // she tries to go back.
        SystemLocator.DialogSystem.Presenter.PageShown += page => said = page;
        // Warteg is the wrong way now. Instead of letting her in, somebody repeats the banner, and
        // that talk has to be tapped away before she can walk on to Rumah Ibu.
        Knock("Warteg").WaitUntil(() => said != "").Wait(seconds: 1);
        Assert.Equal("Pulang, yuk!", said);

        Play.Tap("talk").Wait(seconds: 1);
        Tap(1010, 120);
        Tap(700, 120);
        Knock("Rumah Ibu").WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.Contains("Ibu 120,212 Right Stand", _stage.SeenAtEnd);
        Assert.Equal("so_Scene - Rumah Ibu", GLOBAL.CurrentScene.name);
        Play.GoTo("Area 1");
    }
}
