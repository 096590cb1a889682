using core;
using engine.tests;
using flows;
using gameEvent;
using online;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class PopUpVersionUpdateTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public PopUpVersionUpdateTests()
    {
        EVENT.Create();
        WebServices.Open(_quiet.Stage.Platform);
        RoutineRunner.Run(SystemRegistry.Initialize([ViewTemplates.CreateSystem()]), "start");
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Beta_notice_can_be_closed_after_five_seconds()
    {
        PopUpVersionUpdate popUp = UISystem.GetPopUp<PopUpVersionUpdate>();
        popUp.Set("1.4.0", isUpdate: false);
        _quiet.Play(seconds: 3.4f);
        Assert.Equal("2", Number());

        popUp.Set("1.4.1", isUpdate: false); // restarts the countdown
        Assert.Equal("5", Number());
        _quiet.Play(seconds: 4.9f);
        Assert.False(_quiet.Has("close"));
        _quiet.Play(seconds: 0.2f);
        Assert.Equal("0", Number());

        new Hand(_quiet).Strike(Key.Escape);
        Assert.False(popUp.IsOpen);

        popUp.Set("1.4.2b", isUpdate: true);
        _quiet.Play(seconds: 0.2f);
        Assert.True(_quiet.Has("close"));
    }

    private string Number() => ((Label)_quiet.Stage.Canvases.Find("countdown")!).Text;
}
