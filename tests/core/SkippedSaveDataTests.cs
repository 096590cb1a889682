/*
 * Loads damaged, outdated or unknown data into the game's systems and compares what the player is
 * told about the loss. Each row names a system, the JSON of its part and the expected phrase;
 * FindLostParts wraps them into a save with that single part and returns the phrases that loading
 * reports. The phrases are written out here, so a change of their wording in the game fails these
 * tests. The systems are shared by the rows, which is why the constructor resets them.
 */
using System.Text.Json;

namespace core.tests;

/// <summary>Messages about parts of a save that can't be read.</summary>
public sealed class SkippedSaveDataTests : IClassFixture<GameFixture>
{
    // Names of the parts for the player.
    private const string Stats = "kemampuan dan tenagamu";
    private const string Skills = "keterampilanmu";
    private const string Purse = "isi dompet";
    private const string Wardrobe = "isi lemari baju";
    private const string ItemsAndRecipes = "barang dan resepmu";
    private const string Villagers = "warga desa";
    private const string Relations = "hubunganmu dengan warga";
    private const string Places = "isi rumah dan kebun";
    /// <summary>
    /// Covers the chat system and also the user interface, under both its current and its older
    /// name.
    /// </summary>
    private const string Chats = "pesan di HP-mu";
    private const string Rewards = "hadiah harianmu";
    /// <summary>
    /// Shared by cutscenes, quests and the player's husband, so the phrase alone doesn't tell which
    /// system lost something.
    /// </summary>
    private const string Story = "jalan ceritamu";
    /// <summary>
    /// The fallback for a part whose name belongs to no known system.
    /// </summary>
    private const string Others = "beberapa hal lain";

    /// <summary>
    /// Runs before each row, while the fixture lives as long as the class. Without the reset, a row
    /// would start with whatever the previous one loaded.
    /// </summary>
    public SkippedSaveDataTests(GameFixture _) => GameFixture.ResetSystems();

    /// <summary>
    /// Exactly one phrase has to come back, so a part with several entries is still named once.
    /// Some systems keep JSON text inside a string: "models": ["{"] is valid for the outer parser,
    /// and only reading the inner text fails.
    /// </summary>
    [Theory]
    [InlineData("StatSystem", """{ "version": 2, "stamina": 50 }""", Stats)] // from a newer version
    [InlineData("StatSystem", """{ "version": 1, "stamina": 1000000 }""", Stats)]
    [InlineData("SkillSystem", """{ "cooking": "well" }""", Skills)]
    [InlineData("EconomySystem", """{ "money": 1e12 }""", Purse)]
    [InlineData("CostumeSystem", """{ "costumes": [999] }""", Wardrobe)]
    [InlineData("CostumeSystem", """{ "Dress": 61 }""", Wardrobe)] // 61 is a pair of shoes
    [InlineData("InventorySystem", """{ "v": 2, "recipe": [9999] }""", ItemsAndRecipes)]
    [InlineData("InventorySystem", """{ "v": 2, "bag": [{ "data": [{ "i": 50, "q": 7 }] }] }""", ItemsAndRecipes)] // no such quality
    [InlineData("Actor", """{ "version": 2, "actors": [{ "id": 14 }, { "id": 999 }] }""", Villagers)]
    [InlineData("RelationSystem", """{ "modelsIndexActor": [999], "models": ["{}"] }""", Relations)]
    [InlineData("RelationSystem", """{ "modelsIndexActor": [9], "models": ["{"] }""", Relations)]
    [InlineData("Envi", """{ "scenes": [{ "name": "so_Scene - Bulan", "isLock": true }] }""", Places)]
    [InlineData("Envi", """{ "worldGrid": [{ "name": "so_Scene - Kebun Rumah Ibu", "data": "{" }] }""", Places)]
    [InlineData("ChatSystem", """{ "version": 1, "chats": [{ "actor": 999, "lines": [] }] }""", Chats)]
    // This villager doesn't send that message.
    [InlineData("ChatSystem", """{ "version": 1, "chats": [{ "actor": 1, "waiting": ["quest Senter untuk Angga start"] }] }""", Chats)]
    [InlineData("DailyRewardSystem", """{ "special": false, "taken": -3, "lastDate": "2026-02-14" }""", Rewards)]
    [InlineData("userInterface.UI", """{ "newActor": ["Bulan"] }""", Chats)]
    [InlineData("userInterface.UISystem, Pelundi", """{ "chatLog": ["Bulan"] }""", Chats)] // name in older versions
    [InlineData("CutsceneSystem", """{ "cutscenes": [{ "id": 99999, "isComplete": true }] }""", Story)]
    [InlineData("CutsceneSystem", """{ "registerPlayCutscene": [99999] }""", Story)]
    [InlineData("QuestSystem", """{ "version": 0, "completeUniqueQuest": [99999] }""", Story)]
    [InlineData("QuestSystem", """{ "progress": [{ "id": 99999, "data": "" }] }""", Story)]
    [InlineData("Balon Udara", "{}", Others)] // of an unknown system
    [InlineData("PlayerSystem", """{ "husbandId": 7 }""", Story)]
    public void Lost_parts_of_a_save_are_named_in_plain_words(string system, string json, string expected) =>
        Assert.Equal([expected], FindLostParts(system, json));

    /// <summary>
    /// Counterparts of the rows above. Cutscene 99999 is a loss if it was complete, but not without
    /// that flag, and a husband of 0 means none, while 7 is reported. The parser accepts the
    /// doubled "cooking", so the system itself has to cope with it.
    /// </summary>
    [Theory]
    [InlineData("CutsceneSystem", """{ "cutscenes": [{ "id": 1, "isComplete": true }, { "id": 99999 }] }""")] // the unknown one wasn't seen
    [InlineData("PlayerSystem", """{ "husbandId": 0, "weddingCutsceneID": 0 }""")] // no husband, no wedding
    [InlineData("SkillSystem", """{ "cooking": 700, "cooking": 320, "swimming": 5 }""")] // a duplicate, and an unknown skill
    public void Outdated_values_that_mean_no_loss_are_not_mentioned(string system, string json) =>
        Assert.Empty(FindLostParts(system, json));

    /// <summary>Loads a part of a save, and returns the names of those parts that the player is told about.</summary>
    private static IEnumerable<string> FindLostParts(string system, string json) =>
        SystemRegistry.Load(new SerializeData([new SystemData(system, JsonElement.Parse(json))])).Parts;
}
