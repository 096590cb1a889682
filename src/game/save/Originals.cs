using System.Runtime.InteropServices;
using System.Text.Json;
using tovarine.util;

namespace save;

/// <summary>
/// Keeps what this build could not read whole, letter for letter, in files beside the saves: the next save would put
/// something smaller in its place. What cannot be written at once is tried again by <see cref="KeepWaiting"/>.
/// </summary>
internal sealed class Originals
{
    private readonly List<(string Name, JsonElement Json)> _waiting = [];
    private readonly Lock _files = new();

    /// <summary>The same original is kept once; another one of the same name gets a file beside it.</summary>
    public Task<Result> Keep(string name, JsonElement json)
    {
        _waiting.Add((name, json));
        return KeepWaiting();
    }

    /// <summary>Nothing may be replaced until this went well.</summary>
    public async Task<Result> KeepWaiting()
    {
        string folder = Path.Combine(Stage.Current.Machine.DataFolder, "originals");
        foreach ((string Name, JsonElement Json) original in _waiting.ToArray())
        {
            Result written = await Background.Run(() => Write(folder, original.Name, original.Json));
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
                if (FreePath(Path.Combine(folder, name), bytes) is { } path) WholeFile.Write(path, bytes);
            }
            return Result.Success();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Result.Fail(error.Message);
        }
    }

    /// <summary>A file that is not there yet, or null when one of them holds just this.</summary>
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
