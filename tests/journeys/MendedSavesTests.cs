/*
 * Builds game states that contradict themselves and checks that they agree after a save was
 * loaded. Most tests mark scenes as seen with See, or change quests, relations and counters
 * directly or through Load, and then call GoOn, which saves, restarts and loads. The assertions
 * after it read the mended state. Systems are fetched from SystemLocator at each use, so that
 * after the restart the tests look at the current ones.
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

/// <summary>An older version has left things in a save that do not agree. She goes on as if they had always been right.</summary>
public sealed class MendedSavesTests : IDisposable
{
    private readonly Play _play = new Play(seed: 2).BeginGame();

    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static RelationSystem Relations => SystemLocator.RelationSystem;

    public void Dispose() => _play.Dispose();

    /// <summary>
    /// See gives the scenes of the last row the same date, so the day cannot decide between Reza
    /// and Azril. Something else has to make Azril the husband.
    /// </summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("Indra Proposal", null)]
    [InlineData("Angga Wedding", "Angga")]
    [InlineData("Reza Wedding, Azril Wedding LasTry", "Azril")]
    public void Whom_she_has_married_is_her_husband(string seen, string? husband)
    {
        See(seen);
        GoOn();
        Assert.Equal(husband, GLOBAL.Husband?.name);
    }

    [Fact]
    public void Who_has_a_house_has_moved_in_and_who_was_met_is_there()
    {
        See("Angga Jadian");
        // Both quests run at once here, and only Tunangan may be left after loading.
        Find<QuestData>("Jadian").Start();
        Find<QuestData>("Tunangan").Start();
        GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1;
        // This counter goes in as 5 and has to come out as 1, while that of Pacar is not set here
        // and has to come out as 2.
        GLOBAL.AppBlackboard["Eni"]!.Encounter = 5;
        foreach (string name in (string[])["Reza", "Bu Nina"]) Relations.Records[Play.Villager(name)].HasMet = true;
        SystemLocator.ActorSystem.Ban(Play.Villager("Bu Nina")); // she has left since

        GoOn();

        Assert.Equal((1, 2), (GLOBAL.AppBlackboard["Eni"]!.Encounter, GLOBAL.AppBlackboard["Pacar"]!.Encounter));
        Assert.True(GLOBAL.HaveHouse);
        Assert.Equal(Date.Now, SystemLocator.CutsceneSystem.DateCompleted(Find<CutsceneGraph>("Antar Rumah")));
        Assert.Equal("Tunangan", Assert.Single(Quests.ActiveQuests).Data.name);
        // One of each kind: Reza was met, Azril was not, and Bu Nina was met but is banned. Only
        // Reza may be unlocked.
        string[] people = ["Reza", "Azril", "Bu Nina"];
        Assert.Equal(["Reza"], people.Where(static name => !SystemLocator.ActorSystem.IsLocked(Play.Villager(name))));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(400, false)]
    public void Who_has_slept_in_her_bed_for_long_is_not_told_where_it_is(int day, bool isTold)
    {
        // The clock goes first because Date.Now dates the scene below. In both rows the scene is
        // thus seen on the current day, and only the day of the story, 2 or 400, makes the
        // difference.
        SystemLocator.GameClock.Set(Time.Parse("21:00"), Date.FromDayOfStory(day));
        SystemLocator.CutsceneSystem.SetComplete(Find<CutsceneGraph>("Amplop Ceria"), Date.Now);

        GoOn();

        Assert.Equal(isTold, Find<FirstStep>("Bed").when.AllHold());
    }

    /// <summary>To arrive in the library was enough then. She may still give it to Sekar.</summary>
    [Fact]
    public void Who_has_been_paid_for_the_jasmine_is_not_led_to_Sekar_for_years()
    {
        Quests.SetComplete(Find<QuestData>("Satu Bulan Lagi"));

        // There is no save and load in this test: the condition is checked right after the
        // arrival.
        _play.RideTo("Perpus");

        Assert.False(Find<FirstStep>("Jasmine").when.AllHold());
    }

    [Theory]
    [InlineData("Indra Jadian", 1)]
    [InlineData("Indra Proposal", 2)]
    public void A_man_whom_she_has_asked_for_time_knows_that_he_has_asked_before(string scene, int asked)
    {
        var later = new JsonObject { ["id"] = Find<CutsceneGraph>(scene).id, ["day"] = 8 };
        SystemLocator.CutsceneSystem.Load(new JsonObject { ["postponed"] = new JsonArray(later) });

        GoOn();

        // The single postponed scene has to yield the counter of Indra, 1 for Jadian and 2 for
        // Proposal. The 0 of Reza shows that the scene is not counted for another man.
        Assert.Equal((asked, 0), (AskedBy("Indra"), AskedBy("Reza")));

        static int AskedBy(string man) => GLOBAL.AppBlackboard[$"Minta Waktu {man}"]!.Encounter;
    }

    [Fact]
    public void A_message_whose_words_have_changed_since_she_read_it_comes_anew_with_its_answers()
    {
        const string chat = """
            { "actor": 4, "lines": [{ "isPlayer": false, "text": "Halo?", "day": 1 }], "playing": "quest Reza Hangout1 start", "node": 7 }
            """; // the words of that step are others by now
        SystemLocator.ChatSystem.Load(new JsonObject { ["chats"] = new JsonArray(JsonNode.Parse(chat)) });

        GoOn();
        _play.Wait(seconds: 5);

        ChatConversation reza = SystemLocator.ChatSystem.Conversations[Play.Villager("Reza")];
        // One line was loaded, so any other count means that the message was sent anew. All lines
        // but one have to be unread: of three lines, two.
        Assert.NotEqual(1, reza.Lines.Count);
        Assert.Equal((true, reza.Lines.Count - 1), (reza.Answers is not null, reza.UnreadLines));
    }

    [Theory]
    [InlineData("", false, "nobody waits")] // she was to come, and that day was lost
    [InlineData("Reza LasTry", true, "Indra waits for Reza")]
    public void A_lost_day_with_a_man_comes_once_more(string seen, bool isDone, string state)
    {
        See(seen);
        Quests.SetComplete(Find<QuestData>("Reza LasTry"));
        GLOBAL.AppBlackboard["Yang Lain"]!.Encounter = 4;
        // The two arrays belong together by position: actor 1, Indra, waits for actor 4, Reza,
        // whose own model says that he has had his last try. The models are strings that contain
        // JSON, not nested objects.
        Relations.Load(new JsonObject
        {
            ["modelsIndexActor"] = new JsonArray(1, 4),
            ["models"] = new JsonArray(
                """{"relationSerializeData":{"relation":1200},"hasLastTryInvoke":true,"currentLastTryActorID":4}""",
                """{"relationSerializeData":{"relation":600},"hasDoLastTry":true}"""),
        });

        GoOn();

        // Without the scene, all traces of the lost day have to vanish: the completed quest, the
        // counter of 4, the waiting and the flag of Reza. With the scene, they all stay.
        Assert.Equal(isDone, Quests.IsCompleted(Find<QuestData>("Reza LasTry")));
        Assert.Equal(isDone ? 4 : 0, GLOBAL.AppBlackboard["Yang Lain"]!.Encounter);
        // SingleOrDefault throws if two men wait, so such a state fails the test too.
        BachelorRelation? waiting = Relations.Bachelors.SingleOrDefault(static man => man.HasLastTryInvoke);
        Assert.Equal(state, waiting is null ? "nobody waits" : $"{waiting.Actor.Name} waits for {waiting.Rival!.Actor.Name}");
        Assert.Equal(isDone, Relations.Bachelors.Single(static man => man.Actor.Name == "Reza").HasDoLastTry);
    }

    [Fact]
    public void What_a_stranger_demands_is_forgotten_and_what_a_friend_demands_is_not()
    {
        // Both requests are started below, but only Mama has been met, and that alone decides
        // which one survives the loading.
        Relations.Records[Play.Villager("Mama")].HasMet = true;
        foreach (string name in (string[])["Mama", "Tiara"]) Find<QuestData>($"Permintaan {name}").Start();

        GoOn();

        Assert.NotNull(((AntagonistRelation)Relations.Records[Play.Villager("Mama")]).CurrentQuest);
        Assert.Null(((AntagonistRelation)Relations.Records[Play.Villager("Tiara")]).CurrentQuest);
    }

    private void See(string scenes)
    {
        // An empty string yields no names, so rows with "" mark nothing as seen. "A, B" yields two
        // scenes.
        foreach (string name in scenes.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            SystemLocator.CutsceneSystem.SetComplete(Find<CutsceneGraph>(name), Date.DayOne);
        }
    }

    /// <summary>Saves, leaves and comes back.</summary>
    private void GoOn()
    {
        // What a test has set up must be saved before the restart, or it would be missing from the
        // game that is loaded.
        _play.Save("Local_0").Restart().Load("Local_0");
    }

    private T Find<T>(string name) where T : class => _play.Stage.Content.Get<T>(name);
}
