namespace engine;

/// <summary>Writes files whole or not at all, also when the power goes.</summary>
public static class WholeFile
{
    private static readonly TimeSpan LongestLook = TimeSpan.FromSeconds(1);

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string fresh = path + ".new";
        using (FileStream file = File.Create(fresh))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        // A virus scanner looks into every new file for a moment, and Windows moves none that is in use.
        if (OperatingSystem.IsWindows() && SpinWait.SpinUntil(() => TryMove(fresh, path), LongestLook)) return;
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Writes it in the background.</summary>
    public static Task WriteAsync(string path, byte[] bytes) => Background.Run(() =>
    {
        Write(path, bytes);
        return true;
    });

    private static bool TryMove(string fresh, string path)
    {
        try
        {
            File.Move(fresh, path, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
