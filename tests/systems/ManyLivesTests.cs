using engine.tests;
using environment;
using flows;
using screens;
using time;
using userInterface;

namespace core.tests;

/// <summary>She begins anew as often as she likes.</summary>
public sealed class ManyLivesTests : IDisposable
{
    // In the menu people set out when they like, and a picture stays from the first time that somebody needs it.
    private static readonly string[] s_byChance = ["screens.Stroll", "engine.Drawing", "engine.PictureFolder"];

    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Ten_lives_begun_and_left_leave_nobody_and_nothing_behind()
    {
        Booting.Start(_quiet.Stage);
        Live();
        IReadOnlyDictionary<string, int> before = Census.Take();

        for (int lives = 0; lives < 9; lives++) Live();

        Assert.Empty(MoreThan(before));
    }

    [Fact]
    public void However_often_she_comes_and_goes_nobody_listens_twice()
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

    /// <summary>She looks at each panel once.</summary>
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
