using System.Collections;
using engine.tests;

namespace tovarine.util.tests;

public sealed class RunnerTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly List<string> _told = [];

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Coroutine_continues_when_the_scene_is_unloaded()
    {
        Scene street = _quiet.Stage.AddScene("street");
        _quiet.Stage.Activate(street);

        RoutineInstance walk = RoutineRunner.Run(Walk(), "walk");
        street.Unload();
        Assert.False(walk.IsComplete);
        _quiet.Play(seconds: 1.1f);

        Assert.Equal(["sets out", "arrives"], _told);
        Assert.True(walk.IsComplete);
        Assert.Empty(_quiet.Stage.Persistent.Roots);
    }

    [Fact]
    public void Cancelled_or_failed_coroutine_is_complete_and_leaves_no_object()
    {
        static IEnumerator Fall()
        {
            yield return null;
            throw new InvalidOperationException("a banana skin");
        }
        RoutineInstance cancelled = RoutineRunner.Run(Walk(), "walk");
        RoutineInstance failed = RoutineRunner.Run(Fall(), "run home");

        cancelled.Cancel();
        _quiet.Play(seconds: 1.1f);

        Assert.Equal(["sets out"], _told);
        Assert.True(cancelled.IsComplete && failed.IsComplete);
        Assert.Contains("run home", Assert.Single(_quiet.Faults).Text);
        Assert.Empty(_quiet.Stage.Persistent.Roots);
    }

    [Fact]
    public void Old_handle_cannot_cancel_a_newer_coroutine()
    {
        RoutineInstance yesterday = RoutineRunner.Run(Walk(), "walk");
        yesterday.Cancel();
        RoutineInstance today = RoutineRunner.Run(Walk(), "walk");

        yesterday.Cancel();
        _quiet.Play(seconds: 1.1f);

        Assert.Equal(["sets out", "sets out", "arrives"], _told);
        Assert.True(today.IsComplete);
    }

    [Fact]
    public void Update_action_runs_each_frame_until_its_stop_condition_holds()
    {
        int frames = 0;
        UpdateRunner.Run(() => frames++, () => frames == 3, () => _told.Add($"after {frames}"), "clock");
        UpdateRunner.Run(() => _told.Add("never"), () => true, () => _told.Add("at once"), "stopped clock");

        _quiet.Play(seconds: 1);

        Assert.Equal(["at once", "after 3"], _told);
        Assert.Empty(_quiet.Stage.Persistent.Roots);
    }

    [Fact]
    public void A_released_update_ends_without_its_end_action()
    {
        UpdateInstance? clock = null;
        clock = UpdateRunner.Run(() => { _told.Add("tick"); clock!.Release(); }, () => _told.Count == 1, () => _told.Add("never"), "clock");

        _quiet.Play(seconds: 1);
        clock.Release();

        Assert.Equal(["tick"], _told);
    }

    private IEnumerator Walk()
    {
        _told.Add("sets out");
        yield return Yields.OneSecond;
        _told.Add("arrives");
    }
}
