using System.Collections;
using core;

namespace ads;

/// <summary>
/// Listens to a broker of advertisements, but asks him for none: who wants one hears what the broker says by himself. Of several
/// who wait only the last one does.
/// </summary>
public sealed class AdExtensionMediation(IAdMediation mediation) : AdExtension, IAdExtension
{
    // Each pause is twice as long as the one before, up to a minute.
    private const int MostDoublings = 6;

    private Routine? _retry;

    /// <summary>How often the broker has found nothing since he last had something.</summary>
    public int retryAttempt { get; private set; }

    public Action<string>? OnBannerLoadSuccessAction { get; set; }
    public Action<string>? OnBannerLoadFailedAction { get; set; }
    public Action<string>? OnInterstitialLoadSuccessAction { get; private set; }
    public Action<string>? OnInterstitialLoadFailedAction { get; private set; }
    public Action<string>? OnRewardedSuccessAction { get; private set; }
    public Action<string>? OnRewardedFailAction { get; private set; }

    /// <summary>All players have one name there: who she is, is nobody's business.</summary>
    public void InitService() => mediation.Start(Stage.Machine.Setting("PELUNDI_AD_KEY") ?? "", "USER_ID");

    public IEnumerator InitAds()
    {
        InitializationState = AdInitializationState.Initializing;
        InitializeRewardedAds();
        InitializeBannerAds();
        yield return null;
        InitializationState = AdInitializationState.SuccessfullyInitialized;
        GameLog.Log("The mediation of ads is initialized");
    }

    public void InitializeRewardedAds() => mediation.Follow(AdKind.Rewarded, HearOfRewardedAd);
    public void InitializeBannerAds() => mediation.Follow(AdKind.Banner, HearOfBanner);

    /// <summary>Whoever wants to hear of interstitials calls this first: the start does not.</summary>
    public void InitializeInterstitialAds() => mediation.Follow(AdKind.Interstitial, HearOfInterstitial);

    public override void ShowInterstitialAd(AdResultCallback? callback)
    {
        OnInterstitialLoadFailedAction = error => callback?.Invoke(false, error);
        OnInterstitialLoadSuccessAction = info => callback?.Invoke(true, info);
    }

    public override void ShowRewardedAd(AdResultCallback? callback)
    {
        OnRewardedSuccessAction = info => callback?.Invoke(true, info);
        OnRewardedFailAction = error => callback?.Invoke(false, error);
        GameLog.Log(""); // sets what comes next apart on the console
    }

    public override void LoadRewardedAd() =>
        mediation.Load(new AdRequest(AdKind.Rewarded, AdUnits.Read(Stage.Machine.Setting).Rewarded));

    protected override void OnStart()
    {
        InitService();
        Run(InitAds());
    }

    private void HearOfRewardedAd(AdNews news)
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

    private void HearOfBanner(AdNews news)
    {
        if (news.Step == AdStep.Loaded) OnBannerLoadSuccessAction.Tell(news.Text, Stage.Log);
        else if (news.Step == AdStep.FailedToLoad) OnBannerLoadFailedAction.Tell(news.Text, Stage.Log);
    }

    private void HearOfInterstitial(AdNews news)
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

    // Who has been answered is not answered again, whatever the broker says next.
    private void AnswerRewarded(Action<string>? answer, string text)
    {
        OnRewardedSuccessAction = OnRewardedFailAction = null;
        answer.Tell(text, Stage.Log);
    }

    private void AnswerInterstitial(Action<string>? answer, string text)
    {
        OnInterstitialLoadSuccessAction = OnInterstitialLoadFailedAction = null;
        answer.Tell(text, Stage.Log);
    }

    private void LoadRewardedAdLater()
    {
        _retry?.Stop();
        if (IsRunning) _retry = Run(Retry(MathF.Pow(2, Math.Min(MostDoublings, retryAttempt))));
    }

    private IEnumerator Retry(float pause)
    {
        yield return Wait.Seconds(pause);
        LoadRewardedAd();
    }
}
