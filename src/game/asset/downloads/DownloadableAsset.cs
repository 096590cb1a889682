using core;
using online;
using tovarine.util;

namespace asset;

/// <summary>
/// Base class of downloadable assets: the author's data about the file, and its state in this run, which the
/// <see cref="AssetHubSystem"/> maintains.
/// </summary>
public abstract class DownloadableAsset : IDownloadableAsset
{
    /// <summary>Also the name of the file, on the server and in <c>content/downloads</c>.</summary>
    public required string name { get; init; }

    /// <summary>Size of the file in bytes, to tell the player how much will be downloaded.</summary>
    public required long size { get; init; }

    // The authors' fields under the names of the interface.
    public string ID => name;
    public long Size => size;
    public DownloadStatus Status { get; internal set; }

    /// <summary>Version on the server, or 0 if it is unknown.</summary>
    public int Version { get; internal set; }

    /// <summary>Version stored on this computer, or -1 if there is none.</summary>
    public int LocalVersion { get; internal set; } = -1;

    /// <summary>Path of the stored file, or an empty text.</summary>
    public string PathResources { get; internal set; } = "";

    /// <summary>Status while the asset isn't in use. An outdated file can still be loaded, but counts as not downloaded.</summary>
    internal DownloadStatus StatusWhenUnused => LocalVersion >= Version ? DownloadStatus.Ready : DownloadStatus.None;

    /// <summary>Number of current users.</summary>
    public int ReferenceCount { get; internal set; }

    /// <summary>Folder on the server.</summary>
    public abstract BundleKind Bundle { get; }

    /// <summary>Lock for loading: other callers wait, and then share the result.</summary>
    internal SemaphoreSlim LoadLock { get; } = new(1);

    public Task<RequestResult> Download() => SystemLocator.AssetHubSystem.Download(this);
    public Task<Result> LoadAsset() => SystemLocator.AssetHubSystem.Load(this);

    public void Release()
    {
        if (ReferenceCount == 0) return;

        ReferenceCount--;
        if (ReferenceCount > 0) return;

        Status = StatusWhenUnused;
        Unload();
    }

    public override string ToString() => name;

    /// <summary>Compares the author's data with the file in <c>content/downloads</c>.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(DownloadableAsset asset)
    {
        var downloads = new LocalDownloads(Stage.Current.Platform.ContentFolder);
        string folder = asset.Bundle.ToString().ToLowerInvariant();
        if (downloads.Find(folder, asset.name) is not { } file)
        {
            yield return ("name", $"has no file in downloads/{folder}");
            yield break;
        }
        long fileSize = new FileInfo(file).Length;
        if (fileSize != asset.size) yield return ("size", $"must be {fileSize}");
    }

    /// <summary>Decodes the file into a picture or a sound. False if it isn't a valid one.</summary>
    internal abstract Task<bool> Convert(byte[] file);

    /// <summary>Loads the replacement for a missing file.</summary>
    internal abstract Task LoadDefault();

    /// <summary>Called when the last user has released the asset. Frees its memory.</summary>
    protected abstract void Unload();
}
