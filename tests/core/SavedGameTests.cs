/*
 * Saves and loads a running game and compares the saves value by value. `ChangeEverything` moves
 * the systems away from their state in a new game, `Save` turns their snapshot into JSON, and
 * `LoadGame` starts a game from such a text. `ReadMembers` flattens a save into names such as
 * "ChatSystem.version", leaving out what differs between any two saves. On this rest the checks
 * that a round trip loses nothing, that a new game inherits nothing, and that a damaged save can
 * still be played.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using chat;
using cutscene;
using dialog;
using economy;
using environment;
using flows;
using item;
using localization;
using outfit;
using phone;
using player;
using quest;
using relation;
using rules;
using save;
using time;

namespace core.tests;

/// <summary>Saving and loading a game in which all systems have data.</summary>
public sealed class SavedGameTests : IDisposable
{
    // Saved values that are the same in every game.
    private static readonly string[] s_constantMembers =
    [
        "Actor.version", "RelationSystem.version", "RelationSystem.modelsIndexActor", "ChatSystem.version", "QuestSystem.version",
        "StatSystem.version",
    ];

    /// <summary>
    /// One piece for each of these layers. Shoes are missing because `ChangeClothes` takes them off
    /// instead.
    /// </summary>
    private static readonly (CostumeType, string)[] s_clothes =
    [
        (CostumeType.Hair, "Pashmina"), (CostumeType.Dress, "Blus Batik"), (CostumeType.Outer, "Jaket Denim"),
        (CostumeType.Pants, "Kain Batik"), (CostumeType.Sock, "Kaus Kaki Bebek"),
    ];

    private readonly TestStage _testStage = new();

    public SavedGameTests()
    {
        // Every test begins in the village of a new game, so a save taken right away shows the
        // initial values.
        _testStage.StartProgram();
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.IsInVillage);
    }

    private ContentStore Content => _testStage.Stage.Content;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Save_and_load_change_nothing()
    {
        // Taken before any change, as the reference for what counts as unchanged. A member that
        // appears only later has no value here and therefore counts as changed.
        Dictionary<string, string> fresh = ReadMembers(Save());
        string saved = ChangeEverything();

        // If this fails, a system saves something new. Change that value in `ChangeEverything`, too.
        IEnumerable<string> unchangedMembers =
            from member in ReadMembers(saved) where fresh.GetValueOrDefault(member.Key) == member.Value select member.Key;
        // Compares in order, so the constant members must be listed in the order in which they are
        // saved.
        Assert.Equal(s_constantMembers, unchangedMembers);

        LoadGame(saved);
        // Saving again right after loading shows whether each value survived both directions. A
        // value that is saved but not loaded would return to its initial state here.
        Assert.Equal(ReadMembers(saved), ReadMembers(Save()));
    }

    [Fact]
    public void New_game_keeps_nothing_of_the_game_before()
    {
        Dictionary<string, string> first = ReadMembers(Save());
        // The returned save is not needed; what matters is that the running systems now hold data
        // that the next game could inherit.
        ChangeEverything();
        _testStage.StartFlow(GLOBAL.App.ToMainMenu);
        // Calls `PlayNewGame` again at each step until it returns true.
        _testStage.StepUntil(static () => GLOBAL.App.PlayNewGame("Ayu"));
        _testStage.StepUntil(() => _testStage.IsInVillage);
        Assert.Equal(first, ReadMembers(Save()));
    }

    [Fact]
    public void Game_can_be_played_after_any_damage_to_its_save()
    {
        string saved = ChangeEverything();
        // The fixed seed makes a failure repeatable.
        var corrupter = new SaveCorrupter(new Random(Seed: 11));
        for (int i = 0; i < 200; i++)
        {
            // Each round damages the intact save anew, so damages do not add up and a failure
            // points to a single one.
            string damaged = CorruptPart(saved, corrupter);
            try
            {
                LoadGame(damaged);
                // Two outcomes are accepted: the player arrives in the village, or "close" can be
                // used.
                _testStage.StepUntil(() => _testStage.IsInVillage || _testStage.CanUse("close"));
                Assert.Empty(_testStage.LoggedErrors);
                // A damaged position must not leave the player, or the spawn point at home, where
                // nobody can walk.
                Assert.True(GLOBAL.CurrentScene.CanBeReached(GLOBAL.Player.Position));
                Assert.True(GLOBAL.HomeScene.CanBeReached(GLOBAL.HomeScene.defaultSpawnPosition));
                // Saves the repaired game and loads that save once more, so that damage is not
                // carried into the next one.
                Assert.Empty(SystemRegistry.Load(Read(Save())).Parts);
            }
            catch (Exception fault)
            {
                // Names the round and the damaged path, without which the inner error would not
                // tell which value caused it.
                throw new InvalidOperationException($"The game cannot continue after damage {i}: {corrupter.Description}", fault);
            }
        }
    }

    /// <summary>
    /// Changes everything that is saved, and saves the game. The values are arbitrary, but differ from those of a new game.
    /// </summary>
    private string ChangeEverything()
    {
        ChangePlayer();
        ChangeClothes();
        ChangeItems();
        ChangeVillagers();
        ChangeStory();
        ChangePlaces();
        FurnishHouse();
        TalkAndTravel();
        // Set last, because the seconds played in `TalkAndTravel` would otherwise move the clock
        // on.
        SystemLocator.GameClock.Set(new Time(13, 5), new Date(17, Month.Aug, 2));
        return Save();
    }

    private static void ChangePlayer()
    {
        // State that is given as JSON enters through `Load`, the way a save does; the rest goes
        // through the methods used in play.
        const string playerData = """{ "perpusMember": true, "haveHouse": true, "husbandId": 1, "weddingCutsceneID": 113 }""";
        SystemLocator.PlayerSystem.Load(playerData);
        GLOBAL.AppBlackboard.Facts[0].Encounter = 2;
        StoryFacts.HasSleptInBed.Encounter = 1;
        GLOBAL.DayBlackboard.Facts[0].Encounter = 1;
        GLOBAL.Player.SetCurrency(Currency.Money, 730);
        GLOBAL.Player.SetCurrency(Currency.Ticket, 4);
        SystemLocator.StatSystem.AddStat(StatType.Fitness, 320);
        SystemLocator.StatSystem.AddStat(StatType.Beauty, -20);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 40);
        GLOBAL.Player.Energy = 71;
        // Covers all skills, so one added to the enum needs no change here.
        foreach (SkillType skill in Enum.GetValues<SkillType>()) SystemLocator.SkillSystem.AddExp(skill, 110);
        const string dailyRewards = """{ "special": true, "taken": 3, "lastDate": "2026-02-14" }""";
        SystemLocator.Get<DailyRewardSystem>()!.Load(dailyRewards);
    }

    private void ChangeClothes()
    {
        SystemLocator.CostumeSystem.AddOutfit(Content.Get<Outfit>("Baju Kebun"));
        foreach ((CostumeType layer, string name) in s_clothes)
        {
            // Added to the owned clothes before it is put on.
            SystemLocator.CostumeSystem.AddCostume(Content.Get<CostumeData>(name));
            GLOBAL.Player.EquipCostume(layer, Content.Get<CostumeData>(name));
        }
        // Covers a layer that is empty.
        GLOBAL.Player.EquipCostume(CostumeType.Shoes, null);
    }

    private void ChangeItems()
    {
        const string largerBag = "Tas Anyam", apple = "Apel", rice = "Beras", wateringCan = "Gembor", chair = "Kursi Rotan";
        InventorySystem inventory = SystemLocator.InventorySystem;
        foreach (string name in (string[])[largerBag, apple, rice])
        {
            inventory.AddItem(Content.Get<ItemData>(name), ItemQuality.Bagus, 3);
        }
        inventory.AddItem(Content.Get<ItemData>(wateringCan), ItemQuality.Biasa, 22);
        // Both slots are chosen by index, so what moves depends on the items added above and their
        // order.
        inventory.MomStorage.Slots[3].MoveFrom(inventory.BagSlots[1]);
        inventory.Storage.Add(ItemDatabase.CreateItem(Content.Get<ItemData>(chair), ItemQuality.Biasa)!);
        inventory.AddRecipe(Content.Get<Recipe>("Telur Dadar"));
    }

    private void ChangeVillagers()
    {
        ActorSystem actors = SystemLocator.ActorSystem;
        actors.UnlockActor(Content.Get<ActorData>("Indra"));
        // Each state is given to a different villager, so that none hides another.
        actors.Ban(Actor("Dinda"));
        actors.DisableForToday(Actor("Sekar"));
        actors.RaiseTalkFinished(Actor("Koh Afen"));
        actors.RaiseTalkFinished(Actor("Mama"));
        SystemLocator.RelationSystem.RejectBachelor(Actor("Angga"));
        SystemLocator.NotificationState.NewActors.Add(Actor("Azril"));
    }

    private void ChangeStory()
    {
        CutsceneSystem cutscenes = SystemLocator.CutsceneSystem;
        cutscenes.SetComplete(Content.Get<CutsceneGraph>("Antar Rumah"), Date.DayOne); // the player owns a house
        cutscenes.SetComplete(Content.Get<CutsceneGraph>("Pulang"), new Date(2, Month.Jan, 1));
        cutscenes.RegisterToPlay(Content.Get<CutsceneGraph>("Reza Hangout1"));
        // Passes only the postponed scenes.
        cutscenes.Load("""{ "postponed": [{ "id": 112, "day": 900 }] }""");
        AddChats();
        AddQuests();
    }

    private void ChangePlaces()
    {
        EnvironmentSystem environment = SystemLocator.EnvironmentSystem;
        environment.Unlock(Content.Get<SceneData>("Area 4"));
        environment.Lock(Content.Get<SceneData>("Kantor Pemerintahan"),
            new BilingualText("Dipakai soang.", "The geese have got it."));
        WorldGrid garden = environment.GetGrid(Content.Get<SceneData>("Kebun Rumah Ibu"))!;
        // The garden of a new game must hold at least one plant besides its first object, or
        // `First` below throws.
        garden.Remove(garden.Objects.First(), processRelease: true);
        garden.Objects.OfType<PlantInstance>().First().isWatering = true;
    }

    /// <summary>Builds a wall with a door into the player's house, and lays a turned piece of floor.</summary>
    private void FurnishHouse()
    {
        WorldGrid house = SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!;
        // Five pieces of wall, from x = 4 to 8. The walls come first, since the door goes to (5,
        // 5), where one already stands.
        for (int x = 4; x < 9; x++) house.Place(Create("Dinding Papan"), new(x, 5));
        house.Place(Create("Pintu Tirai"), new(5, 5));
        GridObjectItem turnedFloor = Create("Lantai Tegel");
        // Turned before it is placed, so that the house receives it with this facing.
        turnedFloor.Facing = Facing.Right;
        house.Place(turnedFloor, new(4, 4));

        // Creates a new item for each cell. The name must belong to an item that can stand on the
        // grid, or the cast fails.
        GridObjectItem Create(string name) => (GridObjectItem)ItemDatabase.CreateItem(Content.Get<ItemData>(name), ItemQuality.Biasa)!;
    }

    private void TalkAndTravel()
    {
        Content.Get<DialogGraph>("Bu Nina").Play(Actor("Bu Nina"), DialogMark.NEED_ITEM, onComplete: null);
        // Leaves the village, so that the saved place differs from that of a new game.
        _testStage.TravelTo(Content.Get<SceneData>("Area 2"));
        _testStage.Play(seconds: 5);
    }

    /// <summary>
    /// The villager must already be known to the system; `ChangeVillagers` unlocks one before it
    /// looks up others.
    /// </summary>
    private IActor Actor(string name) => SystemLocator.ActorSystem.FindActor(Content.Get<ActorData>(name))!;

    /// <summary>Adds chats that wait for an answer. In one of them another message follows.</summary>
    private static void AddChats()
    {
        // The names after "quest" must match existing content.
        SystemLocator.ChatSystem.Load("""
            {
              "version": 1,
              "chats": [
                { "actor": 4, "waiting": ["quest Telur untuk Reza start", "quest Reza Hangout1 start"] },
                { "actor": 6, "waiting": ["quest Permintaan Mama start"] }
              ]
            }
            """);
    }

    /// <summary>Adds quests in all states: completed, in progress, with a reward to claim, and waiting for an answer.</summary>
    private static void AddQuests()
    {
        // Some entries carry their own state as JSON text inside a string, the form that
        // `SaveCorrupter` also opens. This has to come before `ShowGuide`, which takes the last of
        // the active quests loaded here.
        SystemLocator.QuestSystem.Load("""
            {
              "completeUniqueQuest": [1], "progress": [{ "id": 1111, "data": "{\"countLeft\":2}" }, { "id": 10 }, { "id": 5 }],
              "claim": [{ "id": 3 }],
              "waitToStart": [{ "id": 1041 }, { "id": 401 }, { "id": 1061, "data": "{\"daysGranted\":2,\"hasSaidEnough\":true}" }],
              "weeklyBachelor": [1041], "weeklyNpc": [1111], "lastBachelor": [1042], "lastNpc": [1112], "isNewWeek": true,
              "waitingScenes": [{ "id": 2400, "day": 2 }]
            }
            """);
        ((QuestInstance)SystemLocator.QuestSystem.ActiveQuests[^1]).ShowGuide(true);
    }

    private void LoadGame(string saved)
    {
        // Returns to the menu first, so that the running game is left before another one is
        // loaded.
        _testStage.StartFlow(GLOBAL.App.ToMainMenu);
        _testStage.StartFlow(() => GLOBAL.App.PlayFromSaveFile(new UserFile { playerName = "Ayu", systemData = Read(saved) }));
        // Loading spans several steps; the running clock marks its end.
        _testStage.StepUntil(() => SystemLocator.GameClock.IsRunning);
    }

    /// <summary>Damages the saved part of one system.</summary>
    private static string CorruptPart(string saved, SaveCorrupter corrupter)
    {
        JsonNode save = JsonNode.Parse(saved)!;
        JsonArray parts = save["systemData"]!.AsArray();
        // Draws from the corrupter's own `Random`, so the seed also decides which system is hit.
        JsonNode part = parts[corrupter.Random.Next(parts.Count)]!;
        string name = $"{part["name"]}";
        // Wraps the data in an object named after its system. As the corrupter does not pick the
        // root, this lets it damage the data as a whole too, and its description then begins with
        // the system: "$.ChatSystem.version is 7". If the whole data is dropped, null is stored.
        // The clone is needed because the node still belongs to the wrapper.
        part["data"] = JsonNode.Parse(corrupter.Corrupt($$"""{"{{name}}":{{part["data"]!.ToJsonString()}}}"""))![name]?.DeepClone();
        return save.ToJsonString();
    }

    private static string Save() => JsonSerializer.Serialize(SystemRegistry.Snapshot());
    private static SerializeData Read(string saved) => JsonSerializer.Deserialize<SerializeData>(saved)!;

    /// <summary>All saved values, except the time of saving and the random number of the playthrough.</summary>
    private static Dictionary<string, string> ReadMembers(string saved) => (
        from part in JsonNode.Parse(saved)!["systemData"]!.AsArray()
        from member in part["data"] as JsonObject ?? new JsonObject { ["data"] = part["data"]!.DeepClone() }
        where member.Key is not ("lastSave" or "life")
        select (Name: $"{part["name"]}.{member.Key}", Value: member.Value?.ToJsonString() ?? "")).ToDictionary();
}
