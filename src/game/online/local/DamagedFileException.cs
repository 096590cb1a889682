namespace online;

/// <summary>The database file was damaged and has been moved aside. The next request finds a usable one.</summary>
internal sealed class DamagedFileException(string reason, bool hasBackup) : Exception(reason)
{
    /// <summary>Whether the backup has replaced the file; otherwise a new one has.</summary>
    public bool HasBackup => hasBackup;
}
