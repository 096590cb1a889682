/*
 * Checks when coroutines start, wait, continue, stop and fail, by running them on one component
 * and playing the stage for a known time. The coroutines are local iterator methods that mostly
 * write into _events, so a test compares the order in which their parts ran. Failures are looked
 * for in the stage's logged errors and in the coroutine's Failure. The constructor puts a fresh
 * component on a fresh stage before each test. WaitFor and AssertOnlyThisFails serve the tests
 * that need just a single wait.
 */
using System.Collections;

namespace engine.tests;

public sealed class CoroutineTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];
    private readonly TestComponent _component;

    public CoroutineTests() => _component = _testStage.Add("component").Add(new TestComponent());

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Coroutine_starts_at_once_and_waits_for_a_coroutine_it_yields()
    {
        IEnumerator Inner()
        {
            _events.Add("inner");
            yield return Wait.Seconds(0.5f);
            _events.Add("half a second later");
        }
        IEnumerator Outer()
        {
            _events.Add("outer");
            yield return Inner();
            _events.Add("outer again");
        }

        Coroutine coroutine = _component.Run(Outer());
        // No frame has run yet: Run goes up to the first real wait, and passes through Outer into
        // Inner on the way.
        Assert.Equal(["outer", "inner"], _events);

        _testStage.Play(seconds: 0.4f);
        Assert.Equal(["outer", "inner"], _events);
        // 0.4 + 0.2 = 0.6 seconds are now over, which is past the wait of 0.5; at 0.4 nothing may
        // have happened yet.
        _testStage.Play(seconds: 0.2f);

        Assert.Equal(["outer", "inner", "half a second later", "outer again"], _events);
        Assert.True(coroutine.IsDone);
    }

    [Fact]
    public void Stopped_coroutine_also_ends_its_inner_coroutine_and_runs_finally_blocks()
    {
        IEnumerator Inner()
        {
            try
            {
                // This condition is never met, so the finally block can run only because the
                // coroutine is stopped from outside.
                yield return Wait.Until(() => false);
            }
            finally
            {
                _events.Add("inner cleaned up");
            }
        }
        IEnumerator Outer()
        {
            yield return Inner();
            _events.Add("never");
        }

        _component.Run(Outer());
        // Deactivating the object stops its coroutines. Outer must end too and not go on as if
        // Inner had finished.
        _component.Object.IsActive = false;
        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["inner cleaned up"], _events);
    }

    [Fact]
    public void Coroutine_may_stop_itself()
    {
        Coroutine? coroutine = null;
        IEnumerator Steps()
        {
            // Needed before the Stop: Run executes the steps up to this wait before it returns, so
            // the variable is still null until then.
            yield return null;
            // Stop cannot interrupt code that is running. The steps go on to their next yield and
            // end there, so the text after it is not added.
            coroutine!.Stop();
            _events.Add("to the next wait");
            yield return null;
            _events.Add("never");
        }

        coroutine = _component.Run(Steps());
        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["to the next wait"], _events);
    }

    [Fact]
    public void Failed_coroutine_is_logged_by_name_and_does_not_block_waiting_ones()
    {
        static IEnumerator Burn()
        {
            // Waiting one frame lets Eat start to wait before the failure happens.
            yield return null;
            throw new InvalidOperationException("the rice burnt");
        }
        IEnumerator Eat(Coroutine cooking)
        {
            yield return cooking;
            _events.Add("eats bread");
        }

        Coroutine cooking = _component.Run(Burn(), "cooking");
        _component.Run(Eat(cooking));
        _testStage.Play(seconds: 0.1f);

        // A coroutine that waits for another one's Coroutine object continues when that one ends,
        // even by an exception.
        Assert.Equal(["eats bread"], _events);
        LogLine error = Assert.Single(_testStage.LoggedErrors);
        Assert.Contains("cooking", error.Text);
        Assert.Contains("the rice burnt", error.Text);
    }

    [Fact]
    public void Exception_in_a_wait_condition_ends_only_that_coroutine() =>
        AssertOnlyThisFails(Wait.Until(() => throw new InvalidOperationException("nobody at home")), "nobody at home");

    [Fact]
    public void Failed_task_ends_only_the_coroutine_that_waits_for_it() =>
        AssertOnlyThisFails(Task.FromException(new InvalidDataException("torn page")), "torn page");

    /// <summary>
    /// A plain number is no wait, although it could be mistaken for seconds, so it must fail with a
    /// message that shows the value.
    /// </summary>
    [Fact]
    public void Yielded_number_instead_of_a_wait_ends_only_that_coroutine() =>
        AssertOnlyThisFails(0.5f, "A coroutine cannot wait for '0.5'");

    [Fact]
    public void Exception_in_a_finally_block_is_logged_and_its_component_still_destroyed()
    {
        static void Soap() => throw new InvalidOperationException("no soap");
        static IEnumerator Clean()
        {
            try
            {
                yield return Wait.Until(() => false);
            }
            finally
            {
                Soap();
            }
        }

        _component.Run(Clean());
        // Destroying the object ends the waiting iterator, which runs its finally block and so
        // throws in the middle of the destruction. That must not keep the component from being
        // destroyed.
        _component.Object.DestroyNow();

        Assert.True(_component.IsDestroyed);
        Assert.Contains("no soap", Assert.Single(_testStage.LoggedErrors).Text);
    }

    [Fact]
    public void Outer_coroutine_continues_when_a_TryCoroutine_fails()
    {
        IEnumerator Burn()
        {
            try
            {
                yield return null;
                throw new InvalidOperationException("the rice burnt");
            }
            finally
            {
                _events.Add("puts out the fire");
            }
        }
        IEnumerator Evening()
        {
            // Unlike a directly yielded iterator, this wrapper keeps the exception in Failure, so
            // Evening can look at it and choose what to do next.
            var cooking = new TryCoroutine(Burn());
            yield return cooking;
            _events.Add(cooking.Failure is null ? "eats rice" : "eats bread");
        }

        Coroutine evening = _component.Run(Evening());
        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["puts out the fire", "eats bread"], _events);
        // The failure stays with the inner coroutine: the outer one ends normally, but the error
        // is still logged once.
        Assert.Null(evening.Failure);
        Assert.Single(_testStage.LoggedErrors);
    }

    [Fact]
    public void Coroutine_waits_for_a_task()
    {
        var answer = new TaskCompletionSource();
        Coroutine coroutine = _component.Run(WaitFor(answer.Task));
        _testStage.Play(seconds: 0.1f);
        Assert.False(coroutine.IsDone);

        answer.SetResult();
        // The task is done, but the coroutine finds out in the next frame.
        _testStage.Step();
        Assert.True(coroutine.IsDone);
    }

    [Fact]
    public void Coroutine_that_waits_for_the_end_of_the_frame_continues_after_all_others()
    {
        IEnumerator WaitForEndOfFrame()
        {
            // Brings both coroutines to the same frame. This one was started first and would also
            // report first if the end of the frame were not a later phase.
            yield return null;
            yield return Wait.EndOfFrame;
            _events.Add("end of frame");
        }
        IEnumerator WaitForNextFrame()
        {
            yield return null;
            _events.Add("next frame");
        }

        _component.Run(WaitForEndOfFrame());
        _component.Run(WaitForNextFrame());
        _testStage.Step();

        Assert.Equal(["next frame", "end of frame"], _events);
    }

    [Fact]
    public void Coroutines_of_a_paused_component_continue_only_when_it_is_resumed()
    {
        // Both waits would be over within a frame, so it is the pause alone that holds them for
        // 0.1 seconds. After it a single step is enough.
        Coroutine[] coroutines = [_component.Run(WaitFor(Wait.Seconds(0))), _component.Run(WaitFor(Wait.EndOfFrame))];
        _component.IsPaused = true;
        _testStage.Play(seconds: 0.1f);
        Assert.All(coroutines, static coroutine => Assert.False(coroutine.IsDone));

        _component.IsPaused = false;
        _testStage.Step();
        Assert.All(coroutines, static coroutine => Assert.True(coroutine.IsDone));
    }

    /// <summary>
    /// Yields the given object once and ends, so IsDone becomes true as soon as that wait is over.
    /// </summary>
    private static IEnumerator WaitFor(object yielded)
    {
        yield return yielded;
    }

    /// <summary>Runs a coroutine that yields this and must fail, beside one that must not be affected.</summary>
    private void AssertOnlyThisFails(object yielded, string message)
    {
        // The other coroutine needs 0.05 of the 0.1 seconds played, so it is still waiting when
        // the failure comes and must finish afterwards.
        Coroutine failing = _component.Run(WaitFor(yielded)), other = _component.Run(WaitFor(Wait.Seconds(0.05f)));
        _testStage.Play(seconds: 0.1f);

        Assert.Contains(message, failing.Failure?.Message);
        Assert.Contains(message, Assert.Single(_testStage.LoggedErrors).Text);
        Assert.True(other.IsDone);
        Assert.Null(other.Failure);
    }

    private sealed class TestComponent : Component;
}
