using tovarine.util;

namespace asset;

/// <summary>A voice or a full picture: fetched once, and in memory only while somebody uses it.</summary>
public interface IDownloadableAsset
{
    string ID { get; }
    DownloadStatus Status { get; }

    /// <summary>Bytes of its file, as authors have written it down.</summary>
    long Size { get; }

    /// <summary>Fetches its file, unless that is there already. Until then it cannot be loaded.</summary>
    Task<RequestResult> Download();

    /// <summary>Makes it ready to be seen or heard. Each success is one use, which ends with <see cref="Release"/>.</summary>
    Task<Result> LoadAsset();

    /// <summary>One of its users needs it no longer.</summary>
    void Release();
}

public enum DownloadStatus { None, Downloading, FailDownload, Ready, Loaded, Loading, FailLoad }
