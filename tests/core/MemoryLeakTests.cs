/*
 * Finds leaks by comparing counts of live objects before and after repeating the same actions.
 * Each test performs one round first, so that whatever is created once and kept is already part of
 * the baseline. The rounds must end in the same state, or the counts would differ without a leak.
 */
using environment;
using flows;
using screens;
using time;
using userInterface;

namespace core.tests;

/// <summary>Memory leaks: no objects may remain from earlier games or visits to places.</summary>
public sealed class MemoryLeakTests : IDisposable
{
    // Types whose count varies by chance: people who walk behind the menu, and pictures that are cached at their first use.
    private static readonly string[] s_varyingTypes = ["screens.Stroll", "engine.Drawing", "engine.PictureLoader"];

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Ten_games_begun_and_left_leave_no_objects_behind()
    {
        Booting.Start(_testStage.Stage);
        PlayAndQuit();
        IReadOnlyDictionary<string, int> before = LiveObjectCounter.CountAll();

        // With the round before the baseline these make ten games. One object left behind per game
        // shows up as an increase of 9.
        for (int games = 0; games < 9; games++) PlayAndQuit();

        Assert.Empty(IncreaseSince(before));
    }

    [Fact]
    public void Repeated_visits_to_places_leave_no_objects_behind()
    {
        _testStage.StartProgram();
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.IsInVillage);
        // Stopped before the baseline, so that passing game time does not change the counts
        // between rounds.
        SystemLocator.GameClock.Stop();
        VisitPlaces();
        IReadOnlyDictionary<string, int> before = LiveObjectCounter.CountAll();
        for (int i = 0; i < 3; i++) VisitPlaces();

        Assert.Empty(IncreaseSince(before));

        void VisitPlaces()
        {
            foreach (string place in (string[])["Area 1", "Warteg", "Kebun Rumah Ibu", "Rumah Ibu"])
            {
                _testStage.TravelTo(_testStage.Stage.Content.Get<SceneData>(place));
                _testStage.Play(seconds: 2);
            }
        }
    }

    /// <summary>
    /// Reports only growth; a kind absent from the baseline counts from 0. Varying types match by
    /// prefix, which also covers the listeners they declare.
    /// </summary>
    private static IEnumerable<string> IncreaseSince(IReadOnlyDictionary<string, int> before) =>
        from kind in LiveObjectCounter.CountAll()
        let increase = kind.Value - before.GetValueOrDefault(kind.Key)
        where increase > 0 && !Array.Exists(s_varyingTypes, name => kind.Key.StartsWith(name, StringComparison.Ordinal))
        select $"{increase} more {kind.Key}";

    /// <summary>Begins a game, opens each panel once, and returns to the main menu.</summary>
    private void PlayAndQuit()
    {
        _testStage.StepUntil(() => _testStage.IsInMainMenu);
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.IsInVillage);
        _testStage.Play(seconds: 3);
        // Taken from the registered panels, so a new one is tested without a change here.
        foreach (Type panel in ViewFactories.Panels.Keys)
        {
            UISystem.Panels.Push(panel);
            _testStage.Step();
            UISystem.Panels.Pop();
        }
        GLOBAL.App.ToMainMenu();
        _testStage.StepUntil(() => _testStage.IsInMainMenu);
        // Both counts follow the same two seconds in the menu.
        _testStage.Play(seconds: 2);
    }
}
