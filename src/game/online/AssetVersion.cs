namespace online;

/// <summary>The downloads of one kind that the server offers, with their versions.</summary>
public sealed record AssetVersion(string label, IReadOnlyList<AssetVersion.Entry> entries)
{
    /// <summary>The version of each file by its id. If an id is listed twice, the latest version counts.</summary>
    public Dictionary<string, int> ToDictionary() => entries
        .GroupBy(static entry => entry.id)
        .ToDictionary(static versions => versions.Key, static versions => versions.Max(entry => entry.version));

    public sealed record Entry(string id, int version);
}
