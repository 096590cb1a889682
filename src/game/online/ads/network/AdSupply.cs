using tovarine.util;

namespace ads;

/// <summary>
/// Has the next advertisement of a kind ready: when one has been seen, another is loaded. One that could not be loaded is
/// asked for again when somebody wants it, and not before: the network may have none for hours.
/// </summary>
internal sealed class AdSupply(IAdNetwork network, AdRequest request, TimeProvider clock)
{
    private NetworkAd? _next;
    private Task<Result>? _watching;

    public bool IsReady => IsWatching || _next is { IsReady: true };

    private bool IsWatching => _watching is { IsCompleted: false };

    public Task<Result> Load()
    {
        _next?.Destroy();
        _next = new NetworkAd(network, request, clock);
        return _next.Load();
    }

    /// <summary>Whoever asks while she looks at one gets the same answer.</summary>
    public Task<Result> Show() => IsWatching ? _watching! : _watching = Watch();

    private async Task<Result> Watch()
    {
        Result seen = _next is null ? Result.Fail("Ads not ready") : await _next.Show();
        if (_next is not { IsLoading: true }) _ = Load();
        return seen;
    }
}
