using core;
using environment;
using time;
using tovarine.util;

namespace ads;

/// <summary>
/// Shows the advertisements of a scene by one of several networks. Needs a scene object with an <see cref="AdExtension"/> for
/// each network; the network can be changed at any time. Also has some shortcuts for developers. Not used
/// by the game.
/// </summary>
public sealed class AdManager : Component
{
    private const int ShiftHours = 2;

    /// <summary>The first instance. Later ones remove themselves.</summary>
    public static AdManager? Instance { get; private set; }

    public AdNetwork adNetwork { get; set; } = AdNetwork.NetworkB;

    public AdExtensionMediation? adMediation => field ??= Object.Get<AdExtensionMediation>();
    public AdExtensionNetworkB? adNetworkB => field ??= Object.Get<AdExtensionNetworkB>();
    public AdExtensionNetworkC? adNetworkC { get => field ??= Object.Get<AdExtensionNetworkC>(); init; }

    /// <summary>Destination of <see cref="FastTravel"/>.</summary>
    public SceneData? TargetScene { get; init; }

    public bool hasInitialized => SelectedExtension is { InitializationState: AdInitializationState.SuccessfullyInitialized };
    public bool isRewardedReady => SelectedExtension is AdExtensionNetworkC { isRewardedAdReady: true };

    private AdExtension? SelectedExtension => adNetwork switch
    {
        AdNetwork.Mediation => adMediation,
        AdNetwork.NetworkB => adNetworkB,
        AdNetwork.NetworkC => adNetworkC,
        _ => null,
    };

    /// <summary>Whether there is a network connection for advertisements.</summary>
    public static bool IsOnline() => !DebugSwitches.ForceOffline && Stage.Current.Platform.HasNetwork();

    /// <summary>Shows the banner. The callback is only called on failure.</summary>
    public void ShowBannerAd(AdResultCallback? callback)
    {
        if (IsOnline())
        {
            SelectedExtension?.ShowBannerAd();
            return;
        }
        const string message = "Online state is: False\nShow Offline Banner instead...";
        GameLog.Log(message);
        callback?.Invoke(false, message);
    }

    public void HideBannerAd() => SelectedExtension?.HideBannerAd();
    public void DestroyBannerAd() => SelectedExtension?.DestroyBannerAd();
    public void ShowInterstitialAd(AdResultCallback? callback) => SelectedExtension?.ShowInterstitialAd(callback);
    public void ShowRewardedAd(AdResultCallback? callback) => SelectedExtension?.ShowRewardedAd(callback);

    public void FastTravel()
    {
        if (TargetScene is not null) GLOBAL.App.LoadArea(TargetScene);
    }

    public static void ForwardTime() => ShiftTime(ShiftHours);
    public static void ReverseTime() => ShiftTime(-ShiftHours);

    public static string ColorString(string text, Color color, bool bold)
    {
        string colored = TextFormat.Colorize(text, $"#{Hex(color.R)}{Hex(color.G)}{Hex(color.B)}{Hex(color.A)}");
        return bold ? TextFormat.Bold(colored) : colored;

        static string Hex(float component) => $"{(int)MathF.Round(component * 255):X2}";
    }

    public static string ColorString(string text, string colorName, bool bold) => ColorString(text, colorName switch
    {
        "green" => new Color(0.2f, 1, 0.5f),
        "red" => new Color(1, 0.1f, 0.4f),
        _ => Color.White,
    }, bold);

    protected override void OnCreate()
    {
        if (Instance is { IsDestroyed: false }) Remove();
        else Instance = this;
    }

    /// <summary>Changes the time by some hours, but stays within the current day.</summary>
    private static void ShiftTime(int hours)
    {
        Time now = Time.Now;
        SystemLocator.GameClock.Set(now with { hour = Math.Clamp(now.hour + hours, 0, 23) }, Date.Now);
    }
}

/// <summary>The services through which an <see cref="AdManager"/> can show advertisements.</summary>
public enum AdNetwork { None = -1, Mediation, NetworkB, NetworkC }
