using core;
using engine.tests;
using flows;

namespace player.tests;

public sealed class StatUpNotifTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Skill_gain_is_shown_before_the_level_up()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone") && !GLOBAL.App.IsInFlow);

        StatUpNotif.Teach(SkillType.Cooking, 120);
        _quiet.Play(seconds: 3.5f);
        Assert.Equal("<sprite=2>Memasak +120", OverHead);
        _quiet.Play(seconds: 3);
        Assert.Equal("<sprite=2>Memasak UP!", OverHead);

        _quiet.Play(seconds: 1);
        Assert.DoesNotContain(_quiet.Stage.Persistent.Roots, static thing => thing.Name == nameof(StatUpNotif));
    }

    private string OverHead => ((Label)_quiet.Stage.Canvases.Find("overHead")!).Text;
}
