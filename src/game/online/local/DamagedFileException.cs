namespace online;

/// <summary>The file of the store could not be read and has been put aside. The next request finds a sound one.</summary>
internal sealed class DamagedFileException(string reason, bool hasCopy) : Exception(reason)
{
    /// <summary>It is the last good copy, and not a new one.</summary>
    public bool HasCopy => hasCopy;
}
