using System.Collections;
using core;

namespace ads;

/// <summary>
/// Connects an ad mediation service. It only listens to the service's events, which answer the request for an advertisement; of
/// several open requests, only the last is answered.
/// </summary>
public sealed class AdExtensionMediation(IAdMediation mediation) : AdExtension, IAdExtension
{
    // Limits the delay between attempts, which doubles each time, to about a minute.
    private const int MaxDoublings = 6;

    private Coroutine? _retry;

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

    public void InitializeRewardedAds() => mediation.Follow(AdKind.Rewarded, OnRewardedAdEvent);
    public void InitializeBannerAds() => mediation.Follow(AdKind.Banner, OnBannerEvent);

    /// <summary>Call before using interstitials, which the initialization leaves out.</summary>
    public void InitializeInterstitialAds() => mediation.Follow(AdKind.Interstitial, OnInterstitialEvent);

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

    private void OnRewardedAdEvent(AdNews news)
    {
        switch (news.Step)
        {
            case AdStep.Loaded:
                retryAttempt = 0;
                break;
            case AdStep.FailedToLoad:
                retryAttempt++;
                LoadRewardedAdLater();
                AnswerRewarded(OnRewardedFailAction, news.Text);
                break;
            case AdStep.Rewarded:
                AnswerRewarded(OnRewardedSuccessAction, news.Text);
                break;
        }
    }

    private void OnBannerEvent(AdNews news)
    {
        if (news.Step == AdStep.Loaded) OnBannerLoadSuccessAction.RaiseSafely(news.Text, Stage.Log);
        else if (news.Step == AdStep.FailedToLoad) OnBannerLoadFailedAction.RaiseSafely(news.Text, Stage.Log);
    }

    private void OnInterstitialEvent(AdNews news)
    {
        switch (news.Step)
        {
            case AdStep.Loaded:
                retryAttempt = 0;
                AnswerInterstitial(OnInterstitialLoadSuccessAction, news.Text);
                break;
            case AdStep.FailedToLoad:
                retryAttempt++;
                AnswerInterstitial(OnInterstitialLoadFailedAction, news.Text);
                break;
            case AdStep.FailedToShow:
                AnswerInterstitial(OnInterstitialLoadFailedAction, news.Text);
                break;
        }
    }

    // Clears both callbacks first, so that each request is answered only once.
    private void AnswerRewarded(Action<string>? answer, string text)
    {
        OnRewardedSuccessAction = OnRewardedFailAction = null;
        answer.RaiseSafely(text, Stage.Log);
    }

    private void AnswerInterstitial(Action<string>? answer, string text)
    {
        OnInterstitialLoadSuccessAction = OnInterstitialLoadFailedAction = null;
        answer.RaiseSafely(text, Stage.Log);
    }

    private void LoadRewardedAdLater()
    {
        _retry?.Stop();
        if (IsRunning) _retry = Run(Retry(MathF.Pow(2, Math.Min(MaxDoublings, retryAttempt))));
    }

    private IEnumerator Retry(float pause)
    {
        yield return Wait.Seconds(pause);
        LoadRewardedAd();
    }
}
