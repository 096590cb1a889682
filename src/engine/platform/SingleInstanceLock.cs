namespace engine;

/// <summary>
/// Lock file that keeps other instances of the game out of a folder. The operating system releases the lock when the process
/// ends, even after a crash. The empty file that remains has no meaning.
/// </summary>
internal sealed class SingleInstanceLock : IDisposable
{
    private readonly FileStream? _lock;

    public SingleInstanceLock(string folder)
    {
        try
        {
            _lock = new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (IsInUse(error))
        {
            IsTaken = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // If the folder isn't writable, two instances can't damage each other's files.
        }
    }

    /// <summary>Whether another instance uses the folder.</summary>
    public bool IsTaken { get; }

    public void Dispose() => _lock?.Dispose();

    // Error codes of Windows, Linux and macOS for a file in use. There is no exception type for it.
    private static bool IsInUse(IOException error) => error.HResult is unchecked((int)0x80070020) or 11 or 35;
}
