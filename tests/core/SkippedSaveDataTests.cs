using System.Text.Json;
using rules.tests;

namespace core.tests;

/// <summary>Messages about parts of a save that can't be read.</summary>
public sealed class SkippedSaveDataTests : IClassFixture<GameFixture>
{
    public SkippedSaveDataTests(GameFixture _) => GameFixture.ResetSystems();

    [Theory]
    [InlineData("StatSystem", """{ "version": 2, "stamina": 50 }""", "kemampuan dan tenagamu")] // from a newer version
    [InlineData("StatSystem", """{ "version": 1, "stamina": 1000000 }""", "kemampuan dan tenagamu")]
    [InlineData("SkillSystem", """{ "cooking": "well" }""", "keterampilanmu")]
    [InlineData("EconomySystem", """{ "money": 1e12 }""", "isi dompet")]
    [InlineData("CostumeSystem", """{ "costumes": [999] }""", "isi lemari baju")]
    [InlineData("CostumeSystem", """{ "Dress": 61 }""", "isi lemari baju")] // 61 is a pair of shoes
    [InlineData("InventorySystem", """{ "v": 2, "recipe": [9999] }""", "barang dan resepmu")]
    [InlineData("InventorySystem", """{ "v": 2, "bag": [{ "data": [{ "i": 50, "q": 7 }] }] }""", "barang dan resepmu")]
    [InlineData("Actor", """{ "version": 2, "actors": [{ "id": 14 }, { "id": 999 }] }""", "warga desa")]
    [InlineData("RelationSystem", """{ "modelsIndexActor": [999], "models": ["{}"] }""", "hubunganmu dengan warga")]
    [InlineData("RelationSystem", """{ "modelsIndexActor": [9], "models": ["{"] }""", "hubunganmu dengan warga")]
    [InlineData("Envi", """{ "scenes": [{ "name": "so_Scene - Bulan", "isLock": true }] }""", "isi rumah dan kebun")]
    [InlineData("Envi", """{ "worldGrid": [{ "name": "so_Scene - Kebun Rumah Ibu", "data": "{" }] }""", "isi rumah dan kebun")]
    [InlineData("ChatSystem", """{ "version": 1, "chats": [{ "actor": 999, "lines": [] }] }""", "pesan di HP-mu")]
    [InlineData("ChatSystem", """{ "version": 1, "chats": [{ "actor": 1, "waiting": ["quest Senter untuk Angga start"] }] }""", "pesan di HP-mu")]
    [InlineData("DailyRewardSystem", """{ "special": false, "taken": -3, "lastDate": "2026-02-14" }""", "hadiah harianmu")]
    [InlineData("userInterface.UI", """{ "newActor": ["Bulan"] }""", "pesan di HP-mu")]
    [InlineData("userInterface.UISystem, Pelundi", """{ "chatLog": ["Bulan"] }""", "pesan di HP-mu")] // name in older versions
    [InlineData("CutsceneSystem", """{ "cutscenes": [{ "id": 1, "isComplete": true }, { "id": 99999 }] }""", null)]
    [InlineData("CutsceneSystem", """{ "cutscenes": [{ "id": 99999, "isComplete": true }] }""", "jalan ceritamu")]
    [InlineData("CutsceneSystem", """{ "registerPlayCutscene": [99999] }""", "jalan ceritamu")]
    [InlineData("QuestSystem", """{ "version": 0, "completeUniqueQuest": [99999] }""", "jalan ceritamu")]
    [InlineData("QuestSystem", """{ "progress": [{ "id": 99999, "data": "" }] }""", "jalan ceritamu")]
    [InlineData("Balon Udara", "{}", "beberapa hal lain")]
    [InlineData("PlayerSystem", """{ "husbandId": 7 }""", "jalan ceritamu")]
    [InlineData("PlayerSystem", """{ "husbandId": 0, "weddingCutsceneID": 0 }""", null)] // no husband, no wedding
    [InlineData("SkillSystem", """{ "cooking": 700, "cooking": 320, "swimming": 5 }""", null)]
    public void Lost_parts_of_a_save_are_named_in_plain_words(string system, string json, string? expected)
    {
        SkippedSaveData skipped = SystemRegistry.Load(new SerializeData([new SystemData(system, JsonElement.Parse(json))]));

        Assert.Equal(expected is null ? [] : [expected], skipped.Parts);
    }
}
