using System.Text.Json;
using core;
using engine.tests;
using flows;
using gameEvent;
using save;
using time;

namespace rules.tests;

/// <summary>
/// A village in which nothing has happened yet, for all tests of a class: the game starts only once. It reads what authors write.
/// </summary>
public sealed class Village : IDisposable
{
    private readonly QuietStage _quiet = new();
    private ContentNames _names = null!;

    public Village()
    {
        // Whoever reads a file in a language of its own is given the names of the whole content.
        Content.Script<Reader>("facts", "json", static _ => new Reader(), (_, script) => _names = script.Names);
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
    }

    public Stage Stage => _quiet.Stage;
    public ContentStore Content => Stage.Content;

    /// <summary>Another life begins.</summary>
    public static void Begin()
    {
        EVENT.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        SystemRegistry.Load();
    }

    /// <summary>She steps into it, at her mother's.</summary>
    public void Enter()
    {
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone"));
    }

    /// <summary>She puts her life by, and goes on with it another day.</summary>
    public void GoOn()
    {
        string saved = JsonSerializer.Serialize(SystemRegistry.Snapshot());
        _quiet.StepUntil(GLOBAL.App.ToMainMenu);
        var file = new UserFile { playerName = "Ayu", systemData = JsonSerializer.Deserialize<SerializeData>(saved) };
        _quiet.StepUntil(() => GLOBAL.App.PlayFromSaveFile(file));
        _quiet.StepUntil(static () => SystemLocator.GameClock.IsRunning);
    }

    public void Play(float seconds) => _quiet.Play(seconds);

    /// <summary>Her time passes until this has happened.</summary>
    public void PlayUntil(Func<bool> done) => _quiet.StepUntil(done);

    public bool Holds(string condition) => Read<Rule>(condition).Evaluate();
    public T Read<T>(string words) => _names.Get<T>(words);

    public void Dispose() => _quiet.EndWell();

    private sealed class Reader;
}
