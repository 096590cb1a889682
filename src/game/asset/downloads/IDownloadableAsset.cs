using tovarine.util;

namespace asset;

/// <summary>A voice clip, or the full picture of a cutscene. It is downloaded once, and loaded into memory before each use.</summary>
public interface IDownloadableAsset
{
    string ID { get; }
    DownloadStatus Status { get; }

    /// <summary>Size of the file in bytes.</summary>
    long Size { get; }

    /// <summary>Downloads the file if necessary. It can only be loaded afterwards.</summary>
    Task<RequestResult> Download();

    /// <summary>Loads the asset into memory. Each successful call must be followed by a <see cref="Release"/>.</summary>
    Task<Result> LoadAsset();

    /// <summary>Ends one use of the asset.</summary>
    void Release();
}

/// <summary>
/// State of an asset: None is not downloaded or outdated, Ready is on the disk, and Loaded is in memory. FailLoad means that a
/// download has arrived, but couldn't be stored.
/// </summary>
public enum DownloadStatus { None, Downloading, FailDownload, Ready, Loaded, Loading, FailLoad }
