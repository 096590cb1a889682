using System.Text.Json;
using System.Text.RegularExpressions;
using actor;
using core;
using cutscene;
using time;

namespace playthroughs;

/// <summary>A new game, played from day to day by a simulated player. The diary is written to the test output.</summary>
public sealed class Playthrough : IDisposable
{
    private readonly GameDriver _driver;
    private SimulatedPlayer _player = null!;

    /// <param name="content">Folder of the content, or null for the game's own.</param>
    /// <param name="menuSeconds">Time spent in the main menu before the game begins.</param>
    public Playthrough(string? content = null, float menuSeconds = 0)
    {
        _driver = new GameDriver(seed: 1, content).EnableCutscenes();
        _driver.Wait(menuSeconds);
        StartGame();
    }

    public ActiveHours ActiveHours { get; init; } = ActiveHours.Default;

    /// <summary>Names of the bachelors that the player likes, the favourite first.</summary>
    public IReadOnlyList<string> Bachelors { get; private set; } = [];

    public SimulatedPlayer CreatePlayerWhoLikes(params string[] bachelors)
    {
        Bachelors = bachelors;
        return _player = new SimulatedPlayer(_driver, bachelors) { ActiveHours = ActiveHours };
    }

    /// <summary>Returns to the main menu, and begins a new game.</summary>
    public void StartOver()
    {
        WriteDiary();
        _driver.ReturnToMainMenu();
        StartGame();
    }

    /// <summary>Saves the game, restarts the program, and loads the save.</summary>
    public void SaveAndRestart()
    {
        WriteDiary();
        _driver.Save("Local_0").Restart().EnableCutscenes().Load("Local_0");
        _player = new SimulatedPlayer(_driver, [.. Bachelors]) { ActiveHours = ActiveHours };
    }

    /// <summary>Plays usual days until this condition holds.</summary>
    /// <param name="condition">Checked each evening, before bedtime.</param>
    /// <param name="lastDay">The condition must hold on this day at the latest.</param>
    public void PlayUntil(Func<bool> condition, int lastDay) => PlayUntil(condition, lastDay, _player.PlayDay);

    /// <summary>Plays days of the given kind until this condition holds.</summary>
    public void PlayUntil(Func<bool> condition, int lastDay, Action playDay)
    {
        for (playDay(); !condition(); playDay())
        {
            Assert.True(Date.Now.GetDayOfStory() < lastDay, "The condition was not met by the last day.");
            _player.Actions.Sleep();
        }
    }

    /// <summary>
    /// Plays until the wedding, and asserts that each goal is reached within these days. Day 7 is the first Sunday.
    /// </summary>
    /// <param name="bachelor">Name of the bachelor to marry.</param>
    /// <param name="debtDays">First and last day on which the debt may be paid.</param>
    /// <param name="houseDays">First and last day on which the house may be bought.</param>
    /// <param name="lastWeddingDay">Last day for the wedding.</param>
    /// <param name="maxDaysWithoutCutscene">Largest number of consecutive days without a new cutscene.</param>
    public void PlayUntilWedding(string bachelor, Range debtDays, Range houseDays, int lastWeddingDay, int maxDaysWithoutCutscene)
    {
        CreatePlayerWhoLikes(bachelor);
        PlayUntil(static () => GLOBAL.Husband is not null, lastDay: lastWeddingDay);

        Assert.Equal(bachelor, GLOBAL.Husband?.name);
        Assert.InRange(DayOf("Lunas"), debtDays.Start.Value, debtDays.End.Value);
        Assert.InRange(DayOf("Kunci Biru"), houseDays.Start.Value, houseDays.End.Value);
        Assert.True(HasSeen("Latihan Pulang") && HasSeen("Jam Empat Kurang"), "Cutscenes before the wedding are missing.");

        var cutsceneCalendar = new CutsceneCalendar(_driver.Stage.Content);
        cutsceneCalendar.Write($"{bachelor}.txt");
        Assert.InRange(cutsceneCalendar.MaxDaysWithoutCutscene(since: 9, until: DayOf($"{bachelor} Wedding")), 0, maxDaysWithoutCutscene);
    }

    public bool HasSeen(string cutscene) => SystemLocator.CutsceneSystem.IsComplete(Find(cutscene));

    /// <summary>Day of the story on which the cutscene was played.</summary>
    public int DayOf(string cutscene) => SystemLocator.CutsceneSystem.DateCompleted(Find(cutscene))!.Value.GetDayOfStory();

    /// <summary>
    /// Draws a random number, and returns it with everything that a save would hold, except the time of saving and the random
    /// number of the playthrough.
    /// </summary>
    public string TakeStateSnapshot() => _driver.Stage.Random.Range(0, int.MaxValue)
        + Regex.Replace(JsonSerializer.Serialize(SystemRegistry.Snapshot()), "\"lastSave\":\"[^\"]*\"|\"life\":-?\\d+", "");

    public void Dispose()
    {
        WriteDiary();
        _driver.Dispose();
    }

    private void StartGame() => _driver.Tap("newGame").Type("Ayu").Tap("ok").WaitUntil(static () => GLOBAL.IsScenePlaying);
    private void WriteDiary() => TestContext.Current.TestOutputHelper?.WriteLine(string.Join('\n', _player.Diary));
    private CutsceneGraph Find(string cutscene) => _driver.Stage.Content.Get<CutsceneGraph>(cutscene);
}
