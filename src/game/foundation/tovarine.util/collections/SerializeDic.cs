using System.Diagnostics.CodeAnalysis;

namespace tovarine.util;

/// <summary>
/// Small table, stored as two lists: the keys and their values. Each access searches the keys, and the first match counts. For
/// many accesses, call <see cref="ToDictionary"/> first. Not used by the game.
/// </summary>
public sealed class SerializeDic<TKey, TValue> where TKey : notnull
{
    public List<TKey> keys { get; init; } = [];
    public List<TValue> values { get; init; } = [];

    /// <summary>The value of an existing key. Setting it adds no new keys.</summary>
    public TValue this[TKey key]
    {
        get => values[keys.IndexOf(key)];
        set => values[keys.IndexOf(key)] = value;
    }

    public bool ContainsKey(TKey key) => keys.Contains(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        bool exists = ContainsKey(key);
        value = exists ? this[key] : default;
        return exists;
    }

    public TValue? GetValueOrDefault(TKey key) => ContainsKey(key) ? this[key] : default;

    public void Add(TKey key, TValue value)
    {
        keys.Add(key);
        values.Add(value);
    }

    public void Clear()
    {
        keys.Clear();
        values.Clear();
    }

    public Dictionary<TKey, TValue> ToDictionary()
    {
        var map = new Dictionary<TKey, TValue>();
        for (int i = 0; i < keys.Count; i++) map.Add(keys[i], values[i]);
        return map;
    }
}
