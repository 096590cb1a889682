namespace ads;

/// <summary>How a request for an advertisement went. When it failed, the message says why.</summary>
public delegate void AdResultCallback(bool success, string message);

public enum AdInitializationState { PendingInitialize, Initializing, SuccessfullyInitialized, FailedToInitialize }

/// <summary>An extension with somebody behind it who pays.</summary>
public interface IAdExtension
{
    AdInitializationState InitializationState { get; }
}

/// <summary>
/// Puts one network at the service of the <see cref="AdManager"/>, on whose scene object it stands. What it has no means for does
/// nothing.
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
