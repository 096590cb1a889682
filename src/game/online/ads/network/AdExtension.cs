namespace ads;

/// <summary>Called with the result of a request for an advertisement. On failure, the message contains the reason.</summary>
public delegate void AdResultCallback(bool success, string message);

/// <summary>State of the connection to an advertising service.</summary>
public enum AdInitializationState { PendingInitialize, Initializing, SuccessfullyInitialized, FailedToInitialize }

/// <summary>An extension that connects to a real advertising service. Not used by the game.</summary>
public interface IAdExtension
{
    AdInitializationState InitializationState { get; }
}

/// <summary>
/// Connects an advertising network to the <see cref="AdManager"/> on the same scene object. Methods that a network doesn't
/// support do nothing. Not used by the game.
/// </summary>
public abstract class AdExtension : Component
{
    public AdInitializationState InitializationState { get; protected set; }

    public virtual void LoadBannerAd() { }
    public virtual void ShowBannerAd() { }
    public virtual void HideBannerAd() { }
    public virtual void DestroyBannerAd() { }

    public virtual void LoadInterstitialAd() { }
    public abstract void ShowInterstitialAd(AdResultCallback? callback);

    public virtual void LoadRewardedAd() { }
    public abstract void ShowRewardedAd(AdResultCallback? callback);
}
