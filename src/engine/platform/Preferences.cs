using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace engine;

/// <summary>
/// Settings of this computer, such as volumes: texts, numbers and flags by name. Saved to a small JSON file in the background
/// soon after a change, and when the game ends.
/// </summary>
public sealed class Preferences
{
    // Delay before saving, since a dragged slider changes its value sixty times a second.
    private const float SaveDelaySeconds = 0.5f;

    private readonly string? _path;
    private readonly Log _log;
    private readonly JsonObject _values;
    private readonly Lock _writeLock = new();
    private float _secondsSinceChange;

    // Number of changes: until now, until the last snapshot for the file, and until the snapshot that the file holds.
    private int _version;
    private int _snapshotVersion;
    private int _writtenVersion;

    /// <param name="path">The file that holds the preferences.</param>
    /// <param name="log">Receives errors about the file.</param>
    /// <param name="isReadOnly">Whether changes are not saved, because another instance of the game uses the file.</param>
    internal Preferences(string path, Log log, bool isReadOnly = false)
    {
        _path = isReadOnly ? null : path;
        _log = log;
        _values = Read(path);
    }

    public string Get(string name, string fallback) => TryGet(name, out string? text) ? text ?? fallback : fallback;
    public bool Get(string name, bool fallback) => TryGet(name, out bool flag) ? flag : fallback;
    public T Get<T>(string name, T fallback) where T : struct, INumber<T> =>
        TryGet(name, out double number) ? T.CreateSaturating(number) : fallback;

    public void Set(string name, string text) => Change(name, text);
    public void Set(string name, bool flag) => Change(name, flag);
    public void Set(string name, double number) => Change(name, number);

    internal void Advance(float seconds)
    {
        if (_snapshotVersion == _version) return;
        _secondsSinceChange += seconds;
        if (_secondsSinceChange >= SaveDelaySeconds) SaveInBackground();
    }

    /// <summary>Saves all changes, and waits until they are written.</summary>
    internal void Save()
    {
        (string json, int version) = CreateSnapshot();
        Write(json, version);
    }

    // A method of its own: inside `Advance`, the closure for the task would be allocated in every frame.
    private void SaveInBackground()
    {
        (string json, int version) = CreateSnapshot();
        Task.Run(() => Write(json, version)).LogFailure(_log);
    }

    private bool TryGet<T>(string name, out T? value)
    {
        value = default;
        return _values[name] is JsonValue found && found.TryGetValue(out value);
    }

    private void Change(string name, JsonNode value)
    {
        _values[name] = value;
        _version++;
        _secondsSinceChange = 0;
    }

    private (string Json, int Version) CreateSnapshot()
    {
        _snapshotVersion = _version;
        return (_values.ToJsonString(), _version);
    }

    /// <summary>
    /// Writes the file, unless this version or a newer one is there already. Background tasks may finish in any order.
    /// </summary>
    private void Write(string json, int version)
    {
        lock (_writeLock)
        {
            if (_path is null || version <= _writtenVersion) return;
            try
            {
                AtomicFile.Write(_path, Encoding.UTF8.GetBytes(json));
                _writtenVersion = version;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                _log.Error($"The preferences could not be written to {_path}: {error.Message}");
            }
        }
    }

    private JsonObject Read(string path)
    {
        if (!File.Exists(path)) return [];
        try
        {
            JsonNode? root = JsonNode.Parse(File.ReadAllBytes(path), documentOptions: new() { AllowDuplicateProperties = false });
            return root as JsonObject ?? throw new JsonException("It is not a JSON object.");
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            BackUpDamagedFile(path, error.Message);
            return [];
        }
    }

    private void BackUpDamagedFile(string path, string reason)
    {
        if (_path is null) return;

        string backupPath = Path.ChangeExtension(path, ".damaged.json");
        try
        {
            File.Move(path, backupPath, overwrite: true);
            _log.Warning($"{path} is damaged, so the game starts with default preferences. The old file is kept as {backupPath}. {reason}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _log.Warning($"{path} could not be read, so the game starts with default preferences. {reason} {error.Message}");
        }
    }
}
