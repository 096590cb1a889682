using engine.tests;
using environment;
using flows;
using screens;
using time;
using userInterface;

namespace core.tests;

/// <summary>Memory leaks: no objects may remain from earlier games or visits to places.</summary>
public sealed class ManyLivesTests : IDisposable
{
    // Types whose count varies by chance: people who walk behind the menu, and pictures that are cached at their first use.
    private static readonly string[] s_byChance = ["screens.Stroll", "engine.Drawing", "engine.PictureLoader"];

    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Ten_games_begun_and_left_leave_no_objects_behind()
    {
        Booting.Start(_quiet.Stage);
        Live();
        IReadOnlyDictionary<string, int> before = Census.Take();

        for (int lives = 0; lives < 9; lives++) Live();

        Assert.Empty(MoreThan(before));
    }

    [Fact]
    public void Repeated_scene_changes_leave_no_extra_listeners()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone"));
        SystemLocator.GameClock.Stop();
        GoRound();
        IReadOnlyDictionary<string, int> before = Census.Take();
        for (int i = 0; i < 3; i++) GoRound();

        Assert.Empty(MoreThan(before));

        void GoRound()
        {
            foreach (string place in (string[])["Area 1", "Warteg", "Kebun Rumah Ibu", "Rumah Ibu"])
            {
                SceneData goal = _quiet.Stage.Content.Get<SceneData>("so_Scene - " + place);
                _quiet.StepUntil(() => GLOBAL.App.FastTravel(goal));
                _quiet.StepUntil(() => GLOBAL.CurrentScene == goal && !GLOBAL.App.IsInFlow);
                _quiet.Play(seconds: 2);
            }
        }
    }

    private static IEnumerable<string> MoreThan(IReadOnlyDictionary<string, int> before) =>
        from kind in Census.Take()
        let more = kind.Value - before.GetValueOrDefault(kind.Key)
        where more > 0 && !Array.Exists(s_byChance, name => kind.Key.StartsWith(name, StringComparison.Ordinal))
        select $"{more} more {kind.Key}";

    /// <summary>Begins a game, opens each panel once, and returns to the main menu.</summary>
    private void Live()
    {
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone"));
        _quiet.Play(seconds: 3);
        foreach (Type panel in ViewTemplates.Panels.Keys)
        {
            UISystem.Panels.Push(panel);
            _quiet.Step();
            UISystem.Panels.Pop();
        }
        GLOBAL.App.ToMainMenu();
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        _quiet.Play(seconds: 2);
    }
}
