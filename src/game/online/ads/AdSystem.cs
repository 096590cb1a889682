using System.Collections;
using core;
using gameEvent;
using online;
using tovarine.util;

namespace ads;

/// <summary>
/// Advertisements, and the front door of this folder: posters of the village, which the <see cref="OfflineAdsProcessor"/>
/// shows. Whoever wants one raises a <see cref="RewardedAdRequestEvent"/> or a <see cref="BannerRequestEvent"/>. What a real
/// network would need stands ready in <c>network/</c>; nothing starts it.
/// </summary>
public sealed class AdSystem(IAdProcessor processor) : IGameSystem
{
    private const string Preference = "Posters";

    /// <summary>Whether she likes to see any. This computer remembers it, not a saved game.</summary>
    public static bool IsWanted
    {
        get => Stage.Current.Machine.Preferences.Get(Preference, true);
        set => Stage.Current.Machine.Preferences.Set(Preference, value);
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

    /// <summary>A poster that still hangs there belongs to the game that she leaves.</summary>
    public void Clear() => processor.Initialize().LogFailure(Stage.Current.Log);

    private void OnBannerRequest(BannerRequestEvent request)
    {
        if (!request.show) processor.HideBanner();
        else if (IsWanted) request.result = ShowWhenReady(processor.ShowBanner);
    }

    private void OnRewardedAdRequest(RewardedAdRequestEvent request)
    {
        if (IsWanted) request.result = ShowWhenReady(processor.RequestRewardedAds);
    }

    private async Task<Result> ShowWhenReady(Func<Task<Result>> show) =>
        !processor.HasInitialize() && await processor.Initialize() is { IsFail: true } refusal ? refusal : await show();
}
