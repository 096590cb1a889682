namespace engine;

/// <summary>Writes files atomically: even after a power cut, a file has either its old or its new content.</summary>
public static class AtomicFile
{
    private static readonly TimeSpan MoveTimeout = TimeSpan.FromSeconds(1);

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string temporaryPath = path + ".new";
        using (FileStream file = File.Create(temporaryPath))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        // Virus scanners open each new file for a moment, and Windows can't move an open file.
        if (OperatingSystem.IsWindows() && SpinWait.SpinUntil(() => TryMove(temporaryPath, path), MoveTimeout)) return;

        // Without `TryMove`, so that the caller gets the exception.
        File.Move(temporaryPath, path, overwrite: true);
    }

    /// <summary>Like <see cref="Write"/>, in the background.</summary>
    public static Task WriteAsync(string path, byte[] bytes) => BackgroundWork.Run(() =>
    {
        Write(path, bytes);
        return true; // background work must have a result
    });

    private static bool TryMove(string temporaryPath, string path)
    {
        try
        {
            File.Move(temporaryPath, path, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
