namespace ads;

/// <summary>An advertising network. Adapters implement this for its SDK. Not used by the game.</summary>
public interface IAdNetwork
{
    /// <summary>Width of the screen in the network's own units.</summary>
    int ScreenWidth { get; }

    /// <summary>Tells the network to choose advertisements that are suitable for children.</summary>
    void RestrictAge();

    /// <summary>Creates the view of an advertisement. Its events are reported on the game's main thread.</summary>
    INetworkView Create(AdRequest request, Action<AdEvent> onEvent);
}

/// <summary>An advertisement on the screen: a banner in the middle of the upper edge, all other kinds in full screen.</summary>
public interface INetworkView
{
    void Load();
    void Show();
    void Hide();
    void Destroy();
}

/// <summary>An ad mediation service, which chooses the best offer of several networks. Not used by the game.</summary>
public interface IAdMediation
{
    /// <param name="sdkKey">Key of the game's account.</param>
    /// <param name="userId">Id of the player.</param>
    void Start(string sdkKey, string userId);

    /// <summary>Subscribes to the events of all advertisements of a kind. They are reported on the game's main thread.</summary>
    void Subscribe(AdKind kind, Action<AdEvent> onEvent);

    void Load(AdRequest request);
}

/// <summary>Kinds of advertisements: a banner, and in full screen one without and one with a reward for the player.</summary>
public enum AdKind { Banner, Interstitial, Rewarded }

/// <summary>Request for an advertisement. The id is that of the advertising space. Only banners have a width.</summary>
public sealed record AdRequest(AdKind Kind, string UnitId, int Width = 0);

/// <summary>What has happened to an advertisement.</summary>
public enum AdStep
{
    Loaded, FailedToLoad, Shown, FailedToShow, Impression, Clicked, LeftApplication, ReturnedToApplication, Rewarded, Dismissed,
}

/// <summary>An event in the life of an advertisement.</summary>
/// <param name="Step">Kind of event.</param>
/// <param name="Text">Reason for a failure, value of an impression, or kind of reward.</param>
/// <param name="Amount">Amount of the reward.</param>
public readonly record struct AdEvent(AdStep Step, string Text = "", int Amount = 0);
