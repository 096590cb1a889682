/*
 * Starts the program with a misspelt place, and checks that the capture timer, which watches the
 * quick start, gives up within a second and that one error names the place.
 */
namespace flows.tests;

public sealed class QuickStartTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Capture_gives_up_at_once_if_the_place_to_start_at_does_not_exist()
    {
        _testStage.StartProgram();
        QuickStart quickStart = _testStage.Stage.Persistent.Add("Quick start").Add(new QuickStart("Wartg", time: null));
        CaptureTimer captureTimer = _testStage.Stage.Persistent.Add("Capture timer").Add(new CaptureTimer(quickStart));
        _testStage.Play(seconds: 1);

        Assert.True(captureTimer.HasGivenUp);
        Assert.Contains("Wartg", Assert.Single(_testStage.LoggedErrors).Text);
        // Dispose checks for leftover errors, so the expected one is removed.
        _testStage.LoggedErrors.Clear();
    }
}
