/*
 * Checks that a starting quest and a rule about just seen cutscenes find their answer in whichever
 * registered system offers it. The nested Storyteller fills both roles and records what reaches
 * it. Log lines are collected from the constructor on, so a test can also see what happens while
 * no such system is registered.
 */
using System.Collections;
using core;
using cutscene;
using engine.tests;
using flows;
using gameEvent;
using quest;
using time;

namespace rules.tests;

/// <summary>Whoever keeps her quests and plays her scenes is asked, as soon as there is somebody.</summary>
public sealed class StoryTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly List<string> _told = [];
    private readonly Storyteller _storyteller = new();

    public StoryTests()
    {
        EVENT.Create();
        _quiet.Stage.Log.Written += line => _told.Add(line.Text);
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void A_quest_is_asked_of_her()
    {
        var quest = new QuestData { name = "Ke Bank Pelundi", id = 1 };
        // Starts without any system, so the quest has nobody to go to. This must end in a log line
        // and not in an exception.
        Start();
        // Drops what the start itself has logged, so that the comparison below sees the quest's
        // line alone.
        _told.Clear();
        quest.Start();
        Assert.Equal(["Nobody keeps quests yet: Ke Bank Pelundi is not asked"], _told);

        Start(_storyteller);
        // The earlier attempt must not keep the same quest from being started now.
        quest.Start();
        Assert.Equal([quest], _storyteller.Quests);
    }

    [Fact]
    public async Task She_has_just_seen_what_was_played_in_one_go()
    {
        await _quiet.Stage.Content.Kind<CutsceneGraph>("cutscenes").Load();
        CutsceneGraph scene = _quiet.Stage.Content.Get<CutsceneGraph>("Pulang");
        var rule = new CutsceneCompleteRelativeTime(CompleteType.CurrentFrame, scene);
        Start(_storyteller, new CutsceneSystem());
        SystemLocator.CutsceneSystem.SetComplete(scene, Date.DayOne);
        // A completion date is not enough; the rule waits for the list of this run.
        Assert.False(rule.Evaluate());

        _storyteller.Played.Add(scene);
        Assert.True(rule.Evaluate());
    }

    private static void Start(params IGameSystem[] systems)
    {
        // Runs the start to its end, ignoring the yielded values.
        for (IEnumerator start = SystemRegistry.Initialize(systems); start.MoveNext();) { }
    }

    private sealed class Storyteller : IGameSystem, IQuestSystem, ICutsceneSystem
    {
        public List<QuestData> Quests { get; } = [];
        public List<CutsceneGraph> Played { get; } = [];
        public IReadOnlyList<CutsceneGraph> PlayedThisRun => Played;
        public bool IsPlaying => false;
        public string Alias => "Storyteller";

        public IEnumerator Initialize()
        {
            yield break;
        }

        public void StartQuest(QuestData quest) => Quests.Add(quest);
        public bool PrepareNext() => false;
        /// <summary>
        /// Reuses the empty enumerator, so playing ends at once.
        /// </summary>
        public IEnumerator PlayQueued() => Initialize();
    }
}
