using System.Runtime.InteropServices;
using System.Text.Json;
using tovarine.util;

namespace save;

/// <summary>
/// Backs up saved data that this build couldn't read completely, byte for byte, in files beside the saves. Otherwise it would be
/// lost with the next save. Failed backups are retried by <see cref="KeepWaiting"/>.
/// </summary>
internal sealed class UnreadableDataBackup
{
    private readonly List<(string Name, JsonElement Json)> _waiting = [];
    private readonly Lock _files = new();

    /// <summary>Backs up data. The same data is written only once; different data with the same name gets a numbered file.</summary>
    public Task<Result> BackUp(string name, JsonElement json)
    {
        _waiting.Add((name, json));
        return KeepWaiting();
    }

    /// <summary>Writes all pending backups. Don't overwrite any save until this has succeeded.</summary>
    public async Task<Result> KeepWaiting()
    {
        string folder = Path.Combine(Stage.Current.Platform.DataFolder, "originals");
        foreach ((string Name, JsonElement Json) original in _waiting.ToArray())
        {
            Result written = await BackgroundWork.Run(() => Write(folder, original.Name, original.Json));
            if (written.IsFail) return written;
            _waiting.Remove(original);
        }
        return Result.Success();
    }

    private Result Write(string folder, string name, JsonElement json)
    {
        ReadOnlySpan<byte> bytes = JsonMarshal.GetRawUtf8Value(json);
        try
        {
            lock (_files)
            {
                if (FreePath(Path.Combine(folder, name), bytes) is { } path) AtomicFile.Write(path, bytes);
            }
            return Result.Success();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Result.Fail(error.Message);
        }
    }

    /// <summary>An unused path, or null if a file already has these contents.</summary>
    private static string? FreePath(string start, ReadOnlySpan<byte> bytes)
    {
        string path = $"{start}.json";
        for (int copy = 2; File.Exists(path); copy++)
        {
            if (bytes.SequenceEqual(File.ReadAllBytes(path))) return null;
            path = $"{start} {copy}.json";
        }
        return path;
    }
}
