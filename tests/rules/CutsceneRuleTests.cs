using System.Collections;
using core;
using cutscene;
using engine.tests;
using flows;
using gameEvent;
using time;

namespace rules.tests;

/// <summary>Rules that depend on the cutscene system.</summary>
public sealed class StoryTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Storyteller _storyteller = new();

    public StoryTests() => EVENT.Create();

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public async Task Cutscene_counts_as_just_seen_if_played_in_the_current_run()
    {
        await _quiet.Stage.Content.Kind<CutsceneGraph>("cutscenes").Load();
        CutsceneGraph scene = _quiet.Stage.Content.Get<CutsceneGraph>("Pulang");
        var rule = new CutsceneCompleteRelativeTime(CompleteType.CurrentFrame, scene);
        Start(_storyteller, new CutsceneSystem());
        SystemLocator.CutsceneSystem.SetComplete(scene, Date.DayOne);
        Assert.False(rule.Evaluate());

        _storyteller.Played.Add(scene);
        Assert.True(rule.Evaluate());
    }

    private static void Start(params IGameSystem[] systems)
    {
        for (IEnumerator start = SystemRegistry.Initialize(systems); start.MoveNext();) { }
    }

    private sealed class Storyteller : IGameSystem, ICutsceneSystem
    {
        public List<CutsceneGraph> Played { get; } = [];
        public IReadOnlyList<CutsceneGraph> PlayedThisRun => Played;
        public bool IsPlaying => false;
        public string Alias => "Storyteller";

        public IEnumerator Initialize()
        {
            yield break;
        }

        public bool PrepareNext() => false;
        public IEnumerator PlayQueued() => Initialize();
    }
}
