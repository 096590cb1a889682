/*
 * Plays cutscenes in a booted game and checks their order, their events, their effects on
 * villagers and places, and their saved state. The constructor swaps the scripts in a copy of the
 * content, boots the game from it and starts a new game, so each test begins with the player free
 * to act. Tests then either let the system choose, by calling PrepareNext and PlayQueued in turn,
 * or play one cutscene through PlayAtOnce. The systems are reached through the static
 * SystemLocator and GLOBAL, so the tests rely on the game booted last.
 */
using System.Collections;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using environment;
using flows;
using gameEvent;
using relation;
using time;
using tovarine.util;

namespace cutscene.tests;

/// <summary>Order, effects and saves of cutscenes in a new game. Short test scripts replace the real ones.</summary>
public sealed class CutsceneSystemTests : IDisposable
{
    /// <summary>
    /// Body of the test scripts: a short wait, then the fact "Eni" rises by 1. This also ends the
    /// repetition of "Telur Dadar", which plays every time but only while the fact is 0.
    /// </summary>
    private const string Steps = "~ wait 0.1\n> fact Eni + 1\n";

    // Ids of "Utang" and "Indra Hangout1" in cutscenes.json.
    private const int UtangId = 7, IndraHangoutId = 101;

    /// <summary>Test scripts, by the name of the cutscene that they replace.</summary>
    private static readonly Dictionary<string, string> s_scripts = new()
    {
        ["Utang"] = $"in Area 1\nwhen seen Pulang\n{Steps}",
        ["Cermin"] = $"in Area 1\nwhen seen Pulang\nunlocks Indra, Area 4\n{Steps}",
        ["Telur Dadar"] = $"in Area 1\nevery time\nwhen seen Telur Dadar and fact Eni = 0\n{Steps}",
        ["Semangka"] = $"in Area 1\ncan wait\nwhen seen Enam Koper\n{Steps}",
        ["Indra Hangout1"] = $"when called\n{Steps}",
        ["Angga Hangout1"] = $"when called\n{Steps}",
        ["Azril Hangout1"] = $"when called\nwhen seen Enam Koper\n{Steps}",
        ["Reza Wedding"] = $"when called\nin Area 2\n{Steps}",
    };

    private readonly ContentCopy _content = new();
    private readonly TestStage _testStage;

    public CutsceneSystemTests()
    {
        // Without the real scripts, only those above can play. Cutscenes such as "Pulang" can
        // still be found by name and marked as seen.
        foreach (string file in Directory.GetFiles(Path.Combine(_content.Folder, "cutscenes"), "*.scene")) File.Delete(file);
        foreach ((string name, string script) in s_scripts)
        {
            File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", name + ".scene"), script);
        }
        // Created after the scripts are written, since the game loads its content from this
        // folder.
        _testStage = new TestStage(contentFolder: _content.Folder);
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.CanUse("phone") && !GLOBAL.App.IsInFlow);
        // With the story disabled PrepareNext finds nothing, not even a forced cutscene, as the
        // last row below shows.
        Cutscenes.IsStoryEnabled = true;
    }

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    public void Dispose()
    {
        // The stage goes first, because it works with the folder that is deleted next.
        _testStage.DisposeAndCheckErrors();
        _content.Dispose();
    }

    /// <summary>
    /// Forced cutscenes come first, in the order of the calls, then those whose conditions are met,
    /// then registered ones, and last those that can wait. Forcing overrides a missing condition
    /// and an earlier viewing, but not the place: "Reza Wedding" waits for Area 2. A cutscene that
    /// is registered already isn't forced, so "Azril Hangout1" keeps waiting for "Enam Koper".
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("see Pulang", "")] // they play in another place
    [InlineData("see Pulang, go", "Utang, Cermin")]
    [InlineData("see Pulang, see Utang, go", "Cermin")]
    [InlineData("see Telur Dadar, go", "Telur Dadar")] // repeats every time
    [InlineData("register Indra Hangout1, register Angga Hangout1, register Azril Hangout1", "Angga Hangout1, Indra Hangout1")]
    [InlineData("see Pulang, go, register Indra Hangout1", "Utang, Cermin, Indra Hangout1")]
    [InlineData("see Pulang, see Enam Koper, go, register Indra Hangout1", "Utang, Cermin, Indra Hangout1, Semangka")] // can wait
    [InlineData("see Indra Hangout1, register Indra Hangout1", "")]
    [InlineData("see Pulang, go, force Azril Hangout1, force Angga Hangout1", "Azril Hangout1, Angga Hangout1, Utang, Cermin")]
    [InlineData("see Pulang, go, force Azril Hangout1, force Reza Wedding", "Azril Hangout1, Utang, Cermin")] // waits for its place
    [InlineData("see Indra Hangout1, force Indra Hangout1", "Indra Hangout1")]
    [InlineData("register Azril Hangout1, force Azril Hangout1", "")]
    [InlineData("force Indra Hangout1, disable story", "")]
    public void Waiting_cutscenes_play_in_order_of_priority(string preparation, string expected)
    {
        foreach (string step in preparation.Split(", "))
        {
            // Everything after the first space is the name, which may contain spaces itself. For
            // "go" IndexOf gives -1, so the whole word is looked up, and the result isn't used.
            CutsceneGraph? cutscene = _testStage.Stage.Content.Find<CutsceneGraph>(step[(step.IndexOf(' ') + 1)..]);
            switch (step.Split(' ')[0])
            {
                case "see": Cutscenes.SetComplete(cutscene!, Date.Now); break;
                case "register": Cutscenes.RegisterToPlay(cutscene!); break;
                case "force": Cutscenes.RegisterForceNext(cutscene!); break;
                case "go": GoToArea1(); break;
                case "disable": Cutscenes.IsStoryEnabled = false; break;
            }
        }

        List<string> played = [];
        // Asked again after each cutscene, since having seen one can change which may play next.
        while (Cutscenes.PrepareNext())
        {
            Run(Cutscenes.PlayQueued());
            played.Add($"{Assert.Single(Cutscenes.PlayedThisRun)}");
        }

        Assert.Equal(expected, string.Join(", ", played));
        Assert.False(Cutscenes.IsPlaying);
        // Also holds for rows in which nothing plays.
        Assert.False(Cutscenes.ScreenImage.Object.IsActive);
    }

    [Fact]
    public void Cutscene_raises_events_at_its_start_and_end()
    {
        // Each entry records the state that a listener sees at that moment: the cutscene counts as
        // seen before its end is announced, and IsPlaying is already false in CutsceneEnded.
        List<string> events = [];
        Cutscenes.CutsceneStarted += () => events.Add($"started {Cutscenes.IsPlaying}");
        Cutscenes.CutsceneEnded += () => events.Add($"ended {Cutscenes.IsPlaying}");
        EVENT.Register<CutscenePlayEvent>(play => events.Add($"{play.graph} begins"));
        EVENT.Register<CutsceneCompleteEvent>(play => events.Add($"{play.graph} seen {Cutscenes.IsComplete(play.graph)}"));

        PlayAtOnce("Cermin");

        Assert.Equal(["started True", "Cermin begins", "Cermin seen True", "ended False"], events);
    }

    [Fact]
    public void Cutscene_unlocks_its_villagers_and_places()
    {
        IActor indra = SystemLocator.ActorSystem.FindActor(_testStage.Stage.Content.Get<ActorData>("Indra"))!;
        SceneData area4 = Place("Area 4");
        // Both must be locked at first, or the checks after the cutscene would prove nothing.
        Assert.True(SystemLocator.ActorSystem.IsLocked(indra));
        Assert.True(SystemLocator.EnvironmentSystem.IsLocked(area4));

        PlayAtOnce("Cermin");

        Assert.False(SystemLocator.ActorSystem.IsLocked(indra));
        Assert.False(SystemLocator.EnvironmentSystem.IsLocked(area4));
        // Unlocking a villager also counts as having met them.
        Assert.True(SystemLocator.RelationSystem.Records[indra].HasMet);
    }

    [Fact]
    public void Player_can_act_at_the_place_of_a_cutscene_after_it()
    {
        PlayAtOnce("Cermin");

        Assert.Equal(Place("Area 1"), GLOBAL.CurrentScene);
        Assert.True(_testStage.CanUse("phone"));
        Assert.True(SystemLocator.InputService.Enabled);
        Assert.True(SystemLocator.GameClock.IsRunning);
    }

    [Fact]
    public void Save_contains_seen_and_waiting_cutscenes()
    {
        // Months are saved counting from 0, so February appears as 1 in the expected text, while
        // day and year stay as given.
        Cutscenes.SetComplete(_testStage.Stage.Content.Get<CutsceneGraph>("Utang"), new Date(3, Month.Feb, 1));
        Cutscenes.RegisterToPlay(_testStage.Stage.Content.Get<CutsceneGraph>("Indra Hangout1"));

        JsonNode saved = JsonSerializer.SerializeToNode(Cutscenes.Save())!;

        JsonNode savedCutscene = saved["cutscenes"]!.AsArray().Single(static cutscene => (int)cutscene!["id"]! == UtangId)!;
        Assert.Equal("""{"id":7,"isComplete":true,"dateComplete":{"date":3,"month":1,"year":1}}""", savedCutscene.ToJsonString());
        // The first meetings with the four bachelors are registered at the start of each game.
        Assert.Equal($"[100,200,300,400,{IndraHangoutId}]", saved["registerPlayCutscene"]!.ToJsonString());
    }

    [Fact]
    public void Seen_and_unknown_cutscenes_are_not_queued_when_a_game_is_loaded()
    {
        const int UnknownId = 9999;
        Cutscenes.SetComplete(_testStage.Stage.Content.Get<CutsceneGraph>("Utang"), new Date(3, Month.Feb, 1));
        JsonNode saved = JsonSerializer.SerializeToNode(Cutscenes.Save())!;
        // One cutscene that was seen, one that can wait in the queue and one that doesn't exist;
        // only the second may survive loading.
        saved["registerPlayCutscene"] = new JsonArray(UtangId, IndraHangoutId, UnknownId);

        // Clears the state first, so that the date checked below can only come from the save.
        Cutscenes.NewGame();
        SkippedSaveData skipped = Cutscenes.Load(saved);

        Assert.Equal(new Date(3, Month.Feb, 1), Cutscenes.DateCompleted(_testStage.Stage.Content.Get<CutsceneGraph>("Utang")));
        // The first meetings that a new game registers are gone as well: the loaded list replaces
        // the queue.
        Assert.Equal($"[{IndraHangoutId}]", JsonSerializer.SerializeToNode(Cutscenes.Save())!["registerPlayCutscene"]!.ToJsonString());
        Assert.NotEmpty(skipped.Parts);
    }

    [Fact]
    public void Wedding_takes_place_on_Sunday_before_all_other_cutscenes()
    {
        CutsceneGraph wedding = _testStage.Stage.Content.Get<CutsceneGraph>("Reza Wedding");
        CutsceneGraph date = _testStage.Stage.Content.Get<CutsceneGraph>("Azril Hangout1");
        // The wedding is planned by changing a save of the player and loading it back.
        JsonNode saved = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
        saved["weddingCutsceneID"] = wedding.id;
        SystemLocator.PlayerSystem.Load(saved);
        // Kept to check that the player is back at this spot on the morning after the wedding.
        Vector2 bed = GLOBAL.Player.Position;
        List<string> played = [];
        EVENT.Register<CutsceneCompleteEvent>(play => played.Add($"{play.graph} on {Date.Now.GetWeekday()}"));

        const int MaxNights = 8; // more than a week
        for (int nights = 0; GLOBAL.WeddingCutscene is not null && nights < MaxNights; nights++)
        {
            // Forced on the eve of the wedding, this cutscene would be next. The wedding still
            // goes first and pushes it to Monday.
            if (Date.Now.GetWeekday() == Weekday.Sat) Cutscenes.RegisterForceNext(date);
            _testStage.StartFlow(GLOBAL.App.ToNextDay);
            _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);
        }

        Assert.Equal(["Reza Wedding on Sun", "Azril Hangout1 on Mon"], played); // the wedding takes all Sunday
        Assert.Equal((Weekday.Mon, bed), (Date.Now.GetWeekday(), GLOBAL.Player.Position));
    }

    private void PlayAtOnce(string cutscene)
    {
        // DirectPlay asks for no conditions: "Cermin" plays although "Pulang" hasn't been seen.
        Coroutine playback = Cutscenes.DirectPlay(_testStage.Stage.Content.Get<CutsceneGraph>(cutscene));
        _testStage.StepUntil(() => playback.IsDone);
    }

    private SceneData Place(string name) => _testStage.Stage.Content.Get<SceneData>(name);

    private void GoToArea1()
    {
        // Off during the move, so that arriving doesn't start the waiting cutscenes before the
        // test asks for them.
        Cutscenes.IsStoryEnabled = false;
        GLOBAL.App.LoadArea(Place("Area 1"));
        _testStage.StepUntil(() => !GLOBAL.App.IsInFlow);
        Cutscenes.IsStoryEnabled = true;
    }

    private void Run(IEnumerator steps)
    {
        RoutineInstance routine = RoutineRunner.Run(steps, "test");
        _testStage.StepUntil(() => routine.IsComplete);
    }
}
