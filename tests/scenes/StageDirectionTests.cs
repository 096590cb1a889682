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

/// <summary>Stage directions in cutscenes, and the restored state after them.</summary>
public sealed class StageDirectionTests : IDisposable
{
    private const string AtTable = "Ibu 160,127 Left SitTable";

    private const string MotherStays = "~ Mama at the table\n~ Mama stays afterwards";

    private const string SearchTutorial = """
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

    private const string WorkTutorial = "~ Mama at the table\n~ Player at the sink\n~ sound tapWater goes on\n~ lesson work short";

    private const string ShopTutorial = "~ Player at the counter\n~ lesson shop";

    private const string GiveApple = """
        ~ Mama at the counter
        ~ Player at beside Mama
        ~ she gives Apel to Mama
          banner: Seret apelnya ke Ibu, [player].
            | Drag the apple to your mother, [player].
        ~ told: [player] lupa makan.
          | [player] forgot to eat.
        """;

    private const string WalkHome = """
        ~ Mama at the counter
        ~ she goes to Rumah Ibu
          banner: Pulang, yuk!
            | Let's go home!
        ~ Mama at the stove
        """;

    private const string RemoveFurniture = "~ places/furniture/rice-sacks is put away\n~ all near the counter is put away\n~ wait 5";

    private const string GooseOnLap = "spots in Warteg\n  a lap: 200 100, lift 25\n\n~ eni at a lap\n~ wait 1";

    private const string PassSuitcase = """
        ~ Mama at the counter
        ~ Player at beside Mama
        ~ Mama carries places/furniture/suitcase
        ~ Mama passes places/furniture/suitcase to Player
        ~ wait 5
        """;

    private const string AppearAndChangeClothes = """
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

    private const string TapGuest = """
        ~ Mama at the sink
        ~ Player at the counter
        ~ she looks round, then goes to the table
          banner: Ketuk Ibu.
            | Tap your mother.
          Mama -> sup

        == sup
        ~ Mama at the counter
        """;

    private const string EndInCafe = "~ now in Cafe\n~ it is at least 21:30\n~ Mama at the first table";

    private const string TapOneOfThree = """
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

    private const string FiveCalls = """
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

    private const string SeatedMother = """
        ~ Mama at the counter
        ~ Mama sits
        ~ Player at the table
        ~ she finds the door
          banner: Jalan ke depan.
            | Walk to the front.
          Mama: Satu.
            | One.
        """;

    private const string BranchOnDemand = """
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
        "Bang Togar", "Teh Lilis", "Uda Yusman", "Pak Broto", "Mbah Karto", "Suster Wulan", "Dinda", "eni", "bapak", "pak-untung",
        "nenek", "yosi",
    ];

    private static readonly string Wedding =
        $"{string.Join('\n', s_guests.Select(static guest => $"~ {guest} at the counter"))}\n~ Mama wears pesta\n~ wait 30";

    /// <summary>Scripts, each with the mother's final position, direction and posture.</summary>
    private static readonly Dictionary<string, string> s_scripts = new()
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
        // Without a demand, "failed wish" ends its own sequence. Steps that run beside it go on.
        ["~ Mama at the table\nwhen in Warteg\n  > failed wish Mama\n~ Mama at the sink"] = AtTable,
        ["~ Mama at the sink\n~ together\n  ~ in order\n    > failed wish Mama\n    ~ Mama leaves\n~ Mama at the table"] = AtTable,
        [BranchOnDemand] = "Ibu 592,216 Right Stand",
    };

    private readonly CutsceneHarness _harness =
        new([
            .. s_scripts.Keys, MotherStays, SearchTutorial, WorkTutorial, ShopTutorial, GiveApple, WalkHome, GooseOnLap, PassSuitcase,
            AppearAndChangeClothes, TapGuest, FiveCalls, SeatedMother, TapOneOfThree, EndInCafe, RemoveFurniture, Wedding,
        ]);

    private GameDriver Driver => _harness.Driver;

    public void Dispose() => _harness.Dispose();

    /// <summary>Whether the player can act and has a task.</summary>
    private bool HasTask() => !GLOBAL.App.IsBusy && Driver.Stage.Canvases.Find("task") is not null;

    /// <summary>Taps a point given in drawing units. No HUD is in the way.</summary>
    private GameDriver Tap(float x, float y) => Driver.TapWorld(new Vector2(x, y) / WorldDrawable.DrawingUnits).WaitUntilStanding();

    private bool TapThroughText()
    {
        if (Driver.CanUse("story")) Driver.Tap("story");
        return false;
    }

    private GameDriver TapDoor(string place) => Driver.TapWorld(GameDriver.CenterOf(Driver.Gate(place))).WaitUntilStanding();

    [Fact]
    public void Stage_directions_move_characters_as_written()
    {
        string[] before = [.. _harness.VisibleCharacters];
        foreach ((string script, string expected) in s_scripts)
        {
            _harness.PlayToEnd(script);
            string mama = _harness.CharactersAtEnd.FirstOrDefault(static character => character.StartsWith("Ibu ")) ?? "";
            Assert.Equal((script, expected), (script, mama));
            Assert.Equal(before, _harness.VisibleCharacters);
        }
    }

    [Fact]
    public void Object_that_depends_on_a_cutscene_appears_after_it()
    {
        SceneObject cat = Driver.Stage.ActiveScene.Roots.Single(static sceneObject => sceneObject.Name == "places/cats/sore-sleep");
        Assert.False(cat.IsActive);

        _harness.PlayToEnd(s_scripts.Keys.First());
        Assert.True(cat.IsActive);
    }

    [Fact]
    public void Current_demand_selects_its_part_of_the_cutscene()
    {
        DemandExpiry.Expire(Driver.Stage.Content.Get<QuestData>("Permintaan Mama"));
        string wish = SystemLocator.QuestSystem.ActiveQuests.OfType<AntagonistQuestInstance>().Single().Target!.Name;

        Coroutine cutscene = _harness.Start(BranchOnDemand);
        Driver.WaitUntil(() => (Driver.Stage.Canvases.Find("narration") as Label)?.Text == wish);
        Driver.WaitUntil(() => cutscene.IsDone || TapThroughText());

        Assert.Contains(AtTable, _harness.CharactersAtEnd);
    }

    [Fact]
    public void Goose_stays_on_the_lap_where_it_is_placed()
    {
        Coroutine cutscene = _harness.Start(GooseOnLap);
        Sprite? Goose() =>
            Driver.Stage.Persistent.Roots.FirstOrDefault(static body => body is { Name: "eni", IsActive: true })?.Get<Sprite>();
        Driver.WaitUntil(() => Goose() is not null);
        Assert.Equal(1, Goose()!.Lift); // never seen under the chair
        Driver.Wait(seconds: 0.5f);
        Assert.Equal(1, Goose()!.Lift);

        Driver.WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Passed_item_hangs_from_the_other_hand_and_not_below_the_ground()
    {
        const float Reach = 0.5f;
        Coroutine cutscene = _harness.Start(PassSuitcase);
        SceneObject? Suitcase() => Driver.Stage.Persistent.Roots.FirstOrDefault(static sceneObject => sceneObject.Name == "Prop");
        Driver.WaitUntil(() => Suitcase() is not null).Wait(seconds: 2);

        SceneObject drawing = Suitcase()!.Children.Single();
        Sprite sprite = drawing.Get<Sprite>()!;
        Assert.InRange(MathF.Abs(Suitcase()!.Position2D.X - GLOBAL.Player.Position.X), 0, Reach);
        Assert.InRange(sprite.Lift - sprite.Picture!.Bounds.Bottom * drawing.LocalScale.Y / WorldDrawable.DrawingUnits, -0.001f, Reach);

        Driver.WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void No_flicker_while_characters_appear_and_change_clothes()
    {
        var flickerDetector = new FlickerDetector { CurrentAction = "bustle" };
        Driver.EnableRendering().Stage.Persistent.Add("viewer").Add(flickerDetector);
        _harness.PlayToEnd(AppearAndChangeClothes);

        Assert.Empty(flickerDetector.WorldBlinks);
    }

    [Fact]
    public void Removed_furniture_returns_after_the_cutscene()
    {
        SceneObject[] visibleObjects = [.. Driver.Stage.ActiveScene.Roots.Where(static sceneObject => sceneObject.IsActive)];
        Coroutine cutscene = _harness.Start(RemoveFurniture);
        Driver.Wait(seconds: 4);
        IEnumerable<SceneObject> hiddenObjects = visibleObjects.Where(static sceneObject => !sceneObject.IsActive);
        Assert.Equal(["places/furniture/glass-counter", "places/furniture/rice-sacks"],
            hiddenObjects.Select(static sceneObject => sceneObject.Name).Order());

        Driver.WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.All(visibleObjects, static sceneObject => Assert.True(sceneObject.IsActive));
    }

    [Fact]
    public void Wedding_with_all_guests_allocates_no_memory()
    {
        Driver.EnableRendering();
        Coroutine wedding = _harness.Start(Wedding);
        Driver.WaitUntil(() => _harness.VisibleCharacters.Count() > 25).Wait(seconds: 15); // until all idle animations have played
        long before = GC.GetAllocatedBytesForCurrentThread();
        Driver.Stage.Step(1 / 60f);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 0);

        Driver.WaitUntil(() => wedding.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Character_left_by_a_cutscene_stays_until_the_scene_changes()
    {
        _harness.PlayToEnd(MotherStays);
        Assert.Contains(AtTable, _harness.VisibleCharacters);

        Driver.FastTravelTo("Area 1").FastTravelTo("Warteg");
        Assert.DoesNotContain(AtTable, _harness.VisibleCharacters);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Player_character_is_visible_in_a_cutscene_that_starts_on_arrival(bool isRide)
    {
        Driver.FastTravelTo("Area 1").EnableRegisteredCutscenes();
        _harness.StartOnArrival(MotherStays);
        _ = isRide ? Driver.FastTravelTo("Warteg") : Driver.GoTo("Warteg");
        Assert.Contains(_harness.CharactersAtEnd, static character => character.StartsWith("Player ", StringComparison.Ordinal));
    }

    [Fact]
    public void Direction_guide_continues_from_the_place_where_a_cutscene_ends()
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.MotherHouseScene, releaseOnArrival: true);
        using Loan<DirectionGuideInstance> shopGuide = DirectionGuidePool.Set(Driver.Place("Toserba"), releaseOnArrival: true);
        Assert.Equal("so_Scene - Area 1", guide.Item!.Current?.name);

        _harness.PlayToEnd(EndInCafe);
        Assert.Equal("so_Scene - Area 2", guide.Item!.Current?.name);
        Assert.Null(shopGuide.Item!.Current); // the shop is closed by then
    }

    [Fact]
    public void Cutscene_continues_after_its_tutorial_is_completed()
    {
        Coroutine cutscene = _harness.Start(SearchTutorial);
        Driver.WaitUntil(HasTask);
        Element call = Driver.Stage.Persistent.Roots.Single(static sceneObject => sceneObject.Name == "Voice").Get<Canvas>()!.Children[0];
        Driver.WaitUntil(() => call.Opacity == 1);
        Element task = Driver.Stage.Canvases.Find("task")!;
        Assert.False(call.BoundsIn(task).Overlaps(new Rect(default, task.Size))); // both texts are readable
        Tap(430, 192);
        Driver.WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);

        Assert.Null(Driver.Stage.Canvases.Find("task"));
        Assert.True(SystemLocator.InputService.Enabled);
        Driver.GoTo("Area 1");
    }

    [Fact]
    public void Free_round_plays_the_part_of_a_tapped_guest_and_ends_at_the_table()
    {
        Coroutine cutscene = _harness.Start(TapGuest);
        Driver.WaitUntil(HasTask);
        Tap(160, 127).Wait(seconds: 1);
        Assert.False(cutscene.IsDone); // no guest was tapped yet

        Tap(592, 250).WaitUntil(() => _harness.VisibleCharacters.Contains("Ibu 380,152 Left Stand"));
        Driver.WaitUntil(HasTask).Wait(seconds: 1);
        Tap(190, 127).WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Calls_of_several_characters_do_not_overlap()
    {
        Coroutine cutscene = _harness.Start(FiveCalls);
        Driver.WaitUntil(HasTask);
        Driver.TapWorld(new Vector2(160, 127) / WorldDrawable.DrawingUnits);
        var shownTexts = new HashSet<string>();
        Driver.WaitUntil(() =>
        {
            Label[] calls = [.. Calls().OrderBy(static call => HeightOf(call))];
            Assert.All(calls.Zip(calls.Skip(1)), static pair => Assert.True(HeightOf(pair.Second) > HeightOf(pair.First) + 20));
            shownTexts.UnionWith(calls.Select(static call => call.Text));
            return cutscene.IsDone;
        });
        Assert.Equal(5, shownTexts.Count);

        IEnumerable<Label> Calls() => Driver.Stage.Persistent.Roots
            .SelectMany(static sceneObject => sceneObject.Children).Where(static child => child.Name == "Floating text")
            .Select(static text => (Label)text.Get<Canvas>()!.Children[0]).Where(static call => call.Opacity > 0.5f);
        static float HeightOf(Label call) => Vector2.Transform(default, call.ToWindow).Y;
    }

    [Fact]
    public void Player_character_does_not_walk_behind_seated_characters()
    {
        Coroutine cutscene = _harness.Start(SeatedMother);
        Driver.WaitUntil(HasTask);
        Tap(430, 192).WaitUntil(static () => !GLOBAL.Player.Locomotion!.IsWalkingPath);
        Assert.InRange(GLOBAL.Player.Position.Y * WorldDrawable.DrawingUnits, 127, 152);

        Tap(80, 26).WaitUntil(() => cutscene.IsDone);
    }

    [Fact]
    public void Player_character_stands_in_front_of_the_tapped_one_of_several_characters()
    {
        _harness.Start(TapOneOfThree);
        Driver.WaitUntil(HasTask);
        Tap(380, 190).WaitUntil(() => !HasTask());

        Assert.Contains("Player 376,104 Right Stand", _harness.VisibleCharacters);
    }

    [Fact]
    public void Characters_return_to_their_places_after_work_in_a_cutscene()
    {
        Coroutine cutscene = _harness.Start(WorkTutorial);
        Driver.Tap("work").WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);

        Assert.Equal([AtTable, "Player 592,216 Right Stand"], _harness.CharactersAtEnd);
    }

    [Fact]
    public void Shop_closed_without_a_purchase_can_be_opened_again_at_its_counter()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 30);
        Coroutine cutscene = _harness.Start(ShopTutorial);
        Driver.Tap("close").Wait(seconds: 1);
        SceneObject counter = Driver.Stage.Persistent.Roots.Single(static sceneObject => sceneObject.Name == "Tutorial marker");

        Driver.TapWorld(GameDriver.CenterOf(counter)).Tap("Nasi Bungkus").Tap("yes")
            .WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.Equal(5, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Only_the_requested_item_can_be_given_and_it_cannot_be_eaten()
    {
        foreach (string itemName in (string[])["Telur", "Apel"])
        {
            SystemLocator.InventorySystem.AddItem(Driver.Stage.Content.Get<ItemData>(itemName), ItemQuality.Biasa);
        }
        RoutineInstance cutscene = _harness.RunSteps(GiveApple);
        Driver.WaitUntil(HasTask);
        Assert.Equal("Seret apelnya ke Ibu, Ayu.", Driver.Stage.Canvases.Find("task")!.Children.OfType<Label>().Single().Text);

        Vector2 mama = new Vector2(380, 200) / WorldDrawable.DrawingUnits, emptyTable = new Vector2(160, 127) / WorldDrawable.DrawingUnits;
        Driver.Drag("bag1", mama).Drag("bag2", emptyTable).Wait(seconds: 1);
        Assert.Equal("Telur, Apel", InBag());

        Driver.Drag("bag2", mama).WaitUntil(() => Driver.Stage.Canvases.Find("narration") is Label { Text: "Ayu lupa makan." });
        Assert.Equal("Telur", InBag());
        Driver.Tap("story").Tap("story").WaitUntil(() => cutscene.IsComplete && !GLOBAL.App.IsInFlow);

        cutscene = _harness.RunSteps(GiveApple); // skipped without the item
        Driver.WaitUntil(() => Driver.Stage.Canvases.Find("narration") is not null);

        static string InBag() => string.Join(", ",
            SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Select(static item => item.Data));
    }

    [Fact]
    public void Leaving_the_game_during_a_tutorial_leaves_nothing_for_the_next_game()
    {
        int before = _harness.VisibleCharacters.Count();
        _harness.Start(SearchTutorial);
        Driver.WaitUntil(HasTask);
        GLOBAL.App.ToMainMenu();
        Driver.BeginGame().FastTravelTo("Warteg").SetTime("12:00").Wait(seconds: 1);

        Assert.Equal(before, _harness.VisibleCharacters.Count());
        Assert.DoesNotContain(_harness.VisibleCharacters, static character => character.StartsWith("eni", StringComparison.Ordinal));
        Assert.DoesNotContain(Driver.Stage.Persistent.Roots, static sceneObject => sceneObject.Name == "Prop");
        Driver.GoTo("Area 1");
    }

    [Fact]
    public void Doors_on_the_way_can_be_used_and_others_name_the_task()
    {
        Coroutine cutscene = _harness.Start(WalkHome);
        Driver.WaitUntil(HasTask);
        TapDoor("Area 1").WaitUntil(() => GLOBAL.CurrentScene.name.EndsWith("Area 1", StringComparison.Ordinal)).Wait(seconds: 2);
        string shownPage = "";
        SystemLocator.DialogSystem.Presenter.PageShown += page => shownPage = page;
        TapDoor("Warteg").WaitUntil(() => shownPage != "").Wait(seconds: 1);
        Assert.Equal("Pulang, yuk!", shownPage);

        Driver.Tap("talk").Wait(seconds: 1);
        Tap(1010, 120);
        Tap(700, 120);
        TapDoor("Rumah Ibu").WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.Contains("Ibu 120,212 Right Stand", _harness.CharactersAtEnd);
        Assert.Equal("so_Scene - Rumah Ibu", GLOBAL.CurrentScene.name);
        Driver.GoTo("Area 1");
    }
}
