/*
 * Checks how the player's record is written to a save and read back through PlayerSystem.Save and
 * Load. Most tests pass a few JSON members to Load or LoadPart, which wrap them into an object,
 * and then look at the global state or at Player.Record. Load also demands that nothing was
 * reported as skipped, while LoadPart returns the report for tests that expect one. The systems
 * are global and shared, so the constructor resets them before a test runs.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using environment;
using item;
using player;
using rules;
using time;

namespace flows.tests;

/// <summary>The player's part of a save: clock, houses, marriage and position.</summary>
public sealed class PlayerSystemTests : IClassFixture<GameFixture>
{
    /// <summary>
    /// xUnit creates this class anew for a test but shares the fixture among them, so content stays
    /// loaded while the systems are reset.
    /// </summary>
    private readonly GameFixture _game;

    public PlayerSystemTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    private static PlayerSystem Player => SystemLocator.PlayerSystem;

    [Fact]
    public void Format_of_the_player_record_in_saves_is_unchanged()
    {
        GLOBAL.Player.Position = new(2.5f, 3);
        SystemLocator.GameClock.Set(new Time(13, 5), new Date(17, Month.Aug, 2));

        JsonNode saved = JsonSerializer.SerializeToNode(Player.Save())!;

        // The save time differs from run to run, so only its shape is checked. It is then blanked,
        // as are the facts, to let the rest be compared with a fixed text.
        Assert.Matches("^../../.... ..:..:..$", (string?)saved["lastSave"]);
        Assert.Equal(APP.SaveFacts(), (string?)saved["facts"]);
        saved["lastSave"] = "";
        saved["facts"] = "";
        // Comparing texts also fixes the order and spelling of the members, such as playerPosy
        // with a small y. Months are stored as numbers from zero, so Aug is 7.
        Assert.Equal(
            JsonNode.Parse("""
                {
                  "lastSave": "", "time": { "hour": 13, "minutes": 5 }, "date": { "date": 17, "month": 7, "year": 2 }, "perpusMember": false,
                  "playerHouse": "so_Scene - Rumah Ibu", "lastScene": "", "facts": "",
                  "haveHouse": false, "weddingCutsceneID": -1, "husbandId": -1, "playerPosX": 2.5, "playerPosy": 3
                }
                """)!.ToJsonString(),
            saved.ToJsonString());
    }

    [Fact]
    public void Save_restores_the_clock()
    {
        // The members stand in another order than Save writes them, minutes before hour, so
        // reading has to go by name.
        Load(""" "time": { "minutes": 5, "hour": 13 }, "date": { "date": 17, "month": 7, "year": 2 } """);

        Assert.Equal((new Time(13, 5), new Date(17, Month.Aug, 2)), (Time.Now, Date.Now));
    }

    [Fact]
    public void Save_restores_the_time_of_the_last_save()
    {
        Load(""" "lastSave": "12/31/2026 23:59:58" """);

        Assert.Equal(new DateTime(2026, 12, 31, 23, 59, 58), GLOBAL.LastSaveTime);
    }

    [Fact]
    public void Save_restores_library_card_house_and_husband()
    {
        Load(""" "perpusMember": true, "haveHouse": true, "husbandId": 2 """);

        Assert.True(GLOBAL.LibraryMember);
        Assert.True(GLOBAL.HaveHouse);
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
        Assert.Equal("Angga", GLOBAL.Husband?.name);
    }

    [Fact]
    public void Save_restores_the_position_of_the_player_character()
    {
        Load(""" "lastScene": "so_Scene - Area 1", "playerPosX": 20, "playerPosy": 4 """);

        Assert.Equal("so_Scene - Area 1", Player.Record.lastScene);
        Assert.Equal((20, 4), (Player.Record.playerPosX, Player.Record.playerPosy));
    }

    [Fact]
    public void Reset_for_a_new_game_forgets_the_loaded_one()
    {
        // Values other than the defaults are loaded first, otherwise the reset would have nothing
        // to change.
        Load(""" "lastSave": "12/31/2026 23:59:58", "perpusMember": true, "haveHouse": true, "husbandId": 2 """);

        GLOBAL.ResetForNewGame();

        Assert.Equal(GLOBAL.NeverSaved, GLOBAL.LastSaveTime);
        Assert.False(GLOBAL.LibraryMember || GLOBAL.HaveHouse || GLOBAL.IsMarried);
    }

    [Fact]
    public void House_received_in_the_story_becomes_the_home_after_loading()
    {
        // The record itself denies the house, but the stored facts contain it. Loading must let
        // the facts win, make the house the home and unlock its scene.
        Load(""" "haveHouse": false, "facts": "{\"AppFacts\":[{\"item1\":2,\"item2\":1,\"item3\":\"Rumah\"}]}" """);

        Assert.True(GLOBAL.HaveHouse);
        Assert.Equal(GLOBAL.PlayerHouseScene, GLOBAL.HomeScene);
        Assert.False(SystemLocator.EnvironmentSystem.IsLocked(GLOBAL.PlayerHouseScene));
    }

    [Theory]
    [InlineData("\"time\": { \"hour\": 25, \"minutes\": 0 }")]
    [InlineData("\"date\": { \"date\": 31, \"month\": 0, \"year\": 1 }")]
    [InlineData("\"date\": \"today\"")]
    [InlineData("\"lastScene\": \"so_Scene - Bulan\"")]
    [InlineData("\"husbandId\": 21")] // Dinda can't be married
    [InlineData("\"weddingCutsceneID\": 5000")]
    [InlineData("\"facts\": \"{\\\"AppFacts\\\":7}\"")]
    public void Invalid_values_in_a_save_are_replaced_by_defaults_and_reported(string members)
    {
        // Whichever member is invalid, the report names the same single part of the save. A broken
        // value must not make the load throw either.
        Assert.Equal(["jalan ceritamu"], LoadPart(members).Parts); // "your story"
        AssertDefaults();
    }

    [Theory]
    [InlineData("")] // the first saves had few members
    [InlineData("\"husbandId\": -1, \"weddingCutsceneID\": -1, \"lastSave\": \"yesterday\", \"facts\": \" \"")] // nothing is lost
    [InlineData("\"playerPosX\": 1e30")] // the place may have had another size
    public void Missing_or_outdated_values_in_a_save_are_replaced_by_defaults_without_a_report(string members)
    {
        // Load itself asserts that the report is empty, which sets these cases apart from the
        // invalid ones above.
        Load(members);
        AssertDefaults();
    }

    /// <summary>
    /// The defaults are 9 AM on day one, unmarried, at the spawn position of the mother's house.
    /// That position is read from the scene data, so moving the spawn point does not break the
    /// tests.
    /// </summary>
    private static void AssertDefaults()
    {
        Assert.Equal((Time._9AM, Date.DayOne), (Time.Now, Date.Now));
        Assert.False(GLOBAL.IsMarried);
        SceneData home = GLOBAL.MotherHouseScene;
        Assert.Equal((home.name, home.defaultSpawnPosition),
            (Player.Record.lastScene, new(Player.Record.playerPosX, Player.Record.playerPosy)));
    }

    [Fact]
    public void Received_items_go_into_the_bag()
    {
        ItemsObtainedEvent.Raise((_game.Content.Get<ItemData>("Apel"), ItemQuality.Biasa, 3));

        // The three pieces must share the first slot, which relies on the reset in the constructor
        // having left that slot free.
        Assert.Equal(3, SystemLocator.InventorySystem.BagSlots[0].Count);
    }

    /// <summary>Loads the player's part of a save with these members, none of which may be reported.</summary>
    private static void Load(string members) => Assert.Empty(LoadPart(members).Parts);

    /// <summary>
    /// With two dollar signs, double braces insert a value and the remaining outer pair is literal.
    /// Empty members therefore give {}, a valid record without values.
    /// </summary>
    private static SkippedSaveData LoadPart(string members) => Player.Load($$"""{{{members}}}""");
}
