namespace ads;

/// <summary>A network that pays for advertisements: all that the game needs of one, whoever runs it.</summary>
public interface IAdNetwork
{
    /// <summary>How wide the screen is, in the units in which the network counts.</summary>
    int ScreenWidth { get; }

    /// <summary>Who plays may be a child. It must choose its advertisements for one.</summary>
    void RestrictAge();

    /// <summary>Begins to load one. What becomes of it is told step by step, on the game's thread.</summary>
    INetworkView Load(AdRequest request, Action<AdNews> tell);
}

/// <summary>Where the network draws an advertisement.</summary>
public interface INetworkView
{
    void Show();
    void Hide();
    void Destroy();
}

public enum AdKind { Banner, Interstitial, Rewarded }

/// <summary>What is wanted, for which place by the network's own name. Only a banner has a width: the others fill the screen.</summary>
public sealed record AdRequest(AdKind Kind, string UnitId, int Width = 0);

public enum AdStep { Loaded, Failed, Shown, Rewarded, Dismissed }

/// <summary>What has become of an advertisement. If it has failed, the network says why.</summary>
public readonly record struct AdNews(AdStep Step, string Message = "");
