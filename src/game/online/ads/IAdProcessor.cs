using tovarine.util;

namespace ads;

/// <summary>Shows advertisements, whatever their source is.</summary>
public interface IAdProcessor
{
    /// <summary>Whether an advertisement can be shown at once.</summary>
    bool HasInitialize();

    /// <summary>Prepares the next advertisements, and removes a visible one.</summary>
    Task<Result> Initialize();

    /// <summary>Shows a banner at the upper edge of the screen.</summary>
    Task<Result> ShowBanner();
    void HideBanner();

    /// <summary>Shows a rewarded advertisement. Succeeds when the player has watched it to the end.</summary>
    Task<Result> RequestRewardedAds();
}
