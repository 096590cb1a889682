using System.Text.Json.Serialization;

namespace tovarine.util;

/// <summary>
/// Hash map, stored as one list of pairs, since JSON only has strings as keys. If a key is repeated, the last pair counts; pairs
/// without a key are dropped. Not used by the game.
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
