using System.Text.Json;
using System.Text.Json.Serialization;
using core;

namespace save;

/// <summary>
/// Reads a record of the store member by member. What is missing, broken or unknown costs nothing but itself, and
/// <see cref="IsWhole"/> tells of it.
/// </summary>
internal sealed class StoredRecord(JsonElement json)
{
    private static readonly JsonSerializerOptions s_options = new()
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private int _asked;
    private bool _madeSense = true;

    public JsonElement Json => json;

    /// <summary>Whether the members that were asked for are all that it has, and made sense.</summary>
    public bool IsWhole => _madeSense && _asked == json.GetPropertyCount();

    /// <summary>A member of a plain type.</summary>
    public T? Read<T>(string name)
    {
        if (Find(name) is not { } member) return default;
        try
        {
            return member.Deserialize<T>(s_options);
        }
        catch (JsonException)
        {
            _madeSense = false;
            return default;
        }
    }

    /// <summary>A member that is a record itself.</summary>
    public T? Read<T>(string name, Func<StoredRecord, T> read) => Find(name) is { } member ? Read(member, read) : default;

    /// <summary>A member that lists records. What is none of them is skipped.</summary>
    public T[] ReadAll<T>(string name, Func<StoredRecord, T?> read) where T : class
    {
        if (Find(name) is not { } member) return [];
        if (member.ValueKind == JsonValueKind.Array) return [.. member.EnumerateArray().Select(entry => Read(entry, read)).OfType<T>()];

        _madeSense = false;
        return [];
    }

    /// <summary>What the game's systems keep.</summary>
    public SerializeData? ReadSystems(string name) =>
        Read(name, static systems => new SerializeData(systems.ReadAll("systemData", ReadSystem)));

    private static SystemData? ReadSystem(StoredRecord system) =>
        system.Read<string>("name") is { } name && system.Find("data") is { } data ? new SystemData(name, data) : null;

    private T? Read<T>(JsonElement json, Func<StoredRecord, T> read)
    {
        if (json.ValueKind != JsonValueKind.Object)
        {
            _madeSense = false;
            return default;
        }
        var record = new StoredRecord(json);
        T value = read(record);
        _madeSense &= record.IsWhole;
        return value;
    }

    /// <summary>A member that has a value.</summary>
    private JsonElement? Find(string name)
    {
        if (!json.TryGetProperty(name, out JsonElement member)) return null;
        _asked++;
        return member.ValueKind == JsonValueKind.Null ? null : member;
    }
}
