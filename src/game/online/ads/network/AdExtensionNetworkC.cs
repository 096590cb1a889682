using core;

namespace ads;

/// <summary>
/// Connects an advertising network. Always keeps the next rewarded advertisement loaded, and logs all events of the network.
/// </summary>
public sealed class AdExtensionNetworkC(IAdNetwork network) : AdExtension, IAdExtension
{
    // Attempts to load an advertisement. After that, the next request tries again, since the network may have none for hours.
    private const int MaxTries = 3;

    private AdUnits _units = null!;
    private INetworkView? _banner;
    private NetworkAd? _rewardedAd;
    private NetworkAd? _interstitial;
    private int _tries;

    public bool isRewardedAdReady => _rewardedAd is { IsReady: true };

    public void InitBanner()
    {
        DestroyBannerAd();
        _banner = _units.LoadBanner(network, Write);
        GameLog.Log("Banner is requested");
    }

    public void InitRewarded()
    {
        _tries = 0;
        LoadRewardedAd();
    }

    /// <summary>Loads an interstitial in advance. The initialization doesn't.</summary>
    public void InitInterstitial() => LoadInterstitialAd();

    public override void LoadBannerAd() => InitBanner();

    public override void LoadInterstitialAd()
    {
        NetworkAd? last = _interstitial;
        _interstitial = new NetworkAd(
            network, new AdRequest(AdKind.Interstitial, _units.Interstitial), Stage.Platform.Clock, OnInterstitialEvent);
        last?.Destroy();
        _interstitial.Load();
        GameLog.Log("Interstitial is requested");
    }

    public override void LoadRewardedAd()
    {
        _tries++;
        NetworkAd? last = _rewardedAd;
        _rewardedAd = new NetworkAd(network, new AdRequest(AdKind.Rewarded, _units.Rewarded), Stage.Platform.Clock, OnRewardedAdEvent);
        // Destroyed last, since its waiting callers may request the new one at once.
        last?.Destroy();
        _rewardedAd.Load();
    }

    public override void ShowBannerAd()
    {
        if (_banner is null) InitBanner();
        _banner!.Show();
    }

    public override void HideBannerAd() => _banner?.Hide();

    public override void DestroyBannerAd()
    {
        _banner?.Destroy();
        _banner = null;
    }

    public override void ShowRewardedAd(AdResultCallback? callback)
    {
        if (isRewardedAdReady)
        {
            _rewardedAd!.Show(callback);
            return;
        }
        callback?.Invoke(false, "Rewarded ad is Not Ready...");
        if (_rewardedAd is not { IsLoading: true }) InitRewarded();
    }

    public override void ShowInterstitialAd(AdResultCallback? callback)
    {
        const string notReady = "Interstitial is not ready yet";
        if (_interstitial is { IsReady: true })
        {
            _interstitial.Show(callback);
            return;
        }
        GameLog.Log(notReady);
        callback?.Invoke(false, notReady);
        if (_interstitial is not { IsLoading: true }) LoadInterstitialAd();
    }

    protected override void OnCreate()
    {
        _units = AdUnits.Read(Stage.Platform.Setting);
        network.RestrictAge();
        InitBanner();
        InitRewarded();
        InitializationState = AdInitializationState.SuccessfullyInitialized;
    }

    protected override void OnDestroy()
    {
        DestroyBannerAd();
        _rewardedAd?.Destroy();
        _interstitial?.Destroy();
    }

    private void OnRewardedAdEvent(NetworkAd ad, AdNews news)
    {
        switch (news.Step)
        {
            case AdStep.FailedToLoad:
                if (_tries < MaxTries) LoadRewardedAd();
                Write(news);
                break;
            case AdStep.Rewarded:
                ad.Answer(true, "");
                Write(news);
                break;
            case AdStep.FailedToShow:
                ad.Answer(false, news.Text);
                Write(news);
                InitRewarded();
                break;
            case AdStep.Dismissed:
                Write(news);
                InitRewarded();
                break;
            default:
                Write(news);
                break;
        }
    }

    private void OnInterstitialEvent(NetworkAd ad, AdNews news)
    {
        if (news.Step == AdStep.Dismissed) ad.Answer(true, "");
        Write(news);
        if (news.Step == AdStep.FailedToShow) ad.Answer(false, Tell(news));
    }

    private static void Write(AdNews news) => GameLog.Log(Tell(news));

    private static string Tell(AdNews news) => news.Step switch
    {
        AdStep.Loaded => "HandleAdLoaded event received",
        AdStep.FailedToLoad => $"HandleAdFailedToLoad event received with message: {news.Text}",
        AdStep.Shown => "HandleAdShown event received",
        AdStep.FailedToShow => $"HandleAdFailedToShow event received with message: {news.Text}",
        AdStep.Impression => $"HandleImpression event received with data: {(news.Text == "" ? "null" : news.Text)}",
        AdStep.Clicked => "HandleAdClicked event received",
        AdStep.LeftApplication => "HandleAdLeftApplication event received",
        AdStep.ReturnedToApplication => "HandleReturnedToApplication event received",
        AdStep.Dismissed => "HandleAdDismissed event received",
        AdStep.Rewarded => $"HandleRewarded event received: amout = {news.Amount}, type = {news.Text}",
        _ => throw new ArgumentOutOfRangeException(nameof(news), news, null),
    };
}
