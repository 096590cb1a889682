/*
 * Checks the moments when a cutscene hands control to the player, who must walk, tap, drag, work
 * or buy before it goes on. A test starts a script with CutsceneHarness, usually waits with
 * StartTask for the task to appear, acts through taps and drags, and then waits for the coroutine
 * to end or checks that it has not. Places are given in drawing units and are divided by
 * WorldDrawable.DrawingUnits where the driver expects a world position. Several tests end with a
 * walk through a door, which shows that the task has released its locks.
 */
using System.Numerics;
using actor;
using core;
using dialog;
using economy;
using environment;
using item;

namespace scenes;

/// <summary>Tasks that the player has in the middle of a cutscene: to walk somewhere, to tap characters, and tutorials.</summary>
public sealed class CutsceneTaskTests
{
    // The mother is hidden above the counter, and the goose stands at the door.
    private const string HideAndSeek = """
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

    /// <summary>
    /// The narration comes right after the task, so tests take it as the sign that the apple was
    /// given or the task was passed over.
    /// </summary>
    private const string GiveApple = """
        ~ Mama at the counter
        ~ Player at beside Mama
        ~ she gives Apel to Mama
          banner: Seret apelnya ke Ibu, [player].
            | Drag the apple to your mother, [player].
        ~ told: [player] lupa makan.
          | [player] forgot to eat.
        """;

    /// <summary>
    /// Mama reaches the stove only after the walk, so her position at the end shows that the script
    /// went on at the destination.
    /// </summary>
    private const string WalkHome = """
        ~ Mama at the counter
        ~ she goes to Rumah Ibu
          banner: Pulang, yuk!
            | Let's go home!
        ~ Mama at the stove
        """;

    /// <summary>
    /// Two taps mean different things here: one on Mama plays the part sup, which moves her to the
    /// counter, and one on the table ends the round.
    /// </summary>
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

    // Positions in the Warteg, in drawing units.
    private static readonly Vector2 s_hidingPlace = new(430, 192), s_motherAtCounter = new(380, 200), s_motherAtSink = new(592, 250);

    /// <summary>
    /// Names in the order of the slots, one for each single item, so comparisons check both order
    /// and number.
    /// </summary>
    private static IEnumerable<string> ItemsInBag =>
        SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items).Select(static item => item.Data.name);

    [Fact]
    public void Cutscene_continues_when_the_player_has_found_the_hidden_character()
    {
        using var harness = new CutsceneHarness(HideAndSeek);
        Coroutine cutscene = harness.StartTask();

        harness.TapPoint(s_hidingPlace);
        harness.WaitForEnd(cutscene);

        // The banner must go and input must be enabled again, or the player would be stuck after
        // the task.
        Assert.Null(harness.Driver.Stage.Canvases.Find("task"));
        Assert.True(SystemLocator.InputService.Enabled);
        harness.Driver.GoTo("Area 1"); // the doors are unlocked
    }

    [Fact]
    public void Call_of_the_hidden_character_does_not_cover_the_task()
    {
        using var harness = new CutsceneHarness(HideAndSeek);
        harness.StartTask();
        SceneObject voice = harness.Driver.Stage.Persistent.Roots.Single(static sceneObject => sceneObject.Name == "Voice");
        Label call = voice.Get<Canvas>()!.Children.OfType<Label>().Single();
        // The call fades in. Its place is compared with the task only when it is fully visible.
        harness.Driver.WaitUntil(() => call.Opacity == 1);

        Element task = harness.Driver.Stage.Canvases.Find("task")!;
        // The bounds are converted to the coordinates of the task element, so the task itself is a
        // rectangle of its own size starting at zero.
        Assert.False(call.BoundsIn(task).Overlaps(new Rect(default, task.Size)));
    }

    [Fact]
    public void Leaving_the_game_during_a_tutorial_leaves_nothing_for_the_next_game()
    {
        using var harness = new CutsceneHarness(HideAndSeek);
        // Taken before the script places anybody, to be compared with the same place in the next
        // game.
        int characterCount = harness.VisibleCharacters.Count();
        harness.StartTask();

        GLOBAL.App.ToMainMenu();
        harness.Driver.BeginGame().FastTravelTo("Warteg").SetTime("12:00").Wait(seconds: 1);

        Assert.Equal(characterCount, harness.VisibleCharacters.Count());
        Assert.DoesNotContain("eni", harness.VisibleCharacters.Select(static character => character.Name));
        // The goose holds an apple in this script. Such a prop is a persistent root, which a
        // change of scene alone would not remove.
        Assert.DoesNotContain("Prop", harness.Driver.Stage.Persistent.Roots.Select(static sceneObject => sceneObject.Name));
        harness.Driver.GoTo("Area 1"); // the doors are unlocked
    }

    [Fact]
    public void Free_round_does_not_end_before_the_player_has_tapped_a_guest()
    {
        using var harness = new CutsceneHarness(TapGuest);
        Coroutine cutscene = harness.StartTask();

        // The table would end the round if a guest had been tapped before. The second of waiting
        // gives a wrong end time to happen.
        harness.TapPoint(CutsceneHarness.Table).Wait(seconds: 1);

        Assert.False(cutscene.IsDone);
    }

    [Fact]
    public void Free_round_plays_the_part_of_a_tapped_guest_and_then_ends_at_the_table()
    {
        using var harness = new CutsceneHarness(TapGuest);
        Coroutine cutscene = harness.StartTask();

        // Found by its values: name, position, direction and posture must all match. The position
        // is 48 units below the point that is tapped for her at the counter.
        var motherAtCounter = new VisibleCharacter("Ibu", 380, 152, FaceDirection.Left, Posture.Stand);
        harness.TapPoint(s_motherAtSink).WaitUntil(() => harness.VisibleCharacters.Contains(motherAtCounter));

        // The task disappears while the part of the guest plays. The table counts as a tap for the
        // round only when the task is back.
        harness.Driver.WaitUntil(() => harness.HasTask).Wait(seconds: 1);
        harness.TapPoint(CutsceneHarness.Table);
        harness.WaitForEnd(cutscene);
    }

    [Fact]
    public void Player_character_stands_in_front_of_the_tapped_one_of_several_characters()
    {
        // All three start at the counter; two of them then step aside, which leaves Mama in the
        // middle with a neighbor on either side. The long wait in sup keeps the task away while
        // the position is checked.
        using var harness = new CutsceneHarness("""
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
            """);
        harness.StartTask();

        harness.TapPoint(s_motherAtCounter).WaitUntil(() => !harness.HasTask);

        // The player stops at 376, only 4 units from Mama at 380, and so in front of her and not
        // of a neighbor.
        Assert.Contains(new VisibleCharacter("Player", 376, 104, FaceDirection.Right, Posture.Stand), harness.VisibleCharacters);
    }

    [Fact]
    public void Calls_of_several_characters_do_not_overlap()
    {
        // One call for each character in the script below; both must change together.
        const int CallCount = 5;
        const float LineHeight = 20; // in pixels
        using var harness = new CutsceneHarness("""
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
            """);
        Coroutine cutscene = harness.StartTask();
        harness.Driver.TapWorld(CutsceneHarness.Table / WorldDrawable.DrawingUnits);

        var shownTexts = new HashSet<string>();
        // The condition is evaluated again and again while the cutscene runs, so overlaps are
        // looked for throughout and not just at the end.
        harness.Driver.WaitUntil(() =>
        {
            Label[] calls = [.. FindVisibleCalls().OrderBy(static call => GetPixelY(call))];
            // After sorting, comparing neighbors covers all pairs. Heights of 100, 121 and 142
            // pass, while 100 and 120 fail, because the distance must exceed 20. With fewer than
            // two calls there is nothing to compare.
            Assert.All(calls.Zip(calls.Skip(1)),
                static neighbors => Assert.True(GetPixelY(neighbors.Second) > GetPixelY(neighbors.First) + LineHeight));
            shownTexts.UnionWith(calls.Select(static call => call.Text));
            return cutscene.IsDone;
        });
        // Without this count the test would also pass if no call had ever been visible.
        Assert.Equal(CallCount, shownTexts.Count);

        // Calls that are mostly faded out are left out, as they may share their place with a new
        // one.
        IEnumerable<Label> FindVisibleCalls() =>
            from sceneObject in harness.Driver.Stage.Persistent.Roots
            from child in sceneObject.Children
            where child.Name == "Floating text"
            from call in child.Get<Canvas>()!.Children.OfType<Label>()
            where call.Opacity > 0.5f
            select call;

        // Each call has its own canvas, so its origin is converted to window coordinates before
        // heights are compared.
        static float GetPixelY(Label call) => Vector2.Transform(default, call.ToWindow).Y;
    }

    [Fact]
    public void Player_character_does_not_walk_behind_seated_characters()
    {
        using var harness = new CutsceneHarness("""
            ~ Mama at the counter
            ~ Mama sits
            ~ Player at the table
            ~ she finds the door
              banner: Jalan ke depan.
                | Walk to the front.
              Mama: Satu.
                | One.
            """);
        Coroutine cutscene = harness.StartTask();

        var pointBehindMother = new Vector2(430, 192);
        // The player has to come to rest first; a position on the way would say nothing about
        // where the path ends.
        harness.TapPoint(pointBehindMother).WaitUntil(static () => !GLOBAL.Player.Locomotion!.IsWalkingPath);

        float playerY = GLOBAL.Player.Position.Y * WorldDrawable.DrawingUnits;
        // She must stop between the height of the table and that of the counter, although the
        // tapped point is behind the seated mother.
        Assert.InRange(playerY, CutsceneHarness.Table.Y, CutsceneHarness.Counter.Y);

        harness.TapPoint(CutsceneHarness.Door);
        harness.WaitForEnd(cutscene);
    }

    [Fact]
    public void Characters_return_to_their_places_after_work_in_a_cutscene()
    {
        using var harness = new CutsceneHarness(
            "~ Mama at the table\n~ Player at the sink\n~ sound tapWater goes on\n~ lesson work short");
        Coroutine cutscene = harness.Start();
        harness.Driver.Tap("work");
        harness.WaitForEnd(cutscene);

        // The order of the characters counts too. Both must be where the script had put them
        // before the lesson.
        Assert.Equal(
            [
                new VisibleCharacter("Ibu", 160, 127, FaceDirection.Left, Posture.SitTable),
                new VisibleCharacter("Player", 592, 216, FaceDirection.Right, Posture.Stand),
            ],
            harness.CharactersAtEnd);
    }

    [Fact]
    public void Shop_closed_without_a_purchase_can_be_opened_again_at_its_counter()
    {
        const string Meal = "Nasi Bungkus";
        using var harness = new CutsceneHarness("~ Player at the counter\n~ lesson shop");
        int price = harness.Driver.Stage.Content.Get<ItemData>(Meal).price.Money;
        // Taken from the current price, so the test survives a change of it: one purchase always
        // leaves 5 coins.
        GLOBAL.Player.SetCurrency(Currency.Money, price + 5);
        Coroutine cutscene = harness.Start();
        // Closing the shop must not end the lesson, which goes on waiting for a purchase.
        harness.Driver.Tap("close").Wait(seconds: 1);

        // The marker shows where the shop can be opened again, so the test taps its position and
        // needs no coordinates.
        SceneObject counter =
            harness.Driver.Stage.Persistent.Roots.Single(static sceneObject => sceneObject.Name == "Tutorial marker");
        harness.Driver.TapWorld(GameDriver.CenterOf(counter)).Tap(Meal).Tap("yes");
        harness.WaitForEnd(cutscene);

        Assert.Equal(5, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Requested_item_is_given_by_dragging_it_onto_the_character()
    {
        using var harness = new CutsceneHarness(GiveApple);
        // The apple must be in the bag before the script reaches the task, which is skipped
        // otherwise. The egg shows that nothing else is taken.
        AddToBag(harness, "Telur", "Apel");
        Coroutine cutscene = harness.StartTask();
        Assert.Equal("Seret apelnya ke Ibu, Ayu.",
            harness.Driver.Stage.Canvases.Find("task")!.Children.OfType<Label>().Single().Text);

        harness.Driver.Drag(harness.Driver.BarSlotOf("Apel"), s_motherAtCounter / WorldDrawable.DrawingUnits)
            .WaitUntil(() => harness.Narration == "Ayu lupa makan.");
        // The narration waits for the player, so the cutscene cannot end before it is closed.
        harness.CloseNarration();
        harness.WaitForEnd(cutscene);
        Assert.Equal(["Telur"], ItemsInBag);
    }

    [Fact]
    public void Item_dragged_to_the_wrong_target_returns_to_the_bag()
    {
        using var harness = new CutsceneHarness(GiveApple);
        AddToBag(harness, "Telur", "Apel");
        harness.StartTask();

        string egg = harness.Driver.BarSlotOf("Telur"), apple = harness.Driver.BarSlotOf("Apel");
        harness.Driver.Drag(egg, s_motherAtCounter / WorldDrawable.DrawingUnits); // the egg isn't requested
        harness.Driver.Drag(apple, CutsceneHarness.Table / WorldDrawable.DrawingUnits).Wait(seconds: 1); // nobody sits there

        // Both items are back in their former order, and neither has been lost or doubled.
        Assert.Equal(["Telur", "Apel"], ItemsInBag);
    }

    [Fact]
    public void Task_to_give_an_item_is_skipped_if_the_player_has_none()
    {
        using var harness = new CutsceneHarness(GiveApple);
        harness.Start();

        // Nothing has been dragged, so the narration can only be reached if the task was passed
        // over.
        harness.Driver.WaitUntil(() => harness.Narration is not null);
    }

    [Fact]
    public void Doors_on_the_way_lead_to_the_destination_of_the_task()
    {
        using var harness = new CutsceneHarness(WalkHome);
        Coroutine cutscene = harness.StartTask();

        LeaveWarteg(harness);
        foreach (int x in (int[])[1010, 700]) harness.TapPoint(new Vector2(x, 120)); // along the street, until the door is in view
        TapDoor(harness.Driver, "Rumah Ibu");
        harness.WaitForEnd(cutscene);

        // She stands at the stove, where the script places her after the player has arrived.
        Assert.Contains(new VisibleCharacter("Ibu", 120, 212, FaceDirection.Right, Posture.Stand), harness.CharactersAtEnd);
        Assert.Equal(harness.Driver.Place("Rumah Ibu"), GLOBAL.CurrentScene);
        harness.Driver.GoTo("Area 1"); // the doors are unlocked
    }

    [Fact]
    public void Door_that_is_not_on_the_way_names_the_task()
    {
        using var harness = new CutsceneHarness(WalkHome);
        harness.StartTask();
        LeaveWarteg(harness);
        string shownPage = "";
        // Subscribed before the door is tapped, so the page cannot be missed. It keeps the latest
        // page.
        SystemLocator.DialogSystem.Presenter.PageShown += page => shownPage = page;

        TapDoor(harness.Driver, "Warteg").WaitUntil(() => shownPage != "");

        Assert.Equal("Pulang, yuk!", shownPage); // the banner of the task
    }

    private static void LeaveWarteg(CutsceneHarness harness)
    {
        SceneData street = harness.Driver.Place("Area 1");
        // The tap only walks the player to the door. The change of scene has to be awaited
        // separately, or the next taps would still hit the Warteg.
        TapDoor(harness.Driver, "Area 1").WaitUntil(() => GLOBAL.CurrentScene == street).Wait(seconds: 2);
    }

    /// <summary>
    /// Returns when the player stands still, which may be before a new scene has been entered.
    /// </summary>
    private static GameDriver TapDoor(GameDriver driver, string place) =>
        driver.TapWorld(GameDriver.CenterOf(driver.Gate(place))).WaitUntilStanding();

    /// <summary>
    /// The order of the names becomes the order in the bag, which the tests compare.
    /// </summary>
    private static void AddToBag(CutsceneHarness harness, params string[] itemNames)
    {
        foreach (string itemName in itemNames)
        {
            SystemLocator.InventorySystem.AddItem(harness.Driver.Stage.Content.Get<ItemData>(itemName), ItemQuality.Biasa);
        }
    }
}
