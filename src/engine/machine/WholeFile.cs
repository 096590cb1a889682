namespace engine;

/// <summary>Writes files whole or not at all, also when the power goes.</summary>
public static class WholeFile
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string fresh = path + ".new";
        using (FileStream file = File.Create(fresh))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Writes it in the background.</summary>
    public static Task WriteAsync(string path, byte[] bytes) => Background.Run(() =>
    {
        Write(path, bytes);
        return true;
    });
}
