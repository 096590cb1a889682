namespace ads;

/// <summary>Ids of the advertising spaces, which the network assigns. Read from environment settings. Not used by the game.</summary>
public sealed record AdUnits(string Banner, string Rewarded, string Interstitial)
{
    // Percentage of the screen's width. The name of the place needs the rest.
    private const int BannerPercent = 47;

    /// <param name="readSetting">Returns a setting by its name, or null.</param>
    public static AdUnits Read(Func<string, string?> readSetting) => new(
        readSetting("PELUNDI_AD_BANNER") ?? "", readSetting("PELUNDI_AD_REWARDED") ?? "", readSetting("PELUNDI_AD_INTERSTITIAL") ?? "");

    /// <summary>Creates a hidden banner, and starts loading it.</summary>
    internal INetworkView LoadBanner(IAdNetwork network, Action<AdEvent> onEvent)
    {
        int width = network.ScreenWidth / 100 * BannerPercent;
        INetworkView banner = network.Create(new AdRequest(AdKind.Banner, Banner, width), onEvent);
        banner.Load();
        banner.Hide();
        return banner;
    }
}
