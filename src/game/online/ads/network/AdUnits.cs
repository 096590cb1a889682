namespace ads;

/// <summary>What a network calls the places that it fills. They come with the contract, so they stand in the settings.</summary>
public sealed record AdUnits(string Banner, string Rewarded, string Interstitial)
{
    // Of the width of the screen: the name of the place needs the rest.
    private const int BannerPercent = 47;

    /// <param name="setting">Gives a setting by its name, or null.</param>
    public static AdUnits Read(Func<string, string?> setting) => new(
        setting("PELUNDI_AD_BANNER") ?? "", setting("PELUNDI_AD_REWARDED") ?? "", setting("PELUNDI_AD_INTERSTITIAL") ?? "");

    /// <summary>A new banner, on its way and not yet to be seen.</summary>
    internal INetworkView LoadBanner(IAdNetwork network, Action<AdNews> tell)
    {
        int width = network.ScreenWidth / 100 * BannerPercent;
        INetworkView banner = network.Create(new AdRequest(AdKind.Banner, Banner, width), tell);
        banner.Load();
        banner.Hide();
        return banner;
    }
}
