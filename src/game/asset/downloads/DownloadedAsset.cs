namespace asset;

/// <summary>Metadata of a downloaded file: the asset's id and version.</summary>
public sealed record DownloadedAsset(int version, string fileID);
