using tovarine.util;

namespace ads;

/// <summary>
/// One advertisement of a network, from its loading to its end. Whoever waits for a step gets the first answer that comes;
/// what the network says later, or twice, changes nothing.
/// </summary>
internal sealed class NetworkAd
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(5);

    private readonly TaskCompletionSource<Result> _loaded = new();
    private readonly TaskCompletionSource<Result> _shown = new();
    private readonly TaskCompletionSource<Result> _ended = new();
    private readonly AdKind _kind;
    private readonly TimeProvider _clock;
    private readonly INetworkView _view;

    public NetworkAd(IAdNetwork network, AdRequest request, TimeProvider clock)
    {
        _kind = request.Kind;
        _clock = clock;
        _view = network.Load(request, Hear);
    }

    /// <summary>It is loaded, and nobody has seen it yet.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The network has not said yet whether it has one.</summary>
    public bool IsLoading => !_loaded.Task.IsCompleted;

    public Task<Result> Load() => InTime(_loaded.Task, "Timeout");

    /// <summary>Ends when she has seen it. Once it is on the screen, it takes as long as it takes.</summary>
    public async Task<Result> Show()
    {
        if (!IsReady) return Result.Fail("Ads not ready");

        IsReady = false;
        _view.Show();
        return await InTime(_shown.Task, "TimeOut") is { IsFail: true } refusal ? refusal : await _ended.Task;
    }

    /// <summary>Whoever still waits for it waits no longer.</summary>
    public void Destroy()
    {
        Hear(new AdNews(AdStep.Failed, "Closed early"));
        _view.Destroy();
    }

    private void Hear(AdNews news)
    {
        switch (news.Step)
        {
            case AdStep.Loaded when !_loaded.Task.IsCompleted:
                IsReady = true; // first: who has waited for it shows it at once
                _loaded.SetResult(Result.Success());
                break;
            case AdStep.Shown:
                _shown.TrySetResult(Result.Success());
                break;
            case AdStep.Rewarded:
                End(Result.Success());
                break;
            case AdStep.Dismissed:
                End(_kind == AdKind.Rewarded ? Result.Fail("Closed early") : Result.Success());
                break;
            case AdStep.Failed:
                IsReady = false;
                _loaded.TrySetResult(Result.Fail(news.Message));
                End(Result.Fail(news.Message));
                break;
        }
    }

    private void End(Result result)
    {
        _ended.TrySetResult(result);
        _shown.TrySetResult(Result.Success()); // it is over, whether or not the network has said that it began
    }

    private async Task<Result> InTime(Task<Result> answer, string otherwise) =>
        await Task.WhenAny(answer, Task.Delay(s_patience, _clock)) == answer ? await answer : Result.Fail(otherwise);
}
