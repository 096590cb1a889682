namespace asset;

/// <summary>A voice or a full picture: fetched once, and in memory only while somebody uses it.</summary>
public interface IDownloadableAsset
{
    string ID { get; }
    DownloadStatus Status { get; }

    /// <summary>Bytes of its file, as authors have written it down.</summary>
    long Size { get; }

    /// <summary>One of its users needs it no longer.</summary>
    void Release();
}

public enum DownloadStatus { None, Downloading, FailDownload, Ready, Loaded, Loading, FailLoad, LoadDefault }
