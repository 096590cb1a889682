using System.Collections;
using core;

namespace ads;

/// <summary>
/// Keeps the place of a network with which there is no contract yet: it starts like the others, shows nothing and answers nobody.
/// </summary>
public sealed class AdExtensionNetworkB : AdExtension
{
    // What a network would tell, once there is one.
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
