namespace engine;

/// <summary>
/// Keeps other runs of the game out of a folder. The system itself holds the lock and lets go of it when the process dies,
/// however it dies; the empty file that stays behind means nothing.
/// </summary>
internal sealed class FolderClaim : IDisposable
{
    private readonly FileStream? _lock;

    public FolderClaim(string folder)
    {
        try
        {
            _lock = new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (IsInUse(error))
        {
            IsRefused = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written, two games cannot harm each other.
        }
    }

    /// <summary>Another run has the folder.</summary>
    public bool IsRefused { get; }

    public void Dispose() => _lock?.Dispose();

    // The numbers of Windows, Linux and macOS for it: the exception has no type of its own.
    private static bool IsInUse(IOException error) => error.HResult is unchecked((int)0x80070020) or 11 or 35;
}
