using tovarine.util;

namespace ads;

/// <summary>Shows advertisements, wherever they come from.</summary>
public interface IAdProcessor
{
    /// <summary>Whether it can show something at once.</summary>
    bool HasInitialize();

    /// <summary>Makes it ready. Whatever it shows goes.</summary>
    Task<Result> Initialize();

    /// <summary>Shows a small one at the upper edge of the screen.</summary>
    Task<Result> ShowBanner();
    void HideBanner();

    /// <summary>Shows one that she gets something for. Succeeds when she has seen all of it.</summary>
    Task<Result> RequestRewardedAds();
}
