using System.Collections;

namespace engine.tests;

public sealed class CoroutineTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly List<string> _told = [];
    private readonly Carrier _carrier;

    public CoroutineTests() => _carrier = _quiet.Add("component").Add(new Carrier());

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Coroutine_starts_at_once_and_waits_for_a_coroutine_it_yields()
    {
        IEnumerator Inner()
        {
            _told.Add("inner");
            yield return Wait.Seconds(0.5f);
            _told.Add("half a second later");
        }
        IEnumerator Outer()
        {
            _told.Add("outer");
            yield return Inner();
            _told.Add("outer again");
        }

        Coroutine coroutine = _carrier.Run(Outer());
        Assert.Equal(["outer", "inner"], _told);

        _quiet.Play(seconds: 0.4f);
        Assert.Equal(2, _told.Count);
        _quiet.Play(seconds: 0.2f);

        Assert.Equal(["outer", "inner", "half a second later", "outer again"], _told);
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
                _told.Add("inner cleaned up");
            }
        }
        IEnumerator Outer()
        {
            yield return Inner();
            _told.Add("never");
        }

        _carrier.Run(Outer());
        _carrier.Object.IsActive = false;
        _quiet.Play(seconds: 0.1f);

        Assert.Equal(["inner cleaned up"], _told);
    }

    [Fact]
    public void Coroutine_may_stop_itself()
    {
        Coroutine? own = null;
        IEnumerator Steps()
        {
            yield return null;
            own!.Stop();
            _told.Add("to the next wait");
            yield return null;
            _told.Add("never");
        }

        own = _carrier.Run(Steps());
        _quiet.Play(seconds: 0.1f);

        Assert.Equal(["to the next wait"], _told);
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
            _told.Add("eats bread");
        }

        Coroutine cooking = _carrier.Run(Burn(), "cooking");
        _carrier.Run(Eat(cooking));
        _quiet.Play(seconds: 0.1f);

        Assert.Equal(["eats bread"], _told);
        LogLine fault = Assert.Single(_quiet.Faults);
        Assert.Contains("cooking", fault.Text);
        Assert.Contains("the rice burnt", fault.Text);
    }

    [Fact]
    public void Exception_in_a_wait_or_cleanup_ends_only_that_coroutine()
    {
        static IEnumerator WaitFor(object what)
        {
            yield return what;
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
                _told.Add("cleans");
                Soap();
            }
        }

        Coroutine asks = _carrier.Run(WaitFor(Wait.Until(() => throw new InvalidOperationException("nobody at home"))));
        Coroutine reads = _carrier.Run(WaitFor(Task.FromException(new InvalidDataException("torn page"))));
        Coroutine idles = _carrier.Run(WaitFor(0.5f));
        _carrier.Run(Clean());
        Coroutine other = _carrier.Run(WaitFor(Wait.Seconds(0.05f)));
        _quiet.Play(seconds: 0.1f);
        _carrier.Object.DestroyNow();

        Assert.Equal(["nobody at home", "torn page"], [asks.Failure?.Message, reads.Failure?.Message]);
        Assert.IsType<ArgumentException>(idles.Failure); // a bare number instead of Wait.Seconds
        Assert.True(other is { IsDone: true, Failure: null });
        Assert.True(_carrier.IsDestroyed);
        Assert.Equal(["cleans"], _told);
        Assert.Equal(4, _quiet.Faults.Count);
    }

    [Fact]
    public void Outer_coroutine_continues_when_its_Attempt_fails()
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
                _told.Add("puts out the fire");
            }
        }
        IEnumerator Evening()
        {
            var cooking = new TryCoroutine(Burn());
            yield return cooking;
            _told.Add(cooking.Failure is null ? "eats rice" : "eats bread");
        }

        Coroutine evening = _carrier.Run(Evening());
        _quiet.Play(seconds: 0.1f);

        Assert.Equal(["puts out the fire", "eats bread"], _told);
        Assert.Null(evening.Failure);
        Assert.Single(_quiet.Faults);
    }

    [Fact]
    public void Coroutine_waits_for_a_task_and_for_the_end_of_the_frame()
    {
        var answer = new TaskCompletionSource();
        IEnumerator Steps()
        {
            yield return answer.Task;
            _told.Add("answered");
            yield return Wait.EndOfFrame;
            _told.Add("frame over");
        }

        _carrier.Run(Steps());
        _quiet.Play(seconds: 0.1f);
        Assert.Empty(_told);

        answer.SetResult();
        _quiet.Step(0.02f);
        Assert.Equal(["answered", "frame over"], _told);
    }

    private sealed class Carrier : Component;
}
