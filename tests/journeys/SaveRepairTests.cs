/*
 * Brings a running game into a contradictory state through its systems and facts, then checks what
 * is left of the contradiction. Nearly all tests go through SaveAndReload, which saves to one
 * slot, restarts and loads it, so the repair happens between the setup and the assertions. The
 * test about Sekar only travels, without a reload. Each test has its own driver with a game
 * already begun.
 */
using System.Text.Json.Nodes;
using actor;
using chat;
using core;
using cutscene;
using environment;
using quest;
using relation;
using rules;
using time;
using tutorial;

namespace journeys;

/// <summary>Saved games of older versions can contradict themselves. Loading repairs them.</summary>
public sealed class SaveRepairTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    /// <summary>
    /// Read anew at each use, because SaveAndReload restarts the game and a system kept from before
    /// could be the old one.
    /// </summary>
    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static RelationSystem Relations => SystemLocator.RelationSystem;

    public void Dispose() => _driver.Dispose();

    /// <summary>
    /// A proposal alone makes no husband. With two weddings seen, the one after the last try
    /// decides, so Azril wins over Reza.
    /// </summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("Indra Proposal", null)]
    [InlineData("Angga Wedding", "Angga")]
    [InlineData("Reza Wedding, Azril Wedding LasTry", "Azril")]
    public void Completed_wedding_cutscene_determines_husband(string seenCutscenes, string? husband)
    {
        CompleteCutscenes(seenCutscenes);
        SaveAndReload();
        Assert.Equal(husband, GLOBAL.Husband?.name);
    }

    [Fact]
    public void Player_who_owns_house_by_its_fact_has_it_after_load()
    {
        StoryFacts.OwnsHouse.Encounter = 1;

        SaveAndReload();

        Assert.True(GLOBAL.HaveHouse);
        // The cutscene was not played here, yet it must count as completed on the current day.
        Assert.Equal(Date.Now, SystemLocator.CutsceneSystem.DateCompleted(Find<CutsceneGraph>("Antar Rumah"))); // shows the house
    }

    [Fact]
    public void Fact_about_goose_is_lowered_to_highest_value_that_dialogues_know()
    {
        // 5 is beyond what the dialogues ask for, and loading must bring it down to 1.
        _driver.SetFact("Eni", 5);
        SaveAndReload();
        Assert.Equal(1, GLOBAL.AppBlackboard["Eni"]!.Encounter);
    }

    [Fact]
    public void Romance_with_seen_cutscene_determines_partner_and_ends_outdated_quest()
    {
        CompleteCutscenes("Angga Jadian");
        // Both quests are active, but the cutscene has already settled the first. Only the second
        // may survive, and Assert.Single also fails if both do.
        _driver.StartQuest("Jadian");
        _driver.StartQuest("Tunangan");

        SaveAndReload();

        Assert.Equal(Find<BachelorData>("Angga").id, StoryFacts.Partner.Encounter);
        Assert.Equal("Tunangan", Assert.Single(Quests.ActiveQuests).Data.name);
    }

    [Fact]
    public void Met_villager_is_in_village_after_load_unless_he_has_left_for_good()
    {
        // Reza has been met, Bu Nina has been met and banned, and Azril is left untouched. Only
        // the first may be unlocked afterwards.
        foreach (string name in (string[])["Reza", "Bu Nina"]) Relations.Records[GameDriver.Villager(name)].HasMet = true;
        SystemLocator.ActorSystem.Ban(GameDriver.Villager("Bu Nina"));

        SaveAndReload();

        string[] villagers = ["Reza", "Azril", "Bu Nina"];
        Assert.Equal(["Reza"], villagers.Where(static name => !SystemLocator.ActorSystem.IsLocked(GameDriver.Villager(name))));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(400, false)]
    public void First_step_to_bed_is_skipped_in_advanced_game(int day, bool isShown)
    {
        SystemLocator.GameClock.Set(Time.Parse("21:00"), Date.FromDayOfStory(day));
        // Set in both cases, so the day alone makes the difference: on day 2 the step is still
        // shown, on day 400 no longer.
        SystemLocator.CutsceneSystem.SetComplete(Find<CutsceneGraph>("Amplop Ceria"), Date.Now);

        SaveAndReload();

        Assert.Equal(isShown, Find<FirstStep>("Bed").when.AllHold());
    }

    /// <summary>
    /// In older versions, the quest was complete on arrival in the library. The player can still give the jasmine to Sekar.
    /// </summary>
    [Fact]
    public void First_step_to_Sekar_is_skipped_if_jasmine_quest_is_complete()
    {
        Quests.MarkCompleted(Find<QuestData>("Satu Bulan Lagi"));

        _driver.FastTravelTo("Perpus");

        Assert.False(Find<FirstStep>("Jasmine").when.AllHold());
    }

    [Theory]
    [InlineData("Indra Jadian", 1)]
    [InlineData("Indra Proposal", 2)]
    public void Postponed_proposal_counts_as_asked_after_load(string cutscene, int expectedCount)
    {
        // Only the postponed cutscene is put in, without any count. Loading must derive it: 1 for
        // "Indra Jadian", 2 for "Indra Proposal". Reza is compared too, to show that his count
        // stays 0.
        var postponed = new JsonObject { ["id"] = Find<CutsceneGraph>(cutscene).id, ["day"] = 8 };
        SystemLocator.CutsceneSystem.Load(new JsonObject { ["postponed"] = new JsonArray(postponed) });

        SaveAndReload();

        Assert.Equal((expectedCount, 0), (PostponementsOf("Indra"), PostponementsOf("Reza")));

        static int PostponementsOf(string bachelor) => GLOBAL.AppBlackboard[$"Minta Waktu {bachelor}"]!.Encounter;
    }

    [Fact]
    public void Chat_message_changed_by_update_restarts_with_its_answers()
    {
        const string chat = """
            { "actor": 4, "lines": [{ "isPlayer": false, "text": "Halo?", "day": 1 }], "playing": "quest Reza Hangout1 start", "node": 7 }
            """; // from Reza; the text of this node has changed
        SystemLocator.ChatSystem.Load(new JsonObject { ["chats"] = new JsonArray(JsonNode.Parse(chat)) });

        SaveAndReload();
        // Gives the restarted chat time to bring its lines up to the next answers.
        _driver.Wait(seconds: 5);

        ChatConversation reza = SystemLocator.ChatSystem.Conversations[GameDriver.Villager("Reza")];
        Assert.NotEqual(1, reza.Lines.Count);
        Assert.NotNull(reza.Answers);
        // The old line stays read and all that came after it is unread: 3 lines would mean 2
        // unread ones.
        Assert.Equal(reza.Lines.Count - 1, reza.UnreadLines);
    }

    /// <summary>
    /// In older versions, Reza's request for a last try could count as complete without its cutscene. Then Indra would wait for him
    /// in vain.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Completed_last_try_quest_is_reset_if_its_cutscene_was_never_seen(bool isCutsceneSeen)
    {
        const int IndraId = 1, RezaId = 4;
        // The only difference between the two cases. With the cutscene, everything set up below
        // must survive; without it, all of it must be undone.
        if (isCutsceneSeen) CompleteCutscenes("Reza LasTry");
        Quests.MarkCompleted(Find<QuestData>("Reza LasTry"));
        StoryFacts.Rival.Encounter = RezaId;
        // Entries of the two arrays belong together by position, and each model is a string that
        // itself holds JSON. Indra's model names actor 4 as the one with the last try, and Reza's
        // says that he has had it, so both sides and the fact about the rival tell the same story.
        Relations.Load(new JsonObject
        {
            ["modelsIndexActor"] = new JsonArray(IndraId, RezaId),
            ["models"] = new JsonArray(
                """{"relationSerializeData":{"relation":1200},"hasLastTryInvoke":true,"currentLastTryActorID":4}""",
                """{"relationSerializeData":{"relation":600},"hasDoLastTry":true}"""),
        });

        SaveAndReload();

        Assert.Equal(isCutsceneSeen, Quests.IsCompleted(Find<QuestData>("Reza LasTry")));
        Assert.Equal(isCutsceneSeen ? RezaId : 0, StoryFacts.Rival.Encounter);
        BachelorRelation indra = Bachelor("Indra"), reza = Bachelor("Reza");
        // Compares the whole list, so a rival left with any other bachelor fails as well.
        Assert.Equal(isCutsceneSeen ? [indra] : [], Relations.Bachelors.Where(static bachelor => bachelor.Rival is not null));
        Assert.Equal(isCutsceneSeen ? reza : null, indra.Rival);
        Assert.Equal(isCutsceneSeen, reza.HasAskedForLastTry);

        static BachelorRelation Bachelor(string name) => Relations.Bachelors.Single(bachelor => bachelor.Actor.Name == name);
    }

    [Fact]
    public void Demand_of_unmet_villager_is_removed_on_load()
    {
        Relations.Records[GameDriver.Villager("Mama")].HasMet = true;
        // Both demands are started, but only Mama has been met, so hers must stay and Tiara's must
        // go.
        foreach (string name in (string[])["Mama", "Tiara"]) _driver.StartQuest($"Permintaan {name}");

        SaveAndReload();

        Assert.NotNull(((AntagonistRelation)Relations.Records[GameDriver.Villager("Mama")]).CurrentQuest);
        Assert.Null(((AntagonistRelation)Relations.Records[GameDriver.Villager("Tiara")]).CurrentQuest);
    }

    private void CompleteCutscenes(string cutscenes)
    {
        // An empty string gives no names at all, which serves the case without cutscenes.
        foreach (string name in cutscenes.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            SystemLocator.CutsceneSystem.SetComplete(Find<CutsceneGraph>(name), Date.DayOne);
        }
    }

    /// <summary>Saves, restarts the game and loads.</summary>
    private void SaveAndReload() => _driver.Save("Local_0").Restart().Load("Local_0");

    /// <summary>
    /// Asks the driver's current stage each time, so it can be used before and after a restart.
    /// </summary>
    private T Find<T>(string name) where T : class => _driver.Stage.Content.Get<T>(name);
}
