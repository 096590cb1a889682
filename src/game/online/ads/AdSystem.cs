using System.Collections;
using core;
using gameEvent;
using online;
using tovarine.util;

namespace ads;

/// <summary>
/// Shows advertisements: by default posters of the village, from the <see cref="OfflineAdsProcessor"/>. Other systems raise a
/// <see cref="RewardedAdRequestEvent"/> or a <see cref="BannerRequestEvent"/>. The classes in <c>network/</c> are prepared for
/// real advertisements, but not in use.
/// </summary>
public sealed class AdSystem(IAdProcessor processor) : IGameSystem
{
    private const string PreferenceName = "Posters";

    /// <summary>Whether the player wants to see advertisements. Stored on this computer, not in saved games.</summary>
    public static bool IsEnabled
    {
        get => Stage.Current.Platform.Preferences.Get(PreferenceName, true);
        set => Stage.Current.Platform.Preferences.Set(PreferenceName, value);
    }

    public string Alias => "Ads";

    public IEnumerator Initialize()
    {
        yield return processor.Initialize().ToWait();
    }

    public void NewGame()
    {
        Clear();
        EVENT.Register<BannerRequestEvent>(OnBannerRequest);
        EVENT.Register<RewardedAdRequestEvent>(OnRewardedAdRequest);
    }

    /// <summary>Removes a visible advertisement: <see cref="IAdProcessor.Initialize"/> does so, too.</summary>
    public void Clear() => processor.Initialize().LogFailure(Stage.Current.Log);

    private void OnBannerRequest(BannerRequestEvent request)
    {
        if (!request.show) processor.HideBanner();
        else if (IsEnabled) request.result = ShowWhenReady(processor.ShowBanner);
    }

    private void OnRewardedAdRequest(RewardedAdRequestEvent request)
    {
        if (IsEnabled) request.result = ShowWhenReady(processor.RequestRewardedAds);
    }

    private async Task<Result> ShowWhenReady(Func<Task<Result>> show)
    {
        if (!processor.HasInitialize())
        {
            Result initialized = await processor.Initialize();
            if (initialized.IsFail) return initialized;
        }
        return await show();
    }
}
