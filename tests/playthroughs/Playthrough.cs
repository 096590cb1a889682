using System.Text.Json;
using System.Text.RegularExpressions;
using actor;
using core;
using cutscene;
using journeys;
using time;

namespace playthroughs;

/// <summary>A new game, played from day to day by a simulated player. The diary is written to the test output.</summary>
public sealed class Life : IDisposable
{
    private readonly Play _play;
    private Newcomer _player = null!;

    /// <param name="content">Folder of the content, or null for the game's own.</param>
    /// <param name="menuSeconds">Time spent in the main menu before the game begins.</param>
    public Life(string? content = null, float menuSeconds = 0)
    {
        _play = new Play(seed: 1, content).WithStory();
        _play.Wait(menuSeconds);
        StartGame();
    }

    public Habit Habit { get; init; } = Habit.Usual;

    /// <summary>Names of the bachelors that the player likes, the favourite first.</summary>
    public IReadOnlyList<string> Men { get; private set; } = [];

    public Newcomer Begin(params string[] men)
    {
        Men = men;
        return _player = new Newcomer(_play, men) { Habit = Habit };
    }

    /// <summary>Returns to the main menu, and begins a new game.</summary>
    public void BeginAnew()
    {
        WriteDiary();
        _play.WaitUntil(GLOBAL.App.ToMainMenu);
        StartGame();
    }

    /// <summary>Saves the game, restarts the program, and loads the save.</summary>
    public void Restart()
    {
        WriteDiary();
        _play.Save("Local_0").Restart().WithStory().Load("Local_0");
        _player = new Newcomer(_play, [.. Men]) { Habit = Habit };
    }

    /// <summary>Plays usual days until this condition holds.</summary>
    /// <param name="isOver">Checked each evening, before bedtime.</param>
    /// <param name="lastDay">The condition must hold on this day at the latest.</param>
    public void LiveUntil(Func<bool> isOver, int lastDay) => LiveUntil(isOver, lastDay, _player.SpendDay);

    /// <summary>Plays days of the given kind until this condition holds.</summary>
    public void LiveUntil(Func<bool> isOver, int lastDay, Action spendDay)
    {
        for (spendDay(); !isOver(); spendDay())
        {
            Assert.True(Date.Now.GetDayOfStory() < lastDay, "The condition was not met by the last day.");
            _player.Errands.Sleep();
        }
    }

    /// <summary>
    /// Plays until the wedding, and asserts that each goal is reached within these days. Day 7 is the first Sunday.
    /// </summary>
    /// <param name="man">Name of the bachelor to marry.</param>
    /// <param name="debt">First and last day on which the debt may be paid.</param>
    /// <param name="house">First and last day on which the house may be bought.</param>
    /// <param name="wedding">Last day for the wedding.</param>
    /// <param name="silence">Largest number of consecutive days without a new cutscene.</param>
    public void LiveToWeddingWith(string man, Range debt, Range house, int wedding, int silence)
    {
        Begin(man);
        LiveUntil(static () => GLOBAL.Husband is not null, lastDay: wedding);

        Assert.Equal(man, GLOBAL.Husband?.name);
        Assert.InRange(DayOf("Lunas"), debt.Start.Value, debt.End.Value);
        Assert.InRange(DayOf("Kunci Biru"), house.Start.Value, house.End.Value);
        Assert.True(HasSeen("Latihan Pulang") && HasSeen("Jam Empat Kurang"), "Cutscenes before the wedding are missing.");

        var calendar = new Calendar(_play.Stage.Content);
        calendar.Write($"{man}.txt");
        Assert.InRange(calendar.LongestSilence(since: 9, until: DayOf($"{man} Wedding")), 0, silence);
    }

    public bool HasSeen(string scene) => SystemLocator.CutsceneSystem.IsComplete(Find(scene));

    /// <summary>Day of the story on which the cutscene was played.</summary>
    public int DayOf(string scene) => SystemLocator.CutsceneSystem.DateCompleted(Find(scene))!.Value.GetDayOfStory();

    /// <summary>
    /// The next random number, and everything that a save would hold, except the time of saving and the random number of the
    /// playthrough.
    /// </summary>
    public string Fate => _play.Stage.Random.Range(0, int.MaxValue)
        + Regex.Replace(JsonSerializer.Serialize(SystemRegistry.Snapshot()), "\"lastSave\":\"[^\"]*\"|\"life\":-?\\d+", "");

    public void Dispose()
    {
        WriteDiary();
        _play.Dispose();
    }

    private void StartGame() => _play.Tap("newGame").Type("Ayu").Tap("ok").WaitUntil(static () => GLOBAL.IsScenePlaying);
    private void WriteDiary() => TestContext.Current.TestOutputHelper?.WriteLine(string.Join('\n', _player.Diary));
    private CutsceneGraph Find(string scene) => _play.Stage.Content.Get<CutsceneGraph>(scene);
}
