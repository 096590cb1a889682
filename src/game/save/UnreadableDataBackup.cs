using System.Runtime.InteropServices;
using System.Text.Json;
using tovarine.util;

namespace save;

/// <summary>
/// Backs up saved data that this build couldn't read completely, byte for byte, in files beside the saves. Otherwise it would be
/// lost with the next save. Failed backups are retried by <see cref="WritePending"/>.
/// </summary>
internal sealed class UnreadableDataBackup
{
    private readonly List<(string Name, JsonElement Json)> _pending = [];
    private readonly Lock _fileLock = new();

    /// <summary>Backs up data. The same data is written only once; different data with the same name gets a numbered file.</summary>
    public Task<Result> BackUp(string name, JsonElement json)
    {
        _pending.Add((name, json));
        return WritePending();
    }

    /// <summary>Writes all pending backups. Don't overwrite any save until this has succeeded.</summary>
    public async Task<Result> WritePending()
    {
        string folder = Path.Combine(Stage.Current.Platform.DataFolder, "originals");
        foreach ((string Name, JsonElement Json) original in _pending.ToArray())
        {
            Result result = await BackgroundWork.Run(() => Write(folder, original.Name, original.Json));
            if (result.IsFail) return result;
            _pending.Remove(original);
        }
        return Result.Success();
    }

    private Result Write(string folder, string name, JsonElement json)
    {
        ReadOnlySpan<byte> bytes = JsonMarshal.GetRawUtf8Value(json);
        try
        {
            lock (_fileLock)
            {
                if (FindUnusedPath(Path.Combine(folder, name), bytes) is { } path) AtomicFile.Write(path, bytes);
            }
            return Result.Success();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Result.Fail(error.Message);
        }
    }

    /// <summary>An unused path, or null if a file already has these contents.</summary>
    private static string? FindUnusedPath(string basePath, ReadOnlySpan<byte> bytes)
    {
        string path = $"{basePath}.json";
        for (int number = 2; File.Exists(path); number++)
        {
            if (bytes.SequenceEqual(File.ReadAllBytes(path))) return null;
            path = $"{basePath} {number}.json";
        }
        return path;
    }
}
