/*
 * Checks how long a version notice stays closed to the player: a beta notice locks its close
 * button behind a five-second countdown, an update notice does not. xUnit builds a new instance
 * for each test, so the constructor sets up the systems afresh and Dispose reports errors that the
 * stage collected. Tests move time only through Play.
 */
using core;
using flows;
using gameEvent;
using online;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class PopUpVersionUpdateTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public PopUpVersionUpdateTests()
    {
        EVENT.Create();
        WebServices.Open(_testStage.Stage.Platform);
        RoutineRunner.Run(SystemRegistry.Initialize([ViewFactories.CreateSystem()]), "start");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Beta_notice_can_be_closed_after_five_seconds()
    {
        PopUpVersionUpdate popUp = UISystem.GetPopUp<PopUpVersionUpdate>();
        popUp.Set("1.4.0", isUpdate: false);
        _testStage.Play(seconds: 4.9f);
        Assert.False(_testStage.CanUse("close"));

        // 4.9 + 0.2 = 5.1 seconds have now passed, just beyond the limit.
        _testStage.Play(seconds: 0.2f);
        new InputSimulator(_testStage).PressKeys(Key.Escape);
        Assert.False(popUp.IsOpen);
    }

    [Fact]
    public void Second_beta_notice_restarts_the_countdown()
    {
        PopUpVersionUpdate popUp = UISystem.GetPopUp<PopUpVersionUpdate>();
        popUp.Set("1.4.0", isUpdate: false);
        _testStage.Play(seconds: 3.4f);
        // The label rounds up, so it reads 2 and not 1.
        Assert.Equal("2", Countdown()); // 1.6 seconds are left

        popUp.Set("1.4.1", isUpdate: false);
        // Without a restart the label would still show 2.
        Assert.Equal("5", Countdown());
    }

    [Fact]
    public void Update_notice_can_be_closed_at_once()
    {

        UISystem.GetPopUp<PopUpVersionUpdate>().Set("1.4.2b", isUpdate: true);
        _testStage.Play(seconds: 0.2f);
        Assert.True(_testStage.CanUse("close"));
    }

    private string Countdown() => ((Label)_testStage.Stage.Canvases.Find("countdown")!).Text;
}
