using core;
using online;
using tovarine.util;

namespace ads;

/// <summary>Lets one of several networks show the advertisements. Which one can change at any time.</summary>
public sealed class AdManager(IReadOnlyDictionary<AdNetwork, IAdProcessor> networks) : IAdProcessor
{
    private static readonly Task<Result> s_none = Task.FromResult(Result.Fail("Ads not ready"));

    public AdNetwork adNetwork { get; set; } = AdNetwork.None;

    private IAdProcessor? Chosen => GLOBAL.IsOnline ? networks.GetValueOrDefault(adNetwork) : null;

    public bool HasInitialize() => Chosen?.HasInitialize() == true;
    public Task<Result> Initialize() => Chosen?.Initialize() ?? s_none;
    public Task<Result> ShowBanner() => Chosen?.ShowBanner() ?? s_none;

    /// <summary>Also what a network has shown that is no longer chosen.</summary>
    public void HideBanner()
    {
        foreach (IAdProcessor network in networks.Values) network.HideBanner();
    }

    public Task<Result> RequestRewardedAds() => Chosen?.RequestRewardedAds() ?? s_none;
}

public enum AdNetwork { None = -1, Mediation, NetworkB, NetworkC }
