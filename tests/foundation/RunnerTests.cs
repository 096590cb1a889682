/*
 * Checks coroutines and frame actions that are started from anywhere and don't belong to the
 * active scene. `RoutineRunner.Run` and `UpdateRunner.Run` return a handle that can end the work
 * early, and `_testStage.Play` lets time pass. The work writes to `_events`, which shows how far
 * it got. However it ends, it must leave no object behind, so several tests expect `Persistent` to
 * have no roots.
 */
using System.Collections;

namespace tovarine.util.tests;

public sealed class RunnerTests : IDisposable
{
    /// <summary>
    /// Must exceed the one second that `Walk` waits. Otherwise `arrives` would be missing even from
    /// a walk that works, and a canceled walk would prove nothing.
    /// </summary>
    private const float WalkSeconds = 1.1f; // a little longer than the walk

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
        _testStage.Play(WalkSeconds);

        Assert.Equal(["sets out", "arrives"], _events);
        Assert.True(walk.IsComplete);
        Assert.Empty(_testStage.Stage.Persistent.Roots);
    }

    [Fact]
    public void Canceled_coroutine_is_complete_and_leaves_no_object()
    {
        RoutineInstance walk = RoutineRunner.Run(Walk(), "walk");

        // `Run` has already executed the walk up to its first wait, so `sets out` is recorded
        // although no frame has been played.
        walk.Cancel();
        _testStage.Play(WalkSeconds);

        Assert.Equal(["sets out"], _events);
        Assert.True(walk.IsComplete);
        Assert.Empty(_testStage.Stage.Persistent.Roots);
    }

    [Fact]
    public void Failed_coroutine_is_complete_and_leaves_no_object()
    {
        RoutineInstance run = RoutineRunner.Run(Fall(), "run home");
        _testStage.Play(seconds: 0.1f);

        Assert.True(run.IsComplete);
        // The exception doesn't come out of `Play` but is logged, and the name given to `Run`
        // tells which coroutine failed.
        Assert.Contains("run home", Assert.Single(_testStage.LoggedErrors).Text);
        Assert.Empty(_testStage.Stage.Persistent.Roots);

        static IEnumerator Fall()
        {
            // Delays the failure by a frame, so it happens in `Play` and not within `Run`.
            yield return null;
            throw new InvalidOperationException("a banana skin");
        }
    }

    [Fact]
    public void Old_handle_cannot_cancel_a_newer_coroutine()
    {
        RoutineInstance oldHandle = RoutineRunner.Run(Walk(), "walk");
        oldHandle.Cancel();
        RoutineInstance newHandle = RoutineRunner.Run(Walk(), "walk");

        // The handle belongs to a walk that is over, so this must do nothing, and the newer walk
        // still arrives.
        oldHandle.Cancel();
        _testStage.Play(WalkSeconds);

        Assert.Equal(["sets out", "sets out", "arrives"], _events);
        Assert.True(newHandle.IsComplete);
    }

    [Fact]
    public void Update_action_runs_each_frame_until_its_stop_condition_holds()
    {
        int frames = 0;
        // The condition is checked between the actions: once `frames` is 3, no fourth action runs,
        // and `onEnd` runs once.
        UpdateRunner.Run(() => frames++, stopTest: () => frames == 3, onEnd: () => _events.Add("ended"), "clock");

        _testStage.Play(seconds: 1);

        Assert.Equal(3, frames);
        Assert.Equal(["ended"], _events);
        Assert.Empty(_testStage.Stage.Persistent.Roots);
    }

    [Fact]
    public void Update_action_never_runs_if_its_stop_condition_holds_from_the_start()
    {
        // The condition is checked before the first action, and the end action runs even if no
        // other did.
        UpdateRunner.Run(() => _events.Add("ran"), stopTest: static () => true, onEnd: () => _events.Add("ended"), "stopped clock");

        _testStage.Play(seconds: 1);

        Assert.Equal(["ended"], _events);
    }

    [Fact]
    public void A_released_update_ends_without_its_end_action()
    {
        UpdateInstance? clock = null;
        // The action needs the handle that `Run` returns, so it must not run before `Run` is done;
        // `clock` would still be null. After the tick the stop condition holds as well, but the
        // release comes first and skips `onEnd`.
        clock = UpdateRunner.Run(TickOnce, stopTest: () => _events.Count == 1, onEnd: () => _events.Add("never"), "clock");

        _testStage.Play(seconds: 1);
        // Releasing an update that has already ended must do no harm.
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
