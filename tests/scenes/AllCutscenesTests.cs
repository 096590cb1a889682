using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using journeys;
using player;
using quest;
using time;

namespace scenes;

/// <summary>Plays every cutscene once with each answer, and once without an answer where there is a time limit.</summary>
public sealed class EverySceneTests : IDisposable
{
    // Longest time for one cutscene, in seconds of game time.
    private const int Patience = 900;

    // Enough coins and stat points for every answer.
    private const int Purse = 10_000, Practice = 1000;

    private readonly Play _play = new Play(seed: 8).BeginGame();
    private readonly Pupil _pupil;
    private IReadOnlyList<string> _answers = [];
    private bool _canBeSilent;

    public EverySceneTests()
    {
        _pupil = new Pupil(_play.Stage, () => _play.Wait(seconds: 1 / 60f));
        _play.Stage.Persistent.Add("Ear").Add(new Ear());
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, asked) =>
            (_answers, _canBeSilent) = ([.. asked.Choices.Select(static choice => choice.Text)], asked.TimeLimit > 0);
    }

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Every_cutscene_ends_with_every_answer()
    {
        CutsceneGraph[] staged = [.. _play.Stage.Content.All<CutsceneGraph>().Where(static scene => scene.Script is not null)];
        Assert.NotEmpty(staged);
        foreach (CutsceneGraph scene in staged)
        {
            DialogChoice[] questions = [.. scene.Script!.Parts.Values.SelectMany(AllIn).OfType<DialogChoice>()];
            int ways = questions.Select(static asked => asked.Answers.Count).DefaultIfEmpty(1).Max();
            for (int answer = 0; answer < ways; answer++) Watch(scene, answer);
            if (questions.Any(static asked => asked.Seconds > 0)) Watch(scene, answer: null);
        }
    }

    private static IEnumerable<CutsceneNode> AllIn(CutsceneNode step) => step.ChildNodes.SelectMany(AllIn).Prepend(step);

    private void Watch(CutsceneGraph scene, int? answer)
    {
        foreach (InventorySlot slot in SystemLocator.InventorySystem.BagSlots) slot.Clear();
        GLOBAL.Player.SetCurrency(Currency.Money, Purse);
        foreach (StatType stat in Enum.GetValues<StatType>()) SystemLocator.StatSystem.AddStat(stat, Practice);
        Scenes.Clear();
        Forgetting.ForgetFor(scene);
        SystemLocator.GameClock.Set(Time._9AM, Date.Now);
        Time latest = Time.Now;
        Coroutine played = Scenes.DirectPlay(scene);
        for (double begun = _play.Stage.Now; !played.IsDone;)
        {
            Assert.True(_play.Stage.Now < begun + Patience, $"{scene}, answer {answer}, is stuck in line {Scenes.Playback?.Line}.");
            if (_answers is not [] && (answer is not null || !_canBeSilent)) Answer(answer ?? 0);
            else if (!_pupil.Act()) Continue();
            _play.Wait(seconds: 0.2f);
            if (Time.Now.IsAfter(latest)) latest = Time.Now;
        }
        bool isOver = Scenes.IsComplete(scene) || Scenes.IsPostponed(scene);
        Assert.True(isOver, $"{scene}, answer {answer}, has not ended.");
        Assert.False(Time.Now.IsBefore(latest), $"{scene}, answer {answer}, sets the clock back from {latest} to {Time.Now}.");
        Assert.True(CanWalkOn(), $"{scene}, answer {answer}, leaves the player character stuck at {GLOBAL.Player.Position}.");
    }

    private static bool CanWalkOn()
    {
        Vector2 her = GLOBAL.Player.Position;
        return SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)!.IsReachable(GLOBAL.CurrentScene.defaultSpawnPosition, her)
            && !SystemLocator.ActorSystem.worldActors.Any(one => one.SceneObject is not null && Vector2.Distance(one.Position, her) < 1);
    }

    private void Answer(int answer)
    {
        _play.Wait(seconds: 0.4f).Strike(Key.D1 + Math.Min(answer, _answers.Count - 1));
        _answers = [];
    }

    /// <summary>Completes a task that needs walking, or presses Enter.</summary>
    private void Continue()
    {
        if (_play.Stage.Canvases.Find("task") is not null && !GLOBAL.App.IsBusy) Scenes.Playback?.IsDoneForHer = true;
        else _play.Strike(Key.Enter);
    }
}
