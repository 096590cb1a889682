/*
 * Runs short cutscene scripts through a CutsceneHarness and checks the stage they produce: where
 * characters stand, what they wear, and which props and furniture are shown. Tests that need only
 * the result call PlayToEnd and read the characters at the end. Tests that look at something in
 * the middle call Start, wait for the right moment, and finish with WaitForEnd. Several scripts
 * close with a long wait, which keeps the scene in place while it is inspected. The rest check
 * what outlasts a cutscene, such as restored furniture, villagers who stay, and the direction
 * guide.
 */
using actor;
using core;
using environment;
using outfit;
using quest;
using tovarine.util;

namespace scenes;

/// <summary>Stage directions in cutscenes: where characters and props are during a cutscene, and what remains after it.</summary>
public sealed class StageDirectionTests
{
    /// <summary>
    /// The stage lists her under this name, although scripts address her as "Mama".
    /// </summary>
    private const string MotherName = "Ibu";

    // A demand of the mother for food leads to the part "lapar".
    private const string BranchOnDemand = """
        ~ Mama at the sink
        ~ the wish of Mama leads on
          Makanan -> lapar

        == lapar
        ~ Mama at the table
        ~ told: [itemquest]
          | [itemquest]
        """;

    private const string MotherStays = "~ Mama at the table\n~ Mama stays afterwards";

    /// <summary>
    /// Has to be declared above s_movements: static fields are initialised from top to bottom, so
    /// the table would otherwise be filled with an empty value.
    /// </summary>
    private static readonly VisibleCharacter s_motherAtTable = Mother(160, 127, FaceDirection.Left, Posture.SitTable);

    /// <summary>Scripts, each with the mother as she is at its end, or null if she isn't visible.</summary>
    private static readonly (string Script, VisibleCharacter? Mother)[] s_movements =
    [
        ("~ Mama at the table", s_motherAtTable),
        ("~ Mama at the counter\n~ Mama walks to the table", s_motherAtTable),
        ("~ Mama at the counter\n~ Mama runs to the table\n~ Mama gets up\n~ Mama turns round", Mother(160, 127, FaceDirection.Right)),
        ("~ Mama comes from Area 1 to the table", s_motherAtTable),
        ("~ Mama at the counter\n~ Mama pushes places/outdoor/food-cart to the table", s_motherAtTable),
        ("~ Mama at the counter, looks right", Mother(380, 152, FaceDirection.Right)),
        ("~ Mama at the sink\n~ eni at the table\n~ Mama walks up to eni", Mother(208, 127, FaceDirection.Left)),
        ("~ Mama at Bu Nina\n~ Mama walks 2 steps right", Mother(395, 206, FaceDirection.Right)),
        ("~ Mama at the counter\n~ Bu Nina at the sink\n~ Mama turns to Bu Nina\n~ Mama gives Apel to Bu Nina",
            Mother(380, 152, FaceDirection.Right)),
        ("~ Mama at the counter\n~ Mama steps back", Mother(425, 152, FaceDirection.Left)),
        ("~ Mama at the table\n~ Mama leaves", null),
        ("~ Mama at the counter\n~ Mama leaves backwards to Area 1", null),
        ("~ Mama at the table\n~ everybody is gone\n~ Mama walks to the table", s_motherAtTable),
        ("~ Mama at the table\n~ now in Rumah Ibu\n~ Mama at the stove\n~ now in Warteg", null),

        // Without a demand, "failed wish" ends its own sequence. Steps that run beside it go on.
        ("~ Mama at the table\nwhen in Warteg\n  > failed wish Mama\n~ Mama at the sink", s_motherAtTable),
        ("~ Mama at the sink\n~ together\n  ~ in order\n    > failed wish Mama\n    ~ Mama leaves\n~ Mama at the table", s_motherAtTable),
        (BranchOnDemand, Mother(592, 216, FaceDirection.Right)),
    ];

    [Fact]
    public void Stage_directions_move_characters_as_written()
    {
        using var harness = new CutsceneHarness([.. s_movements.Select(static movement => movement.Script)]);
        // A copy made before the first script, against which the scene is compared after each one,
        // so a script that leaves something behind fails at once and not in the next round.
        VisibleCharacter[] charactersBefore = [.. harness.VisibleCharacters];
        foreach ((string script, VisibleCharacter? expectedMother) in s_movements)
        {
            harness.PlayToEnd(script);

            // The cast to a nullable type makes FirstOrDefault return null if she is absent. For
            // the plain struct it would return an empty character, which never equals the null in
            // the table.
            VisibleCharacter? mother = harness.CharactersAtEnd.Cast<VisibleCharacter?>()
                .FirstOrDefault(static character => character!.Value.Name == MotherName);
            // The script is put on both sides so that a failure shows which row of the table it
            // came from.
            Assert.Equal((script, expectedMother), (script, mother));
            Assert.Equal(charactersBefore, harness.VisibleCharacters); // the villagers are back
        }
    }

    [Fact]
    public void Current_demand_selects_its_part_of_the_cutscene()
    {
        using var harness = new CutsceneHarness(BranchOnDemand);
        // Gives the mother an active demand, which the script branches on. Without one, the same
        // script in s_movements ends with her at the sink, at (592, 216), because the part "lapar"
        // is not played.
        DemandExpiry.Expire(harness.Driver.Stage.Content.Get<QuestData>("Permintaan Mama"));
        string demandedItem = SystemLocator.QuestSystem.ActiveQuests.OfType<AntagonistQuestInstance>().Single().Target!.Name;

        // Started rather than played to the end, because the narration in the middle has to be
        // read and closed first.
        Coroutine cutscene = harness.Start();
        // The placeholder in the script must have been replaced by the name of the demanded item.
        harness.Driver.WaitUntil(() => harness.Narration == demandedItem);
        harness.CloseNarration();
        harness.WaitForEnd(cutscene);

        Assert.Contains(s_motherAtTable, harness.CharactersAtEnd);
    }

    /// <summary>
    /// The first case names an outfit, and the test looks for one piece of it; the second names the
    /// piece itself.
    /// </summary>
    [Theory]
    [InlineData("> wear Baju Kebun", "Kemeja Flanel")]
    [InlineData("> put on Kardigan Ibu", "Kardigan Ibu")]
    public void Player_character_is_seen_in_the_clothes_that_a_cutscene_puts_on(string script, string costumeName)
    {
        using var harness = new CutsceneHarness(script);
        harness.PlayToEnd();
        harness.Driver.Wait(seconds: 1); // the old clothes are shown until the new ones are drawn

        Figure figure = GLOBAL.Player.SceneObject!.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().Single();
        string[] visibleCostumeIds = figure.Limbs[0].Pictures[0].Name.Split('-'); // the name of a picture lists them
        // The ids are compared whole after the split: in a name like "12-34", the id 12 is found
        // but 1 is not, as it would be in a plain text search.
        Assert.Contains($"{harness.Driver.Stage.Content.Get<CostumeData>(costumeName).id}", visibleCostumeIds);
    }

    [Fact]
    public void Goose_stays_on_the_lap_where_it_is_placed()
    {
        using var harness = new CutsceneHarness("spots in Warteg\n  a lap: 200 100, lift 25\n\n~ eni at a lap\n~ wait 1");
        // Converts the lift of 25 in the script from drawing units to the units of the stage.
        const float LapHeight = 25 / WorldDrawable.DrawingUnits;
        Coroutine cutscene = harness.Start();

        // Waits only until the goose exists, so that the check below sees it as early as possible.
        // The second check, half a second later, shows that nothing has moved it since.
        harness.Driver.WaitUntil(() => FindGoose() is not null);
        Assert.Equal(LapHeight, FindGoose()!.Lift); // from the first frame on, or it would be seen under the chair
        harness.Driver.Wait(seconds: 0.5f);
        Assert.Equal(LapHeight, FindGoose()!.Lift);

        harness.WaitForEnd(cutscene);

        // An inactive goose counts as absent, which keeps the wait from ending before it is shown.
        Sprite? FindGoose() => harness.Driver.Stage.Persistent.Roots
            .FirstOrDefault(static body => body is { Name: "eni", IsActive: true })?.Get<Sprite>();
    }

    [Fact]
    public void Passed_item_hangs_from_the_other_hand_and_not_below_the_ground()
    {
        const float ArmLength = 0.5f;
        using var harness = new CutsceneHarness("""
            ~ Mama at the counter
            ~ Player at beside Mama
            ~ Mama carries places/furniture/suitcase
            ~ Mama passes places/furniture/suitcase to Player
            ~ wait 5
            """);
        Coroutine cutscene = harness.Start();
        // The extra seconds let the suitcase change hands. The script's wait of 5 keeps it on
        // stage while it is measured.
        harness.Driver.WaitUntil(() => FindSuitcase() is not null).Wait(seconds: 2);

        SceneObject suitcase = FindSuitcase()!;
        SceneObject drawing = suitcase.Children.Single();
        Sprite sprite = drawing.Get<Sprite>()!;
        // Picture coordinates run downwards and lift runs upwards, so the scaled bottom edge is
        // subtracted. With a lift of 0.5 and a bottom edge 0.3 below the anchor, the suitcase ends
        // 0.2 above the ground.
        float lowerEdge = sprite.Lift - sprite.Picture!.Bounds.Bottom * drawing.LocalScale.Y / WorldDrawable.DrawingUnits;
        // Measured from the player character, who receives it, and not from Mama, so a suitcase
        // that stayed with her too far away would fail.
        Assert.InRange(MathF.Abs(suitcase.Position2D.X - GLOBAL.Player.Position.X), 0, ArmLength);
        // The small negative bound allows for rounding when the suitcase touches the ground.
        Assert.InRange(lowerEdge, -0.001f, ArmLength);

        harness.WaitForEnd(cutscene);

        SceneObject? FindSuitcase() =>
            harness.Driver.Stage.Persistent.Roots.FirstOrDefault(static sceneObject => sceneObject.Name == "Prop");
    }

    [Fact]
    public void No_flicker_while_characters_appear_and_change_clothes()
    {
        using var harness = new CutsceneHarness("""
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
            """);
        var flickerDetector = new FlickerDetector { CurrentAction = "cutscene" };
        // The detector must be on the stage before the cutscene starts, and rendering must be on,
        // or there would be no pictures in which to look for blinks.
        harness.Driver.EnableRendering().Stage.Persistent.Add("viewer").Add(flickerDetector);

        harness.PlayToEnd();

        Assert.Empty(flickerDetector.WorldBlinks);
    }

    [Fact]
    public void Removed_furniture_returns_after_the_cutscene()
    {
        using var harness = new CutsceneHarness(
            "~ places/furniture/rice-sacks is put away\n~ all near the counter is put away\n~ wait 5");
        // Holds the objects that are active beforehand, so furniture that was hidden from the
        // start is neither counted as removed nor expected to return.
        SceneObject[] furniture = [.. harness.Driver.Stage.ActiveScene.Roots.Where(static sceneObject => sceneObject.IsActive)];

        Coroutine cutscene = harness.Start();
        harness.Driver.Wait(seconds: 4);
        // The query runs only when it is compared in the next statement, which is still within the
        // script's wait of 5 seconds.
        IEnumerable<SceneObject> removedFurniture = furniture.Where(static sceneObject => !sceneObject.IsActive);
        // One is named in the script, the other falls under "all near the counter". Sorting makes
        // the order of the scene irrelevant.
        Assert.Equal(["places/furniture/glass-counter", "places/furniture/rice-sacks"],
            removedFurniture.Select(static sceneObject => sceneObject.Name).Order());

        harness.WaitForEnd(cutscene);
        Assert.All(furniture, static sceneObject => Assert.True(sceneObject.IsActive));
    }

    [Fact]
    public void Wedding_with_all_guests_allocates_no_memory()
    {
        string[] guests =
        [
            "Mama", "Tiara", "Olivia", "Indra", "Angga", "Azril", "Reza", "Bu Nina", "Mang Pepeng", "Koh Afen", "Pak Danu", "Bu Retno",
            "Sekar", "Bang Togar", "Teh Lilis", "Uda Yusman", "Pak Broto", "Mbah Karto", "Suster Wulan", "Dinda", "eni", "bapak",
            "pak-untung", "nenek", "yosi",
        ];
        string arrivals = string.Join('\n', guests.Select(static guest => $"~ {guest} at the counter"));
        // The wait of 30 seconds outlasts the 15 seconds of warming up below, so the measured
        // frame still belongs to the cutscene.
        using var harness = new CutsceneHarness($"{arrivals}\n~ Mama wears pesta\n~ wait 30");
        GameDriver driver = harness.Driver.EnableRendering();
        Coroutine wedding = harness.Start();
        // There are 25 guests, so this waits for at least 26 visible characters: the guests and
        // someone besides them.
        driver.WaitUntil(() => harness.VisibleCharacters.Count() > guests.Length);
        driver.Wait(seconds: 15); // until all idle animations have played

        // The counter covers this thread only and never goes down, so the difference is what a
        // single frame allocated, even if a collection runs in between.
        long bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        driver.Stage.Step(1 / 60f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - bytesBefore);

        harness.WaitForEnd(wedding);
    }

    [Fact]
    public void Object_that_depends_on_a_cutscene_appears_after_it()
    {
        using var harness = new CutsceneHarness("~ Mama at the table");
        SceneObject cat = harness.Driver.Stage.ActiveScene.Roots.Single(static sceneObject => sceneObject.Name == "places/cats/sore-sleep");
        // Makes sure that the cat is hidden at first, or its presence afterwards would say nothing
        // about the cutscene.
        Assert.False(cat.IsActive);

        harness.PlayToEnd();
        Assert.True(cat.IsActive);
    }

    [Fact]
    public void Character_left_by_a_cutscene_stays_until_the_scene_changes()
    {
        using var harness = new CutsceneHarness(MotherStays);
        harness.PlayToEnd();
        Assert.Contains(s_motherAtTable, harness.VisibleCharacters);

        // Leaving and coming back loads no cutscene here, so what is seen on return is the scene's
        // normal state.
        harness.Driver.FastTravelTo("Area 1").FastTravelTo("Warteg");
        Assert.DoesNotContain(s_motherAtTable, harness.VisibleCharacters);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Player_character_is_visible_in_a_cutscene_that_starts_on_arrival(bool arrivesByRide)
    {
        using var harness = new CutsceneHarness(MotherStays);
        // Leaves the place first and arranges the start before travelling back, so that the
        // arrival itself sets off the cutscene. One case arrives by ride, the other on foot.
        harness.Driver.FastTravelTo("Area 1").EnableRegisteredCutscenes();
        harness.StartOnArrival();

        if (arrivesByRide) harness.Driver.FastTravelTo("Warteg");
        else harness.Driver.GoTo("Warteg");

        Assert.Contains("Player", harness.CharactersAtEnd.Select(static character => character.Name));
    }

    [Fact]
    public void Direction_guide_continues_from_the_place_where_a_cutscene_ends()
    {
        using var harness = new CutsceneHarness("~ now in Cafe");
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.MotherHouseScene, releaseOnArrival: true);
        // The guide points to the next place on the way and not to the final goal. From the start
        // that is Area 1; after the cutscene has moved the player to the Cafe, the way begins with
        // Area 2.
        Assert.Equal(harness.Driver.Place("Area 1"), guide.Item!.Current);

        harness.PlayToEnd();
        Assert.Equal(harness.Driver.Place("Area 2"), guide.Item!.Current);
    }

    [Fact]
    public void Direction_guide_waits_if_its_destination_has_closed_during_a_cutscene()
    {
        using var harness = new CutsceneHarness("~ now in Cafe\n~ it is at least 21:30\n~ Mama at the first table");
        using Loan<DirectionGuideInstance> shopGuide = DirectionGuidePool.Set(harness.Driver.Place("Toserba"), releaseOnArrival: true);
        // The shop can still be reached at this point, so the null at the end must come from the
        // later hour set by the script.
        Assert.NotNull(shopGuide.Item!.Current);

        harness.PlayToEnd();
        // The guide is still on loan and keeps its goal, but has no place to point to while the
        // shop is closed.
        Assert.Null(shopGuide.Item!.Current);
    }

    /// <summary>
    /// Posture defaults to standing, so only rows that seat her name it. As an example of the
    /// coordinates, stepping back from the counter takes her from x 380 to 425 while she still
    /// faces left.
    /// </summary>
    private static VisibleCharacter Mother(int x, int y, FaceDirection direction, Posture posture = Posture.Stand) =>
        new(MotherName, x, y, direction, posture);
}
