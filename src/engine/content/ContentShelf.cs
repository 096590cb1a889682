namespace engine;

/// <summary>All assets of one kind, by name.</summary>
internal sealed class ContentShelf(string folder, Type type, Func<object, int>? idOf)
{
    private readonly OrderedDictionary<string, ContentEntry> _entries = [];

    public string Folder { get; } = folder;
    public Type Type { get; } = type;

    /// <summary>How its files are written, if not in JSON.</summary>
    public ContentLanguage? Language { get; init; }

    /// <summary>The names that the game asks for.</summary>
    public HashSet<string> Needed { get; } = [];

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

    /// <summary>Each asset that has the id of an earlier one, and that one.</summary>
    public IEnumerable<(ContentEntry Entry, ContentEntry Other)> Twins() => idOf is null ? [] :
        from twins in _entries.Values.GroupBy(entry => idOf(entry.Asset)) from entry in twins.Skip(1) select (entry, twins.First());

    public string Lacks(string name) => $"there is no \"{name}\" in {Folder}{Spelling.Hint(name, _entries.Keys)}";
}

/// <summary>An asset and where it comes from.</summary>
internal sealed record ContentEntry(string File, string Name, object Asset)
{
    public IReadOnlyList<string> Labels { get; set; } = [];
}
