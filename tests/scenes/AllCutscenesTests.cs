using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using player;
using time;

namespace scenes;

/// <summary>Plays every cutscene once with each answer, and once without an answer where there is a time limit.</summary>
public sealed class AllCutscenesTests : IDisposable
{
    // Longest time for one cutscene, in seconds of game time.
    private const int MaxSeconds = 900;

    // Enough coins and stat points for every answer.
    private const int Coins = 10_000, StatPoints = 1000;

    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly TutorialPlayer _tutorialPlayer;

    // Number of answers to the question on the screen, or 0 if there is none.
    private int _answerCount;
    private bool _hasTimeLimit;

    public AllCutscenesTests()
    {
        _tutorialPlayer = new TutorialPlayer(_driver.Stage, () => _driver.Wait(seconds: 1 / 60f));
        _driver.Stage.Persistent.Add("Music checker").Add(new CutsceneMusicChecker());
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, question) =>
        {
            _answerCount = question.Choices.Count;
            _hasTimeLimit = question.TimeLimit > 0;
        };
    }

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Every_cutscene_ends_with_every_answer()
    {
        CutsceneGraph[] cutscenes = [.. _driver.Stage.Content.All<CutsceneGraph>().Where(static cutscene => cutscene.Script is not null)];
        Assert.NotEmpty(cutscenes);
        foreach (CutsceneGraph cutscene in cutscenes)
        {
            DialogChoice[] questions = [.. cutscene.Script!.Parts.Values.SelectMany(NodesIn).OfType<DialogChoice>()];
            int answerCount = questions.Select(static question => question.Answers.Count).DefaultIfEmpty(1).Max();
            for (int answer = 0; answer < answerCount; answer++) PlayCutscene(cutscene, answer);
            if (questions.Any(static question => question.Seconds > 0)) PlayCutscene(cutscene, answer: null);
        }
    }

    private static IEnumerable<CutsceneNode> NodesIn(CutsceneNode node) => node.ChildNodes.SelectMany(NodesIn).Prepend(node);

    /// <summary>Plays a cutscene, and checks the state after it.</summary>
    /// <param name="cutscene">The cutscene.</param>
    /// <param name="answer">Index of the answer to each question, or null to let the time run out where there is a limit.</param>
    private void PlayCutscene(CutsceneGraph cutscene, int? answer)
    {
        foreach (InventorySlot slot in SystemLocator.InventorySystem.BagSlots) slot.Clear();
        GLOBAL.Player.SetCurrency(Currency.Money, Coins);
        foreach (StatType stat in Enum.GetValues<StatType>()) SystemLocator.StatSystem.AddStat(stat, StatPoints);
        Cutscenes.Clear();
        DemandExpiry.ExpireFor(cutscene);
        SystemLocator.GameClock.Set(Time._9AM, Date.Now);
        Time latest = Time.Now;
        Coroutine playback = Cutscenes.DirectPlay(cutscene);
        double deadline = _driver.Stage.Now + MaxSeconds;
        while (!playback.IsDone)
        {
            Assert.True(_driver.Stage.Now < deadline, $"{cutscene}, answer {answer}, is stuck in line {Cutscenes.Playback?.Line}.");
            bool mustAnswer = answer is not null || !_hasTimeLimit;
            if (_answerCount > 0 && mustAnswer) ChooseAnswer(answer ?? 0);
            else if (!_tutorialPlayer.MakeMove()) Continue();
            _driver.Wait(seconds: 0.2f);
            if (Time.Now.IsAfter(latest)) latest = Time.Now;
        }
        bool hasEnded = Cutscenes.IsComplete(cutscene) || Cutscenes.IsPostponed(cutscene);
        Assert.True(hasEnded, $"{cutscene}, answer {answer}, has not ended.");
        Assert.False(Time.Now.IsBefore(latest), $"{cutscene}, answer {answer}, sets the clock back from {latest} to {Time.Now}.");
        Assert.True(CanWalkAway(), $"{cutscene}, answer {answer}, leaves the player character stuck at {GLOBAL.Player.Position}.");
    }

    private static bool CanWalkAway()
    {
        Vector2 position = GLOBAL.Player.Position;
        PathGrid paths = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene)!;
        IEnumerable<WorldNpcActor> visibleVillagers =
            SystemLocator.ActorSystem.worldActors.Where(static villager => villager.SceneObject is not null);
        return paths.IsReachable(GLOBAL.CurrentScene.defaultSpawnPosition, position)
            && !visibleVillagers.Any(villager => Vector2.Distance(villager.Position, position) < 1);
    }

    private void ChooseAnswer(int answer)
    {
        _driver.Wait(seconds: 0.4f).PressKeys(Key.D1 + Math.Min(answer, _answerCount - 1));
        _answerCount = 0;
    }

    /// <summary>Completes a task that needs walking, or presses Enter.</summary>
    private void Continue()
    {
        if (_driver.Stage.Canvases.Find("task") is not null && !GLOBAL.App.BlocksPlayer) Cutscenes.Playback?.IsTaskSkipped = true;
        else _driver.PressKeys(Key.Enter);
    }
}
