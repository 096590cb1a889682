using System.Collections;
using engine.tests;

namespace tovarine.util.tests;

public sealed class WaitTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly List<string> _told = [];

    public void Dispose() => _quiet.Dispose();

    [Theory]
    [InlineData("Ayu", "Ayu")]
    [InlineData(null, "closed")]
    public void Coroutine_waits_for_an_answer_or_a_cancellation(string? answer, string expected)
    {
        bool isDone = false;
        IEnumerator AskName()
        {
            var wait = new WaitTask<string>(() => isDone, () => answer ?? "", () => answer is null);
            yield return wait;
            _told.Add(wait.IsYieldBreak ? "closed" : wait.Result);
        }

        RoutineRunner.Run(AskName(), "ask for a name");
        _quiet.Play(seconds: 0.1f);
        Assert.Empty(_told);
        isDone = true;
        _quiet.Play(seconds: 0.1f);

        Assert.Equal([expected], _told);
    }

    [Fact]
    public void Result_or_exception_of_a_task_is_available_after_the_wait()
    {
        var download = new TaskCompletionSource<string>();
        WaitTask<string> wait = download.Task.ToWait();
        Assert.Throws<InvalidOperationException>(() => wait.Result);
        Assert.True(wait.KeepWaiting(0));

        download.SetResult("a song");
        Assert.False(wait.KeepWaiting(0));
        Assert.Equal("a song", wait.Result);

        wait = Task.FromException<string>(new IOException("the disk is full"));
        Assert.False(wait.KeepWaiting(0));
        Assert.Throws<IOException>(() => wait.Result);
    }

    [Fact]
    public void Continuation_of_a_task_runs_within_a_frame()
    {
        var download = new TaskCompletionSource<string>();
        IEnumerator Load()
        {
            yield return null;
            WaitTask<int> length = download.Task.Then(song => { _told.Add(song); return song.Length; });
            yield return length;
            _told.Add($"{length.Result} letters");
        }
        RoutineRunner.Run(Load(), "load");
        _quiet.Play(seconds: 0.1f);

        download.SetResult("a song");
        Assert.Empty(_told);
        _quiet.Play(seconds: 0.1f);

        Assert.Equal(["a song", "6 letters"], _told);
    }

    [Fact]
    public async Task Continuation_of_a_failed_task_is_skipped()
    {
        Task broken = Task.FromException(new IOException("no network"));

        await Assert.ThrowsAsync<IOException>(() => broken.Then(() => _told.Add("never")));
        await Assert.ThrowsAsync<IOException>(() => Task.CompletedTask.Then(() => broken));

        Assert.Empty(_told);
    }
}
