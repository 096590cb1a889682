using System.Collections;
using core;

namespace ads;

/// <summary>
/// Placeholder for a network without a contract. It initializes like the others, but shows nothing and never calls back.
/// Not used by the game.
/// </summary>
public sealed class AdExtensionNetworkB : AdExtension
{
    // Callbacks for the events of a future network.
    public Action<string>? OnBannerLoadSuccessAction { get; set; }
    public Action<string>? OnBannerLoadFailedAction { get; set; }
    public Action<string>? OnInterstitialLoadSuccessAction { get; private set; }
    public Action<string>? OnInterstitialLoadFailedAction { get; private set; }
    public Action<string>? OnRewardedLoadSuccessAction { get; private set; }
    public Action<string>? OnRewardedLoadFailedAction { get; private set; }

    public IEnumerator InitSystem()
    {
        InitializationState = AdInitializationState.Initializing;
        LoadBannerAd();
        yield return null;
        InitializationState = AdInitializationState.SuccessfullyInitialized;
        GameLog.Log("Network B is initialized");
    }

    public override void LoadBannerAd() => GameLog.Log("Creating banner view");

    public override void ShowInterstitialAd(AdResultCallback? callback)
    {
        OnInterstitialLoadSuccessAction = info =>
        {
            GameLog.Log("Interstitial Loaded Successfully...");
            callback?.Invoke(true, info);
        };
        OnInterstitialLoadFailedAction = info => callback?.Invoke(false, info);
    }

    public override void ShowRewardedAd(AdResultCallback? callback)
    {
        OnRewardedLoadFailedAction = info => callback?.Invoke(false, info);
        OnRewardedLoadSuccessAction = info => callback?.Invoke(true, info);
    }

    protected override void OnStart() => Run(InitSystem());
}
