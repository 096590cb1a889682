using System.Text.Json;
using System.Text.RegularExpressions;
using actor;
using core;
using cutscene;
using journeys;
using time;

namespace lives;

/// <summary>A new game in which she lives on from day to day. When it ends, a test tells what has happened in it.</summary>
public sealed class Life : IDisposable
{
    private readonly Play _play;
    private Newcomer _she = null!;

    /// <param name="content">A folder with other content than the game's own.</param>
    /// <param name="menuSeconds">How long she looks at the menu before she begins.</param>
    public Life(string? content = null, float menuSeconds = 0)
    {
        _play = new Play(seed: 1, content).WithStory();
        _play.Wait(menuSeconds);
        ComeHome();
    }

    public Habit Habit { get; init; } = Habit.Usual;

    /// <summary>Whom she likes, the dearest first.</summary>
    public IReadOnlyList<string> Men { get; private set; } = [];

    public Newcomer Begin(params string[] men)
    {
        Men = men;
        return _she = new Newcomer(_play, men) { Habit = Habit };
    }

    /// <summary>Leaves this life, and begins another one.</summary>
    public void BeginAnew()
    {
        TellDiary();
        _play.WaitUntil(GLOBAL.App.ToMainMenu);
        ComeHome();
    }

    /// <summary>Saves, quits, and goes on from there.</summary>
    public void Restart()
    {
        TellDiary();
        _play.Save("Local_0").Restart().WithStory().Load("Local_0");
        _she = new Newcomer(_play, [.. Men]) { Habit = Habit };
    }

    /// <summary>Lets her live as people do until this holds.</summary>
    /// <param name="isOver">Asked each evening, before she goes to bed.</param>
    /// <param name="lastDay">By then it must hold.</param>
    public void LiveUntil(Func<bool> isOver, int lastDay) => LiveUntil(isOver, lastDay, _she.SpendDay);

    /// <summary>The same with days of another kind.</summary>
    public void LiveUntil(Func<bool> isOver, int lastDay, Action spendDay)
    {
        for (spendDay(); !isOver(); spendDay())
        {
            Assert.True(Date.Now.GetDayOfStory() < lastDay, "It takes too long.");
            _she.Errands.Sleep();
        }
    }

    /// <summary>She pays the debt, buys a house and marries him, each in its time. The first Sunday is the seventh day.</summary>
    /// <param name="man">Whom she likes.</param>
    /// <param name="debt">The first and the last day on which she may pay it.</param>
    /// <param name="house">The same for her house.</param>
    /// <param name="wedding">By then she is married.</param>
    /// <param name="silence">On how many days in a row there may be nothing new.</param>
    public void LiveToWeddingWith(string man, Range debt, Range house, int wedding, int silence)
    {
        Begin(man);
        LiveUntil(static () => GLOBAL.Husband is not null, lastDay: wedding);

        Assert.Equal(man, GLOBAL.Husband?.name);
        Assert.InRange(DayOf("Lunas"), debt.Start.Value, debt.End.Value);
        Assert.InRange(DayOf("Kunci Biru"), house.Start.Value, house.End.Value);
        Assert.True(HasSeen("Latihan Pulang") && HasSeen("Jam Empat Kurang"), "She has married before all was ready.");

        var calendar = new Calendar(_play.Stage.Content);
        calendar.Write($"{man}.txt");
        Assert.InRange(calendar.LongestSilence(since: 9, until: DayOf($"{man} Wedding")), 0, silence);
    }

    public bool HasSeen(string scene) => SystemLocator.CutsceneSystem.IsComplete(Find(scene));

    /// <summary>The day of her story on which she has seen this.</summary>
    public int DayOf(string scene) => SystemLocator.CutsceneSystem.DateCompleted(Find(scene))!.Value.GetDayOfStory();

    /// <summary>What chance brings next, and all that a save would hold but the moment at which it is written.</summary>
    public string Fate => _play.Stage.Chance.Range(0, int.MaxValue)
        + Regex.Replace(JsonSerializer.Serialize(SystemRegistry.Snapshot()), "\"lastSave\":\"[^\"]*\"", "");

    public void Dispose()
    {
        TellDiary();
        _play.Dispose();
    }

    private void ComeHome() => _play.Tap("newGame").Type("Ayu").Tap("ok").WaitUntil(static () => GLOBAL.IsScenePlaying);
    private void TellDiary() => TestContext.Current.TestOutputHelper?.WriteLine(string.Join('\n', _she.Diary));
    private CutsceneGraph Find(string scene) => _play.Stage.Content.Get<CutsceneGraph>(scene);
}
