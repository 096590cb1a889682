using tovarine.util;

namespace ads;

/// <summary>Shows advertisements of a network instead of the village's posters. Not used by the game.</summary>
public sealed class NetworkAdsProcessor(IAdNetwork network, Platform platform) : IAdProcessor
{
    private readonly AdUnits _units = AdUnits.Read(platform.Setting);
    private INetworkView? _banner;
    private NetworkAd? _rewardedAd;
    private bool _rewardedReady;
    private TaskCompletionSource<Result> _loading = new();

    private static Task<Result> NotReady => Task.FromResult(Result.Fail("Ads not ready"));

    public bool HasInitialize() => _rewardedReady && _banner is not null;

    public Task<Result> Initialize()
    {
        network.RestrictAge();
        _banner?.Destroy();
        _banner = _units.LoadBanner(network, static _ => { });
        return LoadRewardedAd();
    }

    public Task<Result> ShowBanner()
    {
        _banner?.Show();
        return _banner is null ? NotReady : Task.FromResult(Result.Success());
    }

    public void HideBanner() => _banner?.Hide();

    public Task<Result> RequestRewardedAds()
    {
        if (_rewardedAd is not { IsReady: true } ad)
        {
            // The network had none, or hasn't reported that the last one was closed.
            if (_rewardedAd is { IsLoading: false }) LoadRewardedAd().LogFailure(platform.Log);
            return NotReady;
        }
        var completion = new TaskCompletionSource<Result>();
        ad.Show((success, message) => completion.SetResult(success ? Result.Success() : Result.Fail(message)));
        return completion.Task;
    }

    /// <summary>Loads the next advertisement. Callers that still wait for the previous one get the result of this one.</summary>
    private Task<Result> LoadRewardedAd()
    {
        if (_loading.Task.IsCompleted) _loading = new TaskCompletionSource<Result>();
        Task<Result> result = _loading.Task;
        NetworkAd? previous = _rewardedAd;
        _rewardedAd = new NetworkAd(network, new AdRequest(AdKind.Rewarded, _units.Rewarded), platform.Clock, OnRewardedAdEvent);
        // Destroyed last, since its waiting callers may request the new one at once.
        previous?.Destroy();
        _rewardedAd.Load();
        return result;
    }

    private void OnRewardedAdEvent(NetworkAd ad, AdEvent adEvent)
    {
        switch (adEvent.Step)
        {
            case AdStep.Loaded:
                _rewardedReady = true;
                _loading.TrySetResult(Result.Success());
                break;
            case AdStep.FailedToLoad:
                _rewardedReady = false;
                _loading.TrySetResult(Result.Fail(adEvent.Text));
                break;
            case AdStep.Rewarded:
                ad.Complete(true, "");
                break;
            case AdStep.FailedToShow:
                ad.Complete(false, adEvent.Text);
                LoadRewardedAd().LogFailure(platform.Log);
                break;
            case AdStep.Dismissed:
                LoadRewardedAd().LogFailure(platform.Log);
                break;
        }
    }
}
