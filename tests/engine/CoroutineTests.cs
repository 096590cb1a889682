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
        Assert.Equal(["outer", "inner"], _events);

        _testStage.Play(seconds: 0.4f);
        Assert.Equal(2, _events.Count);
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
            yield return null;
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

        Assert.Equal(["eats bread"], _events);
        LogLine error = Assert.Single(_testStage.LoggedErrors);
        Assert.Contains("cooking", error.Text);
        Assert.Contains("the rice burnt", error.Text);
    }

    [Fact]
    public void Exception_in_a_wait_or_cleanup_ends_only_that_coroutine()
    {
        static IEnumerator WaitFor(object yielded)
        {
            yield return yielded;
        }
        static void Soap() => throw new InvalidOperationException("no soap");
        IEnumerator Clean()
        {
            try
            {
                yield return Wait.Until(() => false);
            }
            finally
            {
                _events.Add("cleans");
                Soap();
            }
        }

        Coroutine failingCondition = _component.Run(WaitFor(Wait.Until(() => throw new InvalidOperationException("nobody at home"))));
        Coroutine failingTask = _component.Run(WaitFor(Task.FromException(new InvalidDataException("torn page"))));
        Coroutine invalidWait = _component.Run(WaitFor(0.5f));
        _component.Run(Clean());
        Coroutine other = _component.Run(WaitFor(Wait.Seconds(0.05f)));
        _testStage.Play(seconds: 0.1f);
        _component.Object.DestroyNow();

        Assert.Equal(["nobody at home", "torn page"], [failingCondition.Failure?.Message, failingTask.Failure?.Message]);
        Assert.IsType<ArgumentException>(invalidWait.Failure); // a bare number instead of Wait.Seconds
        Assert.True(other is { IsDone: true, Failure: null });
        Assert.True(_component.IsDestroyed);
        Assert.Equal(["cleans"], _events);
        Assert.Equal(4, _testStage.LoggedErrors.Count);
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
            var cooking = new TryCoroutine(Burn());
            yield return cooking;
            _events.Add(cooking.Failure is null ? "eats rice" : "eats bread");
        }

        Coroutine evening = _component.Run(Evening());
        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["puts out the fire", "eats bread"], _events);
        Assert.Null(evening.Failure);
        Assert.Single(_testStage.LoggedErrors);
    }

    [Fact]
    public void Coroutine_waits_for_a_task_and_for_the_end_of_the_frame()
    {
        var answer = new TaskCompletionSource();
        IEnumerator Steps()
        {
            yield return answer.Task;
            _events.Add("answered");
            yield return Wait.EndOfFrame;
            _events.Add("frame over");
        }

        _component.Run(Steps());
        _testStage.Play(seconds: 0.1f);
        Assert.Empty(_events);

        answer.SetResult();
        _testStage.Step(0.02f);
        Assert.Equal(["answered", "frame over"], _events);
    }

    private sealed class TestComponent : Component;
}
