/*
 * Checks WaitTask, which lets a coroutine wait for a condition or for a .NET task. Some tests run
 * a coroutine on the stage and collect its effects in _events; others ask KeepWaiting directly,
 * without any frames. For Then they check when a continuation runs and how a failure passes
 * through.
 */
using System.Collections;

namespace tovarine.util.tests;

public sealed class WaitTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData("Ayu", "Ayu")]
    [InlineData(null, "closed")]
    public void Coroutine_waits_for_an_answer_or_a_cancellation(string? answer, string expected)
    {
        bool isDone = false;
        RoutineRunner.Run(AskName(), "ask for a name");
        _testStage.Play(seconds: 0.1f);
        Assert.Empty(_events);

        isDone = true;
        _testStage.Play(seconds: 0.1f);

        Assert.Equal([expected], _events);

        IEnumerator AskName()
        {
            // With a null answer breakTest is true from the start, yet nothing happens until
            // isDone: a cancellation counts only once the wait is over.
            var wait = new WaitTask<string>(() => isDone, result: () => answer ?? "", breakTest: () => answer is null);
            yield return wait;
            _events.Add(wait.IsYieldBreak ? "closed" : wait.Result);
        }
    }

    [Fact]
    public void Result_of_a_task_is_available_only_after_the_wait()
    {
        var download = new TaskCompletionSource<string>();
        WaitTask<string> wait = download.Task.ToWait();
        Assert.True(wait.KeepWaiting(frameSeconds: 0));
        Assert.Throws<InvalidOperationException>(() => wait.Result);

        download.SetResult("a song");

        Assert.False(wait.KeepWaiting(frameSeconds: 0));
        Assert.Equal("a song", wait.Result);
    }

    [Fact]
    public void Result_of_a_failed_task_throws_its_exception()
    {
        WaitTask<string> wait = Task.FromException<string>(new IOException("the disk is full"));

        Assert.False(wait.KeepWaiting(frameSeconds: 0));
        // The task's own IOException comes out, not an AggregateException around it.
        Assert.Throws<IOException>(() => wait.Result);
    }

    [Fact]
    public void Continuation_of_a_task_runs_within_a_frame()
    {
        var download = new TaskCompletionSource<string>();
        IEnumerator Load()
        {
            yield return null;
            WaitTask<int> length = download.Task.Then(song => { _events.Add(song); return song.Length; });
            yield return length;
            _events.Add($"{length.Result} letters");
        }
        RoutineRunner.Run(Load(), "load");
        _testStage.Play(seconds: 0.1f);

        download.SetResult("a song");
        // SetResult does not run the continuation on the spot. It runs during the next Play,
        // before the coroutine goes on with the length.
        Assert.Empty(_events);
        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["a song", "6 letters"], _events);
    }

    [Fact]
    public async Task Continuation_of_a_failed_task_is_skipped()
    {
        Task broken = Task.FromException(new IOException("no network"));

        await Assert.ThrowsAsync<IOException>(() => broken.Then(() => _events.Add("never")));
        // Here the first task is good and the continuation returns a failed one; that failure has
        // to come out of Then as well.
        await Assert.ThrowsAsync<IOException>(() => Task.CompletedTask.Then(() => broken));

        Assert.Empty(_events);
    }
}
