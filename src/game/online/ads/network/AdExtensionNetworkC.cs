/*
 * Requests a banner and a rewarded advertisement as soon as the component is created, but an
 * interstitial only on demand. Each full-screen one is a NetworkAd, which drops events that don't
 * fit its phase and passes the others to a handler here. The handler answers waiting callers
 * through Complete and, for rewarded ones, loads the successor; banner events are only logged.
 * OnCreate has to run first, since all loading needs the ids that it reads.
 */
using core;

namespace ads;

/// <summary>
/// Connects an advertising network. Always keeps the next rewarded advertisement loaded, and logs all events of the network.
/// Not used by the game.
/// </summary>
public sealed class AdExtensionNetworkC(IAdNetwork network) : AdExtension, IAdExtension
{
    // Attempts to load an advertisement. After that, the next request tries again, since the network may have none for hours.
    private const int MaxLoadAttempts = 3;

    private AdUnits _units = null!;
    private INetworkView? _banner;
    private NetworkAd? _rewardedAd;
    private NetworkAd? _interstitial;
    /// <summary>
    /// Calls of LoadRewardedAd since InitRewarded last set this to 0. With a limit of 3, failures
    /// at 1 and 2 load again, and a failure at 3 stops until InitRewarded runs again.
    /// </summary>
    private int _loadAttempts;

    /// <summary>
    /// Also true while the advertisement is visible, until its request is answered.
    /// </summary>
    public bool isRewardedAdReady => _rewardedAd is { IsReady: true };

    public void InitBanner()
    {
        DestroyBannerAd();
        _banner = _units.LoadBanner(network, LogEvent);
        GameLog.Log("Banner is requested");
    }

    public void InitRewarded()
    {
        _loadAttempts = 0;
        LoadRewardedAd();
    }

    /// <summary>Loads an interstitial in advance. The initialization doesn't.</summary>
    public void InitInterstitial() => LoadInterstitialAd();

    public override void LoadBannerAd() => InitBanner();

    public override void LoadInterstitialAd()
    {
        NetworkAd? previous = _interstitial;
        _interstitial = new NetworkAd(
            network, new AdRequest(AdKind.Interstitial, _units.Interstitial), Stage.Platform.Clock, OnInterstitialEvent);
        // The replacement is already stored and counts as loading, so a caller who is answered by
        // this and asks again starts no second load.
        previous?.Destroy();
        _interstitial.Load();
        GameLog.Log("Interstitial is requested");
    }

    public override void LoadRewardedAd()
    {
        _loadAttempts++;
        NetworkAd? previous = _rewardedAd;
        _rewardedAd = new NetworkAd(network, new AdRequest(AdKind.Rewarded, _units.Rewarded), Stage.Platform.Clock, OnRewardedAdEvent);
        // Destroyed last, since its waiting callers may request the new one at once.
        previous?.Destroy();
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
        // The caller has been refused and must ask again later. An advertisement that is still
        // loading is kept, as InitRewarded would destroy it.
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
        // Set without waiting for the network, so it doesn't mean that an advertisement has
        // loaded.
        InitializationState = AdInitializationState.SuccessfullyInitialized;
    }

    protected override void OnDestroy()
    {
        DestroyBannerAd();
        _rewardedAd?.Destroy();
        _interstitial?.Destroy();
    }

    private void OnRewardedAdEvent(NetworkAd ad, AdEvent adEvent)
    {
        switch (adEvent.Step)
        {
            case AdStep.FailedToLoad:
                if (_loadAttempts < MaxLoadAttempts) LoadRewardedAd();
                LogEvent(adEvent);
                break;
            case AdStep.Rewarded:
                // Answers through ad, not _rewardedAd: a reward may arrive after Dismissed, when
                // the field already holds the successor.
                ad.Complete(true, "");
                LogEvent(adEvent);
                break;
            case AdStep.FailedToShow:
                ad.Complete(false, adEvent.Text);
                LogEvent(adEvent);
                InitRewarded();
                break;
            case AdStep.Dismissed:
                LogEvent(adEvent);
                // The dismissed advertisement is already closed, so replacing it doesn't destroy
                // it. It waits up to five seconds for a late reward, then answers remaining
                // callers with a failure.
                InitRewarded();
                break;
            default:
                LogEvent(adEvent);
                break;
        }
    }

    private void OnInterstitialEvent(NetworkAd ad, AdEvent adEvent)
    {
        // An interstitial has no reward, so closing it is the success. No successor is loaded
        // here; unless one is requested in advance, the next ShowInterstitialAd fails and starts
        // the load.
        if (adEvent.Step == AdStep.Dismissed) ad.Complete(true, "");
        LogEvent(adEvent);
        if (adEvent.Step == AdStep.FailedToShow) ad.Complete(false, Describe(adEvent));
    }

    private static void LogEvent(AdEvent adEvent) => GameLog.Log(Describe(adEvent));

    /// <summary>
    /// Each step needs an arm here, since an unlisted one throws when it is logged.
    /// </summary>
    private static string Describe(AdEvent adEvent) => adEvent.Step switch
    {
        AdStep.Loaded => "HandleAdLoaded event received",
        AdStep.FailedToLoad => $"HandleAdFailedToLoad event received with message: {adEvent.Text}",
        AdStep.Shown => "HandleAdShown event received",
        AdStep.FailedToShow => $"HandleAdFailedToShow event received with message: {adEvent.Text}",
        AdStep.Impression => $"HandleImpression event received with data: {(adEvent.Text == "" ? "null" : adEvent.Text)}",
        AdStep.Clicked => "HandleAdClicked event received",
        AdStep.LeftApplication => "HandleAdLeftApplication event received",
        AdStep.ReturnedToApplication => "HandleReturnedToApplication event received",
        AdStep.Dismissed => "HandleAdDismissed event received",
        AdStep.Rewarded => $"HandleRewarded event received: amout = {adEvent.Amount}, type = {adEvent.Text}",
        _ => throw new ArgumentOutOfRangeException(nameof(adEvent), adEvent, null),
    };
}
