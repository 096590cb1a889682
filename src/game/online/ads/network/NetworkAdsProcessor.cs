using tovarine.util;

namespace ads;

/// <summary>Shows the advertisements of a network in place of the village's posters. The game starts none.</summary>
public sealed class NetworkAdsProcessor(IAdNetwork network, AdUnits units, TimeProvider clock) : IAdProcessor
{
    private readonly AdSupply _rewarded = new(network, new AdRequest(AdKind.Rewarded, units.Rewarded), clock);
    private readonly AdSupply _interstitial = new(network, new AdRequest(AdKind.Interstitial, units.Interstitial), clock);
    private INetworkView? _banner;

    public bool HasInitialize() => _banner is not null && _rewarded.IsReady;

    public Task<Result> Initialize()
    {
        network.RestrictAge();
        _banner?.Destroy();
        _banner = network.Load(units.BannerOn(network), static _ => { });
        _banner.Hide();
        return _rewarded.Load();
    }

    public Task<Result> ShowBanner()
    {
        _banner?.Show();
        return Task.FromResult(_banner is null ? Result.Fail("Ads not ready") : Result.Success());
    }

    public void HideBanner() => _banner?.Hide();

    public Task<Result> RequestRewardedAds() => _rewarded.Show();

    /// <summary>One that fills the screen between two others, and that she gets nothing for. The first request only loads it.</summary>
    public Task<Result> ShowInterstitialAd() => _interstitial.Show();
}
