using System.Collections;
using core;
using cutscene;
using flows;
using gameEvent;
using time;

namespace rules.tests;

/// <summary>Rules that depend on the cutscene system.</summary>
public sealed class CutsceneRuleTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly TestCutsceneSystem _cutsceneSystem = new();

    public CutsceneRuleTests() => EVENT.Create();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public async Task Cutscene_counts_as_just_seen_if_played_in_the_current_run()
    {
        await _testStage.Stage.Content.Kind<CutsceneGraph>("cutscenes").Load();
        CutsceneGraph cutscene = _testStage.Stage.Content.Get<CutsceneGraph>("Pulang");
        var rule = new CutsceneCompleteRelativeTime(CompleteType.CurrentFrame, cutscene);
        Start(_cutsceneSystem, new CutsceneSystem());
        SystemLocator.CutsceneSystem.SetComplete(cutscene, Date.DayOne);
        // The cutscene is complete by date, but the list of this run is still empty.
        Assert.False(rule.Evaluate());

        _cutsceneSystem.Played.Add(cutscene);
        Assert.True(rule.Evaluate());
    }

    private static void Start(params IGameSystem[] systems)
    {
        // Steps the enumerator to its end without waiting on what it yields.
        for (IEnumerator start = SystemRegistry.Initialize(systems); start.MoveNext();) { }
    }

    private sealed class TestCutsceneSystem : IGameSystem, ICutsceneSystem
    {
        public List<CutsceneGraph> Played { get; } = [];
        /// <summary>
        /// Hands out the live list, so later additions reach the rule.
        /// </summary>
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
