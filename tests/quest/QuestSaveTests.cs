/*
 * Checks that the quest system restores what it has saved and copes with duplicate or invalid
 * entries. The saves are JSON, written out in a test or built from quest names by Entries, and are
 * loaded by LoadQuests of the base class or, where the log matters, by LoadAndLog. Both call
 * NewGame before Load and raise the start of gameplay afterwards. Entries under "progress" are
 * expected in ActiveQuests and those under "claim" in QuestsToClaim.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using core;

namespace quest.tests;

/// <summary>Quests in saved games, also in damaged and older ones.</summary>
public sealed class QuestSaveTests(GameFixture game) : QuestTest(game)
{
    /// <summary>
    /// The order counts, as the restored quests are compared with this list as a sequence.
    /// </summary>
    private static readonly string[] s_active =
    [
        "Temui Mbah Karto", "Indra Hangout1", "Permintaan Mama", "Kursi Pulang", "Lunasi Utang Ibu", "Reza Wedding",
        "Rambut Baru", "Jadian", "Belanjaan Ibu", "Cari Kerja Lain", "Jual Tangkapan",
    ];
    private static readonly string[] s_completed = ["Tunangan", "Wader untuk Koh Afen", "Telur Pertama"];
    private static readonly string[] s_offered = ["Angga Hangout1", "Telur untuk Reza", "Permintaan Tiara", "Kangkung untuk Angga"];

    [Fact]
    public void Every_quest_type_and_state_is_restored_from_a_save()
    {
        LoadQuestsOfAllTypes();
        Assert.Equal(s_active, Quests.ActiveQuests.Select(static quest => quest.Data.name));
        Assert.Equal(s_completed, Quests.QuestsToClaim.Select(static quest => quest.Data.name));
    }

    [Fact]
    public void Save_after_a_load_is_the_same()
    {
        LoadQuestsOfAllTypes();
        // The comparison starts with a save made after the first load, because the entries built
        // by hand carry no data yet and loading fills it in.
        string saved = JsonSerializer.Serialize(Quests.Save()); // random items are chosen by now
        LoadQuests(JsonNode.Parse(saved)!);
        Assert.Equal(saved, JsonSerializer.Serialize(Quests.Save()));
    }

    [Fact]
    public void Loading_notifies_the_player_of_no_quest()
    {
        LoadQuestsOfAllTypes();
        Assert.Empty(Events);
    }

    [Fact]
    public void Quest_is_not_active_after_loading_if_its_cutscene_was_seen()
    {
        SetComplete("Azril Jadian");
        // The second quest shows that the seen cutscene removes its own quest and not the whole
        // list.
        LoadQuests(new JsonObject { ["progress"] = Entries("Jadian", "Tunangan") });
        Assert.Equal("Tunangan", Assert.Single(Quests.ActiveQuests).Data.name);
    }

    // Quest 1 has no data of its own.
    [Theory]
    [InlineData("""{ "progress": [{ "id": 1 }, { "id": 1 }], "waitToStart": [{ "id": 1 }] }""", 1)]
    [InlineData("""{ "completeUniqueQuest": [1], "progress": [{ "id": 1 }] }""", 0)] // it was completed before
    public void Duplicate_quests_in_a_save_are_ignored_without_a_warning(string saved, int activeCount)
    {
        // In the first case quest 1 is listed three times and becomes one active quest; in the
        // second its completion outweighs the entry in progress, which leaves none.
        Assert.Empty(LoadAndLog(saved));
        Assert.Equal(activeCount, Quests.ActiveQuests.Count);
    }

    // Quest 1111 asks for an item.
    [Theory]
    [InlineData("""{ "progress": [{ "id": 99999, "data": "" }] }""", 0, "there is no quest 99999")]
    [InlineData("""{ "progress": [{ "id": 1111, "data": "{\"targetItemID\":9999,\"countLeft\":2}" }] }""", 1, "there is no item 9999")]
    [InlineData("""{ "progress": [{ "id": 1111, "data": "{\"targetItemID\":100,\"countLeft\":-2}" }] }""", 1, "countLeft cannot be -2")]
    [InlineData("""{ "progress": [{ "id": 1111, "data": "{" }] }""", 1, "data cannot be read")]
    public void Invalid_quests_in_a_save_are_logged_and_the_game_continues(string saved, int activeCount, string fault)
    {
        // Exactly one line may be logged, so a fault must not cause further messages.
        Assert.Contains(fault, Assert.Single(LoadAndLog(saved)));
        Assert.Equal(activeCount, Quests.ActiveQuests.Count);
        // A quest with a bad item or count stays active but must have usable values: a saved count
        // of -2 has to end up above zero. The case of the unknown quest has nothing to check here.
        Assert.All(Quests.ActiveQuests.OfType<ItemQuestInstance>(),
            static quest => Assert.True(quest is { Target: not null, CountLeft: > 0 }));
    }

    /// <summary>Loads quests, and returns what was logged meanwhile.</summary>
    private static List<string> LoadAndLog(string saved)
    {
        List<string> log = [];
        Stage.Current.Log.Written += OnLogWritten;
        Quests.NewGame();
        Quests.Load(JsonNode.Parse(saved)!);
        // Stops listening before gameplay starts, so the result holds just what NewGame and Load
        // have logged.
        Stage.Current.Log.Written -= OnLogWritten;
        GameEvents.RaiseGameplayStarted();
        return log;

        void OnLogWritten(LogLine line) => log.Add(line.Text);
    }

    private void LoadQuestsOfAllTypes()
    {
        // Starts from a real save, which keeps the fields that aren't replaced below.
        JsonObject saved = JsonSerializer.SerializeToNode(Quests.Save())!.AsObject();
        saved["completeUniqueQuest"] = new JsonArray(IdOf("Ke Bank Pelundi"));
        saved["progress"] = Entries(s_active);
        saved["claim"] = Entries(s_completed);
        saved["waitToStart"] = Entries(s_offered);
        // A weekly request may be in any state: this one is also among the offered quests, and the
        // next one among those to claim.
        saved["weeklyBachelor"] = new JsonArray(IdOf("Telur untuk Reza"));
        saved["weeklyNpc"] = new JsonArray(IdOf("Wader untuk Koh Afen"));
        LoadQuests(saved);
    }

    private JsonArray Entries(params string[] names) =>
        new([.. names.Select(name => new JsonObject { ["id"] = IdOf(name), ["data"] = "" })]);

    private int IdOf(string name) => Content.Get<QuestData>(name).id;
}
