namespace engine;

/// <summary>All assets of one kind, by name.</summary>
internal sealed class ContentShelf(string folder, Type type)
{
    private readonly OrderedDictionary<string, ContentEntry> _entries = [];

    public string Folder { get; } = folder;
    public Type Type { get; } = type;

    /// <summary>Null when it has found its place, or the entry that has the same name.</summary>
    public ContentEntry? Add(ContentEntry entry)
    {
        if (_entries.TryGetValue(entry.Name, out ContentEntry? other)) return other;
        _entries.Add(entry.Name, entry);
        return null;
    }

    public object? Find(string name) => _entries.GetValueOrDefault(name)?.Asset;

    public IEnumerable<object> All(string? label) =>
        from entry in _entries.Values where label is null || entry.Labels.Contains(label) select entry.Asset;

    public string Lacks(string name) => $"there is no \"{name}\" in {Folder}{Spelling.Hint(name, _entries.Keys)}";
}
