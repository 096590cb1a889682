using System.Collections.Immutable;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace core;

/// <summary>
/// The last errors from the log, in memory and in the player's data folder. Thread-safe. Saves run in the background, one by one.
/// </summary>
internal sealed class LogFile
{
    private const int MaxLines = 21;

    // Lines that are kept from earlier runs. Room remains for the first error of this run.
    private const int MaxOlderLines = MaxLines - 1;

    private static readonly JsonSerializerOptions ReadableJson = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Platform _platform;
    private readonly string _path;
    private readonly Lock _queueLock = new();
    private Task _lastSave;
    private ImmutableArray<string> _lines = [];
    private ImmutableArray<string> _saved;

    public LogFile(Platform platform)
    {
        _platform = platform;
        _path = Path.Combine(platform.DataFolder, "pelundi_log.pln");
        _lastSave = ReadOlderLines(); // first, or a save would overwrite them
        platform.Log.Written += Record;
        platform.Ending += SaveNow;
    }

    /// <summary>Stops recording.</summary>
    public void Close()
    {
        _platform.Log.Written -= Record;
        _platform.Ending -= SaveNow;
    }

    public void Add(string line)
    {
        ImmutableInterlocked.Update(ref _lines, static (lines, line) => Last([.. lines, line]), line);
        SaveAsync();
    }

    public void Clear()
    {
        ImmutableInterlocked.Update(ref _lines, static _ => []);
        SaveAsync();
    }

    public string GetReport() => string.Concat(_lines.Select(static line => $"- {line}\n"));

    public Task SaveAsync()
    {
        lock (_queueLock) return _lastSave = SaveAfter(_lastSave);
    }

    private static ImmutableArray<string> Last(IEnumerable<string> lines) => [.. lines.TakeLast(MaxLines)];

    private void Record(LogLine line)
    {
        if (line.Kind is LogKind.Error or LogKind.Exception) Add($"{line.Text}\n{line.Trace}");
    }

    // Blocks until the file is written, as the game is about to end.
    private void SaveNow() => SaveAsync().GetAwaiter().GetResult();

    private async Task SaveAfter(Task previousSave)
    {
        await previousSave.ConfigureAwait(false);
        ImmutableArray<string> lines = _lines;
        if (lines == _saved) return;
        try
        {
            await AtomicFile.WriteAsync(_path, JsonSerializer.SerializeToUtf8Bytes(new Stored(lines), ReadableJson)).ConfigureAwait(false);
            _saved = lines;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _platform.Log.Warning($"The game log cannot be written: {error.Message}"); // no error: that would be recorded, too
        }
    }

    private async Task ReadOlderLines()
    {
        if (!File.Exists(_path)) return;
        try
        {
            byte[] bytes = await File.ReadAllBytesAsync(_path).ConfigureAwait(false);
            if (JsonSerializer.Deserialize<Stored>(bytes) is not { lines.IsDefault: false } older) return;
            ImmutableInterlocked.Update(
                ref _lines, static (lines, older) => Last([.. older.TakeLast(MaxOlderLines), .. lines]), older.lines);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            _platform.Log.Warning($"The game log of earlier games cannot be read: {error.Message}");
        }
    }

    private sealed record Stored(ImmutableArray<string> lines);
}
