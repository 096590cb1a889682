namespace ads;

/// <summary>A network that pays for advertisements: all that the game needs of one, whoever runs it.</summary>
public interface IAdNetwork
{
    /// <summary>How wide the screen is, in the units in which the network counts.</summary>
    int ScreenWidth { get; }

    /// <summary>Who plays may be a child. It must choose its advertisements for one.</summary>
    void RestrictAge();

    /// <summary>Makes room for one. What becomes of it is told step by step, on the game's thread.</summary>
    INetworkView Create(AdRequest request, Action<AdNews> tell);
}

/// <summary>Where the network draws an advertisement: a banner in the middle of the upper edge, all others over the whole screen.</summary>
public interface INetworkView
{
    void Load();
    void Show();
    void Hide();
    void Destroy();
}

/// <summary>A broker who asks several networks for an advertisement and takes the best.</summary>
public interface IAdMediation
{
    /// <param name="sdkKey">Whose game it is.</param>
    /// <param name="userId">Who plays.</param>
    void Start(string sdkKey, string userId);

    /// <summary>Tells from now on, on the game's thread, what becomes of all advertisements of a kind.</summary>
    void Follow(AdKind kind, Action<AdNews> tell);

    void Load(AdRequest request);
}

public enum AdKind { Banner, Interstitial, Rewarded }

/// <summary>What is wanted, for which place by the network's own name. Only a banner has a width: the others fill the screen.</summary>
public sealed record AdRequest(AdKind Kind, string UnitId, int Width = 0);

public enum AdStep
{
    Loaded, FailedToLoad, Shown, FailedToShow, Impression, Clicked, LeftApplication, ReturnedToApplication, Rewarded, Dismissed,
}

/// <summary>What has become of an advertisement.</summary>
/// <param name="Step">What it is.</param>
/// <param name="Text">Why it has failed, what an impression was worth, or what the reward is.</param>
/// <param name="Amount">How much of the reward.</param>
public readonly record struct AdNews(AdStep Step, string Text = "", int Amount = 0);
