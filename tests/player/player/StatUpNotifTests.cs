/*
 * Plays a new game up to the village, adds skill experience through StatUpNotif and reads the text
 * above the player character as time passes.
 */
using core;

namespace player.tests;

public sealed class StatUpNotifTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Skill_gain_is_shown_before_the_level_up()
    {
        const string cooking = "<sprite=2>Memasak"; // with its icon
        _testStage.StartProgram();
        GLOBAL.App.PlayNewGame("Ayu");
        // The notices need a player character in the village, and the opening flow must be over.
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);

        // Exactly the first threshold, so the gain of 100 also brings a level.
        StatUpNotif.AddExpAndNotify(SkillType.Cooking, LevelProgress.LevelThresholds[0]);
        _testStage.Play(seconds: 3.5f); // the gain is shown after 3 seconds
        Assert.Equal($"{cooking} +100", FloatingText);
        // Times add up: 3.5 seconds so far and 3 more make 6.5, just past the second notice.
        _testStage.Play(seconds: 3); // the new level after 6
        Assert.Equal($"{cooking} UP!", FloatingText);

        _testStage.Play(seconds: 1); // both notifiers remove themselves
        Assert.DoesNotContain(_testStage.Stage.Persistent.Roots, static sceneObject => sceneObject.Name == nameof(StatUpNotif));
    }

    /// <summary>
    /// Searches anew on each access, so it gives the text shown at that moment.
    /// </summary>
    private string FloatingText => ((Label)_testStage.Stage.Canvases.Find("overHead")!).Text;
}
