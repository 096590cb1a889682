using core;
using online;
using tovarine.util;

namespace asset;

/// <summary>
/// What voices and full pictures share: what authors say about the file, and what the <see cref="AssetHubSystem"/> has
/// found out about it since the game was started.
/// </summary>
public abstract class DownloadableAsset : IDownloadableAsset
{
    /// <summary>Also its file's name, here and on the server.</summary>
    public required string name { get; init; }

    /// <summary>Bytes of its file. She is told how much there is to fetch.</summary>
    public required long size { get; init; }

    public string ID => name;
    public long Size => size;
    public DownloadStatus Status { get; internal set; }

    /// <summary>Which version there is to fetch; 0 when nobody could tell.</summary>
    public int Version { get; internal set; }

    /// <summary>Which version is kept on her computer; -1 when none is.</summary>
    public int LocalVersion { get; internal set; } = -1;

    /// <summary>Where it is kept on her computer, if it is.</summary>
    public string PathResources { get; internal set; } = "";

    /// <summary>While nobody uses it. An outdated one serves until a newer one has come, but it is still to be fetched.</summary>
    internal DownloadStatus StatusAtRest => LocalVersion >= Version ? DownloadStatus.Ready : DownloadStatus.None;

    /// <summary>How many use it now.</summary>
    public int ReferenceCount { get; internal set; }

    /// <summary>Where it lies on the server.</summary>
    public abstract BundleKind Bundle { get; }

    /// <summary>Who wants it while another loads it waits for him, and shares what he gets.</summary>
    internal SemaphoreSlim Turn { get; } = new(1);

    public Task<RequestResult> Download() => SystemLocator.AssetHubSystem.Download(this);
    public Task<Result> LoadAsset() => SystemLocator.AssetHubSystem.Load(this);

    public void Release()
    {
        if (ReferenceCount == 0 || --ReferenceCount > 0) return;
        Status = StatusAtRest;
        LetGo();
    }

    public override string ToString() => name;

    /// <summary>Compares what authors say with the file in <c>content/downloads</c>.</summary>
    public static IEnumerable<(string Field, string Fault)> FaultsOf(DownloadableAsset asset)
    {
        var shelf = new DownloadShelf(Stage.Current.Machine.ContentFolder);
        string folder = asset.Bundle.ToString().ToLowerInvariant();
        if (shelf.Find(folder, asset.name) is not { } file) yield return ("name", $"has no file in downloads/{folder}");
        else if (new FileInfo(file).Length is var size && size != asset.size) yield return ("size", $"must be {size}");
    }

    /// <summary>Makes something of its file that can be shown or played. False when the file is none of its kind.</summary>
    internal abstract Task<bool> Convert(byte[] file);

    /// <summary>Has ready what takes its place.</summary>
    internal abstract Task LoadDefault();

    /// <summary>Nobody uses it any more.</summary>
    protected abstract void LetGo();
}
