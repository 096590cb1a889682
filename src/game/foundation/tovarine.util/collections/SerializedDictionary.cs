using System.Text.Json.Serialization;

namespace tovarine.util;

/// <summary>
/// A dictionary whose keys may be anything. JSON knows only texts as keys, so it is stored as a list of pairs. When a
/// key stands there twice the last pair counts, and a pair whose key is gone is left out. Authored content does without
/// it: there a plain dictionary may have anything with a name as its key.
/// </summary>
public sealed class SerializedDictionary<TKey, TValue> : IJsonOnSerializing, IJsonOnDeserialized where TKey : notnull
{
    [JsonInclude]
    private List<Pair> entries = [];

    [JsonIgnore]
    public Dictionary<TKey, TValue> Map { get; init; } = [];

    void IJsonOnSerializing.OnSerializing() => entries = [.. Map.Select(static entry => new Pair(entry.Key, entry.Value))];

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (Pair entry in entries)
        {
            if (entry.key is not null) Map[entry.key] = entry.value;
        }
    }

    private readonly record struct Pair(TKey? key, TValue value);
}
