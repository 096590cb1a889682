namespace online;

/// <summary>Which downloads of a kind there are on the server, and in which version.</summary>
public sealed record AssetVersion(string label, IReadOnlyList<AssetVersion.Entry> entries)
{
    /// <summary>The version of each. Of one that is named twice the latest counts.</summary>
    public Dictionary<string, int> ToDictionary() =>
        entries.GroupBy(static entry => entry.id).ToDictionary(static same => same.Key, static same => same.Max(entry => entry.version));

    public sealed record Entry(string id, int version);
}
