using System.Collections;
using engine.tests;

namespace tovarine.util.tests;

public sealed class RunnerTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Coroutine_continues_when_the_scene_is_unloaded()
    {
        Scene street = _testStage.Stage.AddScene("street");
        _testStage.Stage.Activate(street);

        RoutineInstance walk = RoutineRunner.Run(Walk(), "walk");
        street.Unload();
        Assert.False(walk.IsComplete);
        _testStage.Play(seconds: 1.1f);

        Assert.Equal(["sets out", "arrives"], _events);
        Assert.True(walk.IsComplete);
        Assert.Empty(_testStage.Stage.Persistent.Roots);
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
        _testStage.Play(seconds: 1.1f);

        Assert.Equal(["sets out"], _events);
        Assert.True(cancelled.IsComplete && failed.IsComplete);
        Assert.Contains("run home", Assert.Single(_testStage.LoggedErrors).Text);
        Assert.Empty(_testStage.Stage.Persistent.Roots);
    }

    [Fact]
    public void Old_handle_cannot_cancel_a_newer_coroutine()
    {
        RoutineInstance oldHandle = RoutineRunner.Run(Walk(), "walk");
        oldHandle.Cancel();
        RoutineInstance newHandle = RoutineRunner.Run(Walk(), "walk");

        oldHandle.Cancel();
        _testStage.Play(seconds: 1.1f);

        Assert.Equal(["sets out", "sets out", "arrives"], _events);
        Assert.True(newHandle.IsComplete);
    }

    [Fact]
    public void Update_action_runs_each_frame_until_its_stop_condition_holds()
    {
        int frames = 0;
        UpdateRunner.Run(() => frames++, () => frames == 3, () => _events.Add($"after {frames}"), "clock");
        UpdateRunner.Run(() => _events.Add("never"), () => true, () => _events.Add("at once"), "stopped clock");

        _testStage.Play(seconds: 1);

        Assert.Equal(["at once", "after 3"], _events);
        Assert.Empty(_testStage.Stage.Persistent.Roots);
    }

    [Fact]
    public void A_released_update_ends_without_its_end_action()
    {
        UpdateInstance? clock = null;
        clock = UpdateRunner.Run(TickOnce, stopTest: () => _events.Count == 1, onEnd: () => _events.Add("never"), "clock");

        _testStage.Play(seconds: 1);
        clock.Release();

        Assert.Equal(["tick"], _events);

        void TickOnce()
        {
            _events.Add("tick");
            clock!.Release();
        }
    }

    private IEnumerator Walk()
    {
        _events.Add("sets out");
        yield return Yields.OneSecond;
        _events.Add("arrives");
    }
}
