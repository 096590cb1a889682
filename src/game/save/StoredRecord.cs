using System.Text.Json;
using System.Text.Json.Serialization;
using core;

namespace save;

/// <summary>
/// Reads a JSON object from the store member by member. Damaged and unknown members don't affect the others;
/// <see cref="IsComplete"/> tells whether there are any.
/// </summary>
internal sealed class StoredRecord(JsonElement json)
{
    private static readonly JsonSerializerOptions s_options = new()
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private int _readCount;
    private bool _isValid = true;

    public JsonElement Json => json;

    /// <summary>Whether every member was read, and none was damaged.</summary>
    public bool IsComplete => _isValid && _readCount == json.GetPropertyCount();

    /// <summary>A member of a simple type.</summary>
    public T? Read<T>(string name)
    {
        if (Find(name) is not { } member) return default;
        try
        {
            return member.Deserialize<T>(s_options);
        }
        catch (JsonException)
        {
            _isValid = false;
            return default;
        }
    }

    /// <summary>A member that is an object.</summary>
    public T? Read<T>(string name, Func<StoredRecord, T> read) => Find(name) is { } member ? Read(member, read) : default;

    /// <summary>A member that is a list of objects. Other entries are skipped.</summary>
    public T[] ReadAll<T>(string name, Func<StoredRecord, T?> read) where T : class
    {
        if (Find(name) is not { } member) return [];
        if (member.ValueKind == JsonValueKind.Array) return [.. member.EnumerateArray().Select(entry => Read(entry, read)).OfType<T>()];

        _isValid = false;
        return [];
    }

    /// <summary>The saved data of the game's systems.</summary>
    public SerializeData? ReadSystems(string name) =>
        Read(name, static systems => new SerializeData(systems.ReadAll("systemData", ReadSystem)));

    private static SystemData? ReadSystem(StoredRecord system) =>
        system.Read<string>("name") is { } name && system.Find("data") is { } data ? new SystemData(name, data) : null;

    private T? Read<T>(JsonElement json, Func<StoredRecord, T> read)
    {
        if (json.ValueKind != JsonValueKind.Object)
        {
            _isValid = false;
            return default;
        }
        var record = new StoredRecord(json);
        T value = read(record);
        _isValid &= record.IsComplete;
        return value;
    }

    /// <summary>A member, or null if it is missing or null.</summary>
    private JsonElement? Find(string name)
    {
        if (!json.TryGetProperty(name, out JsonElement member)) return null;
        _readCount++;
        return member.ValueKind == JsonValueKind.Null ? null : member;
    }
}
