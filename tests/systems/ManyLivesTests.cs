using engine.tests;
using flows;
using screens;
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

        Assert.Empty(
            from kind in Census.Take()
            let more = kind.Value - before.GetValueOrDefault(kind.Key)
            where more > 0 && !Array.Exists(s_byChance, name => kind.Key.StartsWith(name, StringComparison.Ordinal))
            select $"{more} more {kind.Key}");
    }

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
