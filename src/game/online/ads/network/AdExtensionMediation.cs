using System.Collections;
using core;

namespace ads;

/// <summary>
/// Connects an ad mediation service. It only listens to the service's events, which answer the request for an advertisement; of
/// several open requests, only the last is answered. Not used by the game.
/// </summary>
public sealed class AdExtensionMediation(IAdMediation mediation) : AdExtension, IAdExtension
{
    // Limits the delay between attempts, which doubles each time, to about a minute.
    private const int MaxDoublings = 6;

    private Coroutine? _retryCoroutine;

    /// <summary>Failed attempts to load an advertisement since the last success.</summary>
    public int retryAttempt { get; private set; }

    public Action<string>? OnBannerLoadSuccessAction { get; set; }
    public Action<string>? OnBannerLoadFailedAction { get; set; }
    public Action<string>? OnInterstitialLoadSuccessAction { get; private set; }
    public Action<string>? OnInterstitialLoadFailedAction { get; private set; }
    public Action<string>? OnRewardedSuccessAction { get; private set; }
    public Action<string>? OnRewardedFailAction { get; private set; }

    /// <summary>Uses the same id for all players, to protect their privacy.</summary>
    public void InitService() => mediation.Start(Stage.Platform.Setting("PELUNDI_AD_KEY") ?? "", "USER_ID");

    public IEnumerator InitAds()
    {
        InitializationState = AdInitializationState.Initializing;
        InitializeRewardedAds();
        InitializeBannerAds();
        yield return null;
        InitializationState = AdInitializationState.SuccessfullyInitialized;
        GameLog.Log("Ad mediation is initialized");
    }

    public void InitializeRewardedAds() => mediation.Subscribe(AdKind.Rewarded, OnRewardedAdEvent);
    public void InitializeBannerAds() => mediation.Subscribe(AdKind.Banner, OnBannerEvent);

    /// <summary>Call before using interstitials, which the initialization leaves out.</summary>
    public void InitializeInterstitialAds() => mediation.Subscribe(AdKind.Interstitial, OnInterstitialEvent);

    public override void ShowInterstitialAd(AdResultCallback? callback)
    {
        OnInterstitialLoadFailedAction = error => callback?.Invoke(false, error);
        OnInterstitialLoadSuccessAction = info => callback?.Invoke(true, info);
    }

    public override void ShowRewardedAd(AdResultCallback? callback)
    {
        OnRewardedSuccessAction = info => callback?.Invoke(true, info);
        OnRewardedFailAction = error => callback?.Invoke(false, error);
        GameLog.Log(""); // separates the entries on the console
    }

    public override void LoadRewardedAd() =>
        mediation.Load(new AdRequest(AdKind.Rewarded, AdUnits.Read(Stage.Platform.Setting).Rewarded));

    protected override void OnStart()
    {
        InitService();
        Run(InitAds());
    }

    private void OnRewardedAdEvent(AdEvent adEvent)
    {
        switch (adEvent.Step)
        {
            case AdStep.Loaded:
                retryAttempt = 0;
                break;
            case AdStep.FailedToLoad:
                retryAttempt++;
                LoadRewardedAdLater();
                CompleteRewarded(OnRewardedFailAction, adEvent.Text);
                break;
            case AdStep.Rewarded:
                CompleteRewarded(OnRewardedSuccessAction, adEvent.Text);
                break;
        }
    }

    private void OnBannerEvent(AdEvent adEvent)
    {
        if (adEvent.Step == AdStep.Loaded) OnBannerLoadSuccessAction.RaiseSafely(adEvent.Text, Stage.Log);
        else if (adEvent.Step == AdStep.FailedToLoad) OnBannerLoadFailedAction.RaiseSafely(adEvent.Text, Stage.Log);
    }

    private void OnInterstitialEvent(AdEvent adEvent)
    {
        switch (adEvent.Step)
        {
            case AdStep.Loaded:
                retryAttempt = 0;
                CompleteInterstitial(OnInterstitialLoadSuccessAction, adEvent.Text);
                break;
            case AdStep.FailedToLoad:
                retryAttempt++;
                CompleteInterstitial(OnInterstitialLoadFailedAction, adEvent.Text);
                break;
            case AdStep.FailedToShow:
                CompleteInterstitial(OnInterstitialLoadFailedAction, adEvent.Text);
                break;
        }
    }

    // Clears both callbacks first, so that each request is answered only once.
    private void CompleteRewarded(Action<string>? callback, string text)
    {
        OnRewardedSuccessAction = OnRewardedFailAction = null;
        callback.RaiseSafely(text, Stage.Log);
    }

    private void CompleteInterstitial(Action<string>? callback, string text)
    {
        OnInterstitialLoadSuccessAction = OnInterstitialLoadFailedAction = null;
        callback.RaiseSafely(text, Stage.Log);
    }

    private void LoadRewardedAdLater()
    {
        _retryCoroutine?.Stop();
        if (IsRunning) _retryCoroutine = Run(Retry(MathF.Pow(2, Math.Min(MaxDoublings, retryAttempt))));
    }

    private IEnumerator Retry(float seconds)
    {
        yield return Wait.Seconds(seconds);
        LoadRewardedAd();
    }
}
