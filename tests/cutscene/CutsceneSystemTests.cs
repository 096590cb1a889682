using System.Collections;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using dialog.tests;
using engine.tests;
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
    private const string Said = "~ wait 0.1\n> fact Eni + 1\n";

    /// <summary>Test scripts, by the name of the cutscene that they replace.</summary>
    private static readonly Dictionary<string, string> s_scripts = new()
    {
        ["Utang"] = $"in Area 1\nwhen seen Pulang\n{Said}",
        ["Cermin"] = $"in Area 1\nwhen seen Pulang\nunlocks Indra, Area 4\n{Said}",
        ["Telur Dadar"] = $"in Area 1\nevery time\nwhen seen Telur Dadar and fact Eni = 0\n{Said}",
        ["Semangka"] = $"in Area 1\ncan wait\nwhen seen Enam Koper\n{Said}",
        ["Indra Hangout1"] = $"when called\n{Said}",
        ["Angga Hangout1"] = $"when called\n{Said}",
        ["Azril Hangout1"] = $"when called\nwhen seen Enam Koper\n{Said}",
        ["Reza Wedding"] = $"when called\nin Area 2\n{Said}",
    };

    private readonly ContentCopy _content = new();
    private readonly QuietStage _quiet;

    public CutsceneSystemTests()
    {
        foreach (string own in Directory.GetFiles(Path.Combine(_content.Folder, "cutscenes"), "*.scene")) File.Delete(own);
        foreach ((string name, string script) in s_scripts)
        {
            File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", name + ".scene"), script);
        }
        _quiet = new QuietStage(content: _content.Folder);
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone") && !GLOBAL.App.IsInFlow);
        Scenes.IsStoryEnabled = true;
    }

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    public void Dispose()
    {
        _quiet.EndWell();
        _content.Dispose();
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("see Pulang", "")] // they play in another place
    [InlineData("see Pulang, go", "Utang, Cermin")]
    [InlineData("see Pulang, see Utang, go", "Cermin")]
    [InlineData("see Telur Dadar, go", "Telur Dadar")] // repeats every time
    [InlineData("ask Indra Hangout1, ask Angga Hangout1, ask Azril Hangout1", "Angga Hangout1, Indra Hangout1")]
    [InlineData("see Pulang, go, ask Indra Hangout1", "Utang, Cermin, Indra Hangout1")]
    [InlineData("see Pulang, see Enam Koper, go, ask Indra Hangout1", "Utang, Cermin, Indra Hangout1, Semangka")] // can wait
    [InlineData("see Indra Hangout1, ask Indra Hangout1", "")]
    [InlineData("see Pulang, go, force Azril Hangout1, force Angga Hangout1", "Azril Hangout1, Angga Hangout1, Utang, Cermin")]
    [InlineData("see Pulang, go, force Azril Hangout1, force Reza Wedding", "Azril Hangout1, Utang, Cermin")] // waits for its place
    [InlineData("see Indra Hangout1, force Indra Hangout1", "Indra Hangout1")]
    [InlineData("ask Azril Hangout1, force Azril Hangout1", "")]
    [InlineData("force Indra Hangout1, live without", "")]
    public void Waiting_cutscenes_play_in_order_of_priority(string before, string expected)
    {
        foreach (string step in before.Split(", "))
        {
            CutsceneGraph? scene = _quiet.Stage.Content.Find<CutsceneGraph>(step[(step.IndexOf(' ') + 1)..]);
            switch (step.Split(' ')[0])
            {
                case "see": Scenes.SetComplete(scene!, Date.Now); break;
                case "ask": Scenes.RegisterToPlay(scene!); break;
                case "force": Scenes.RegisterForceNext(scene!); break;
                case "go": GoToLane(); break;
                case "live": Scenes.IsStoryEnabled = false; break;
            }
        }

        List<string> played = [];
        while (Scenes.PrepareNext())
        {
            Run(Scenes.PlayQueued());
            played.Add($"{Assert.Single(Scenes.PlayedThisRun)}");
        }

        Assert.Equal(expected, string.Join(", ", played));
        Assert.Equal((false, false), (Scenes.IsPlaying, Scenes.ScreenImage.Object.IsActive));
    }

    [Fact]
    public void Cutscene_raises_start_and_end_events_and_unlocks_its_villagers_and_places()
    {
        List<string> told = [];
        Scenes.CutsceneStarted += () => told.Add($"started {Scenes.IsPlaying}");
        Scenes.CutsceneEnded += () => told.Add($"ended {Scenes.IsPlaying}");
        EVENT.Register<CutscenePlayEvent>(play => told.Add($"{play.graph} begins"));
        EVENT.Register<CutsceneCompleteEvent>(play => told.Add($"{play.graph} seen {Scenes.IsComplete(play.graph)}"));
        IActor indra = SystemLocator.ActorSystem.FindActor(_quiet.Stage.Content.Get<ActorData>("Indra"))!;
        Assert.True(SystemLocator.ActorSystem.IsLocked(indra));

        Coroutine play = Scenes.DirectPlay(_quiet.Stage.Content.Get<CutsceneGraph>("Cermin"));
        _quiet.StepUntil(() => play.IsDone);

        Assert.Equal(["started True", "Cermin begins", "Cermin seen True", "ended False"], told);
        Assert.Equal(Place("Area 1"), GLOBAL.CurrentScene); // the place of the cutscene
        Assert.False(SystemLocator.ActorSystem.IsLocked(indra) || SystemLocator.EnvironmentSystem.IsLocked(Place("Area 4")));
        Assert.True(SystemLocator.RelationSystem.Records[indra].HasMet);
        Assert.True(_quiet.Has("phone") && SystemLocator.InputService.Enabled && SystemLocator.GameClock.IsRunning);
    }

    [Fact]
    public void Save_contains_seen_and_waiting_cutscenes()
    {
        Scenes.SetComplete(_quiet.Stage.Content.Get<CutsceneGraph>("Utang"), new Date(3, Month.Feb, 1));
        Scenes.RegisterToPlay(_quiet.Stage.Content.Get<CutsceneGraph>("Indra Hangout1")); // behind the first meetings with the bachelors
        JsonNode saved = JsonSerializer.SerializeToNode(Scenes.Save())!;
        Assert.Equal("""{"id":7,"isComplete":true,"dateComplete":{"date":3,"month":1,"year":1}}""", saved["cutscenes"]![6]!.ToJsonString());
        Assert.Equal("[100,200,300,400,101]", saved["registerPlayCutscene"]!.ToJsonString());
        saved["registerPlayCutscene"] = new JsonArray(7, 101, 9999);

        Scenes.NewGame();
        SkippedSaveData skipped = Scenes.Load(saved);

        Assert.Equal(new Date(3, Month.Feb, 1), Scenes.DateCompleted(_quiet.Stage.Content.Get<CutsceneGraph>("Utang")));
        Assert.Equal("[101]", JsonSerializer.SerializeToNode(Scenes.Save())!["registerPlayCutscene"]!.ToJsonString());
        Assert.NotEmpty(skipped.Parts);
    }

    [Fact]
    public void Wedding_takes_place_on_Sunday_before_all_other_cutscenes()
    {
        CutsceneGraph wedding = _quiet.Stage.Content.Get<CutsceneGraph>("Reza Wedding");
        JsonNode saved = JsonSerializer.SerializeToNode(SystemLocator.PlayerSystem.Save())!;
        saved["weddingCutsceneID"] = wedding.id;
        SystemLocator.PlayerSystem.Load(saved);
        Vector2 bed = GLOBAL.Player.Position;
        List<string> played = [];
        EVENT.Register<CutsceneCompleteEvent>(play => played.Add($"{play.graph} on {Date.Now.GetWeekday()}"));

        for (int nights = 0; GLOBAL.WeddingCutscene is not null && nights < 8; nights++)
        {
            if (Date.Now.GetWeekday() == Weekday.Sat) Scenes.RegisterForceNext(_quiet.Stage.Content.Get<CutsceneGraph>("Azril Hangout1"));
            _quiet.StepUntil(GLOBAL.App.ToNextDay);
            _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);
        }

        Assert.Equal(["Reza Wedding on Sun", "Azril Hangout1 on Mon"], played); // the wedding takes all Sunday
        Assert.Equal((Weekday.Mon, bed), (Date.Now.GetWeekday(), GLOBAL.Player.Position));
    }

    private SceneData Place(string name) => _quiet.Stage.Content.Get<SceneData>("so_Scene - " + name);

    private void GoToLane()
    {
        Scenes.IsStoryEnabled = false;
        GLOBAL.App.LoadArea(Place("Area 1"));
        _quiet.StepUntil(() => !GLOBAL.App.IsInFlow);
        Scenes.IsStoryEnabled = true;
    }

    private void Run(IEnumerator steps)
    {
        RoutineInstance routine = RoutineRunner.Run(steps, "test");
        _quiet.StepUntil(() => routine.IsComplete);
    }
}
