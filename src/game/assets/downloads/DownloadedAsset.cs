namespace asset;

/// <summary>What stands beside a downloaded file: whose it is, and in which version.</summary>
public sealed record DownloadedAsset(int version, string fileID);
