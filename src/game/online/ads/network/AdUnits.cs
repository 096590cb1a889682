namespace ads;

/// <summary>What a network calls the places that it fills. They come with the contract, so they stand in the settings.</summary>
public sealed record AdUnits(string Banner, string Rewarded, string Interstitial)
{
    // Of the width of the screen: the name of the place needs the rest.
    private const int BannerPercent = 47;

    /// <param name="setting">Gives a setting by its name, or null.</param>
    public static AdUnits Read(Func<string, string?> setting) => new(
        setting("PELUNDI_AD_BANNER") ?? "", setting("PELUNDI_AD_REWARDED") ?? "", setting("PELUNDI_AD_INTERSTITIAL") ?? "");

    internal AdRequest BannerOn(IAdNetwork network) => new(AdKind.Banner, Banner, network.ScreenWidth / 100 * BannerPercent);
}
