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
public sealed class StageTests : IDisposable
{
    private const string AtTable = "Ibu 160,127 Left SitTable";

    private const string Stay = "~ Mama at the table\n~ Mama stays afterwards";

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

    private static readonly string Wedding =
        $"{string.Join('\n', s_guests.Select(static guest => $"~ {guest} at the counter"))}\n~ Mama wears pesta\n~ wait 30";

    /// <summary>Scripts, each with the mother's final position, direction and posture.</summary>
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
        // Without a demand, "failed wish" ends its own sequence. Steps that run beside it go on.
        ["~ Mama at the table\nwhen in Warteg\n  > failed wish Mama\n~ Mama at the sink"] = AtTable,
        ["~ Mama at the sink\n~ together\n  ~ in order\n    > failed wish Mama\n    ~ Mama leaves\n~ Mama at the table"] = AtTable,
        [Wish] = "Ibu 592,216 Right Stand",
    };

    private readonly Rehearsal _stage =
        new([
            .. s_scenes.Keys, Stay, Lesson, Shift, Meal, Gift, Errand, Lap, Handover,
            Bustle, Feast, Welcome, Rows, Row, Outing, Cleared, Wedding,
        ]);

    private Play Play => _stage.Play;

    public void Dispose() => _stage.Dispose();

    /// <summary>Whether the player can act and has a task.</summary>
    private bool IsHerTurn() => !GLOBAL.App.IsBusy && Play.Stage.Canvases.Find("task") is not null;

    /// <summary>Taps a point given in drawing units. No HUD is in the way.</summary>
    private Play Tap(float x, float y) => Play.TapWorld(new Vector2(x, y) / WorldDrawable.DrawingUnits).Stand();

    private bool Read()
    {
        if (Play.Has("story")) Play.Tap("story");
        return false;
    }

    private Play Knock(string place) => Play.TapWorld(Play.MiddleOf(Play.Gate(place))).Stand();

    [Fact]
    public void Stage_directions_move_characters_as_written()
    {
        string[] before = [.. _stage.Seen];
        foreach ((string scene, string expected) in s_scenes)
        {
            _stage.Perform(scene);
            string? mama = _stage.SeenAtEnd.FirstOrDefault(static one => one.StartsWith("Ibu", StringComparison.Ordinal));
            Assert.Equal((scene, expected), (scene, mama ?? ""));
            Assert.Equal(before, _stage.Seen);
        }
    }

    [Fact]
    public void Object_that_depends_on_a_cutscene_appears_after_it()
    {
        SceneObject cat = Play.Stage.ActiveScene.Roots.Single(static thing => thing.Name == "places/cats/sore-sleep");
        Assert.False(cat.IsActive);

        _stage.Perform(s_scenes.Keys.First());
        Assert.True(cat.IsActive);
    }

    [Fact]
    public void Current_demand_selects_its_part_of_the_cutscene()
    {
        Forgetting.Forget(Play.Stage.Content.Get<QuestData>("Permintaan Mama"));
        string wish = SystemLocator.QuestSystem.ActiveQuests.OfType<AntagonistQuestInstance>().Single().Target!.Name;

        Coroutine scene = _stage.Open(Wish);
        Play.WaitUntil(() => (Play.Stage.Canvases.Find("told") as Label)?.Text == wish);
        Play.WaitUntil(() => scene.IsDone || Read());

        Assert.Contains(AtTable, _stage.SeenAtEnd);
    }

    [Fact]
    public void Goose_stays_on_the_lap_where_it_is_placed()
    {
        Coroutine scene = _stage.Open(Lap);
        Sprite? Goose() => Play.Stage.Persistent.Roots.FirstOrDefault(static one => one.IsActive && one.Name == "eni")?.Get<Sprite>();
        Play.WaitUntil(() => Goose() is not null);
        Assert.Equal(1, Goose()!.Lift); // never seen under the chair
        Play.Wait(seconds: 0.5f);
        Assert.Equal(1, Goose()!.Lift);

        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Passed_item_hangs_from_the_other_hand_and_not_below_the_ground()
    {
        const float Reach = 0.5f;
        Coroutine scene = _stage.Open(Handover);
        SceneObject? Suitcase() => Play.Stage.Persistent.Roots.FirstOrDefault(static one => one.Name == "Prop");
        Play.WaitUntil(() => Suitcase() is not null).Wait(seconds: 2);

        SceneObject drawing = Suitcase()!.Children.Single();
        Sprite sprite = drawing.Get<Sprite>()!;
        Assert.InRange(MathF.Abs(Suitcase()!.Foot.X - GLOBAL.Player.Position.X), 0, Reach);
        Assert.InRange(sprite.Lift - sprite.Picture!.Bounds.Bottom * drawing.LocalScale.Y / WorldDrawable.DrawingUnits, -0.001f, Reach);

        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void No_flicker_while_characters_appear_and_change_clothes()
    {
        var viewer = new Viewer { Doing = "bustle" };
        Play.Watch().Stage.Persistent.Add("viewer").Add(viewer);
        _stage.Perform(Bustle);

        Assert.Empty(viewer.Flashes);
    }

    [Fact]
    public void Removed_furniture_returns_after_the_cutscene()
    {
        SceneObject[] room = [.. Play.Stage.ActiveScene.Roots.Where(static thing => thing.IsActive)];
        Coroutine scene = _stage.Open(Cleared);
        Play.Wait(seconds: 4);
        string[] gone = [.. room.Where(static thing => !thing.IsActive).Select(static thing => thing.Name).Order()];
        Assert.Equal(["places/furniture/glass-counter", "places/furniture/rice-sacks"], gone);

        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.All(room, static thing => Assert.True(thing.IsActive));
    }

    [Fact]
    public void Wedding_with_all_guests_allocates_no_memory()
    {
        Play.Watch();
        Coroutine wedding = _stage.Open(Wedding);
        Play.WaitUntil(() => _stage.Seen.Count() > 25).Wait(seconds: 15); // until all idle animations have played
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play.Stage.Step(1 / 60f);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 0);

        Play.WaitUntil(() => wedding.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Character_left_by_a_cutscene_stays_until_the_scene_changes()
    {
        _stage.Perform(Stay);
        Assert.Contains(AtTable, _stage.Seen);

        Play.RideTo("Area 1").RideTo("Warteg");
        Assert.DoesNotContain(AtTable, _stage.Seen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Player_character_is_visible_in_a_cutscene_that_starts_on_arrival(bool isRide)
    {
        Play.RideTo("Area 1").TellStory();
        _stage.Await(Stay);
        _ = isRide ? Play.RideTo("Warteg") : Play.GoTo("Warteg");
        Assert.Contains(_stage.SeenAtEnd, static one => one.StartsWith("Player ", StringComparison.Ordinal));
    }

    [Fact]
    public void Direction_guide_continues_from_the_place_where_a_cutscene_ends()
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.MotherHouseScene, releaseOnArrival: true);
        using Loan<DirectionGuideInstance> toShop = DirectionGuidePool.Set(Play.Place("Toserba"), releaseOnArrival: true);
        Assert.Equal("so_Scene - Area 1", guide.Item!.Current?.name);

        _stage.Perform(Outing);
        Assert.Equal("so_Scene - Area 2", guide.Item!.Current?.name);
        Assert.Null(toShop.Item!.Current); // the shop is closed by then
    }

    [Fact]
    public void Cutscene_continues_after_its_tutorial_is_completed()
    {
        Coroutine scene = _stage.Open(Lesson);
        Play.WaitUntil(IsHerTurn);
        Element call = Play.Stage.Persistent.Roots.Single(static one => one.Name == "Voice").Get<Canvas>()!.Children[0];
        Play.WaitUntil(() => call.Opacity == 1);
        Element task = Play.Stage.Canvases.Find("task")!;
        Assert.False(call.SeenFrom(task).Overlaps(new Rect(default, task.Size))); // both texts are readable
        Tap(430, 192);
        Play.WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);

        Assert.Null(Play.Stage.Canvases.Find("task"));
        Assert.True(SystemLocator.InputService.Enabled);
        Play.GoTo("Area 1");
    }

    [Fact]
    public void Free_round_plays_the_part_of_a_tapped_guest_and_ends_at_the_table()
    {
        Coroutine scene = _stage.Open(Feast);
        Play.WaitUntil(IsHerTurn);
        Tap(160, 127).Wait(seconds: 1);
        Assert.False(scene.IsDone); // no guest was tapped yet

        Tap(592, 250).WaitUntil(() => _stage.Seen.Contains("Ibu 380,152 Left Stand"));
        Play.WaitUntil(IsHerTurn).Wait(seconds: 1);
        Tap(190, 127).WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
    }

    [Fact]
    public void Calls_of_several_characters_do_not_overlap()
    {
        Coroutine scene = _stage.Open(Welcome);
        Play.WaitUntil(IsHerTurn);
        Play.TapWorld(new Vector2(160, 127) / WorldDrawable.DrawingUnits);
        var read = new HashSet<string>();
        Play.WaitUntil(() =>
        {
            Label[] calls = [.. Calls().OrderBy(static call => HeightOf(call))];
            Assert.All(calls.Zip(calls.Skip(1)), static pair => Assert.True(HeightOf(pair.Second) > HeightOf(pair.First) + 20));
            read.UnionWith(calls.Select(static call => call.Text));
            return scene.IsDone;
        });
        Assert.Equal(5, read.Count);

        IEnumerable<Label> Calls() => Play.Stage.Persistent.Roots
            .SelectMany(static one => one.Children).Where(static part => part.Name == "Floating text")
            .Select(static words => (Label)words.Get<Canvas>()!.Children[0]).Where(static call => call.Opacity > 0.5f);
        static float HeightOf(Label call) => Vector2.Transform(default, call.ToWindow).Y;
    }

    [Fact]
    public void Player_character_does_not_walk_behind_seated_characters()
    {
        Coroutine scene = _stage.Open(Rows);
        Play.WaitUntil(IsHerTurn);
        Tap(430, 192).WaitUntil(static () => !GLOBAL.Player.Locomotion!.IsWalkingPath);
        Assert.InRange(GLOBAL.Player.Position.Y * WorldDrawable.DrawingUnits, 127, 152);

        Tap(80, 26).WaitUntil(() => scene.IsDone);
    }

    [Fact]
    public void Player_character_stands_in_front_of_the_tapped_one_of_several_characters()
    {
        _stage.Open(Row);
        Play.WaitUntil(IsHerTurn);
        Tap(380, 190).WaitUntil(() => !IsHerTurn());

        Assert.Contains("Player 376,104 Right Stand", _stage.Seen);
    }

    [Fact]
    public void Characters_return_to_their_places_after_work_in_a_cutscene()
    {
        Coroutine scene = _stage.Open(Shift);
        Play.Tap("work").WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);

        Assert.Equal([AtTable, "Player 592,216 Right Stand"], _stage.SeenAtEnd);
    }

    [Fact]
    public void Shop_closed_without_a_purchase_can_be_opened_again_at_its_counter()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, 30);
        Coroutine scene = _stage.Open(Meal);
        Play.Tap("close").Wait(seconds: 1);
        SceneObject counter = Play.Stage.Persistent.Roots.Single(static thing => thing.Name == "Tutorial marker");

        Play.TapWorld(Play.MiddleOf(counter)).Tap("Nasi Bungkus").Tap("yes").WaitUntil(() => scene.IsDone && !GLOBAL.App.IsInFlow);
        Assert.Equal(5, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Only_the_requested_item_can_be_given_and_it_cannot_be_eaten()
    {
        foreach (string thing in (string[])["Telur", "Apel"])
        {
            SystemLocator.InventorySystem.AddItem(Play.Stage.Content.Get<ItemData>(thing), ItemQuality.Biasa);
        }
        RoutineInstance scene = _stage.Begin(Gift);
        Play.WaitUntil(IsHerTurn);
        Assert.Equal("Seret apelnya ke Ibu, Ayu.", Play.Stage.Canvases.Find("task")!.Children.OfType<Label>().Single().Text);

        Vector2 mama = new Vector2(380, 200) / WorldDrawable.DrawingUnits, away = new Vector2(160, 127) / WorldDrawable.DrawingUnits;
        Play.Drag("bag1", mama).Drag("bag2", away).Wait(seconds: 1);
        Assert.Equal("Telur, Apel", InBag());

        Play.Drag("bag2", mama).WaitUntil(() => Play.Stage.Canvases.Find("told") is Label { Text: "Ayu lupa makan." });
        Assert.Equal("Telur", InBag());
        Play.Tap("story").Tap("story").WaitUntil(() => scene.IsComplete && !GLOBAL.App.IsInFlow);

        scene = _stage.Begin(Gift); // skipped without the item
        Play.WaitUntil(() => Play.Stage.Canvases.Find("told") is not null);

        static string InBag() => string.Join(", ",
            SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Select(static item => item.Data));
    }

    [Fact]
    public void Leaving_the_game_during_a_tutorial_leaves_nothing_for_the_next_game()
    {
        int before = _stage.Seen.Count();
        _stage.Open(Lesson);
        Play.WaitUntil(IsHerTurn);
        GLOBAL.App.ToMainMenu();
        Play.BeginGame().RideTo("Warteg").At("12:00").Wait(seconds: 1);

        Assert.Equal(before, _stage.Seen.Count());
        Assert.DoesNotContain(_stage.Seen, static one => one.StartsWith("eni", StringComparison.Ordinal));
        Assert.DoesNotContain(Play.Stage.Persistent.Roots, static thing => thing.Name == "Prop");
        Play.GoTo("Area 1");
    }

    [Fact]
    public void Doors_on_the_way_can_be_used_and_others_name_the_task()
    {
        Coroutine scene = _stage.Open(Errand);
        Play.WaitUntil(IsHerTurn);
        Knock("Area 1").WaitUntil(() => GLOBAL.CurrentScene.name.EndsWith("Area 1", StringComparison.Ordinal)).Wait(seconds: 2);
        string said = "";
        SystemLocator.DialogSystem.Presenter.PageShown += page => said = page;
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
