using System.Diagnostics.CodeAnalysis;

namespace engine;

/// <summary>All assets of one kind, by name.</summary>
internal sealed class ContentCollection(string folder, Type type, Func<object, int>? idOf)
{
    private readonly OrderedDictionary<string, ContentEntry> _entries = [];

    public string Folder { get; } = folder;
    public Type Type { get; } = type;

    /// <summary>Language of the files, or null for JSON.</summary>
    public ContentLanguage? Language { get; init; }

    /// <summary>Prefix of every name. References in content can leave it out.</summary>
    public string Prefix { get; init; } = "";

    /// <summary>Names that the game's code refers to. Each must exist.</summary>
    public HashSet<string> RequiredNames { get; } = [];

    /// <summary>Adds an entry, unless its name is taken by another one.</summary>
    public bool TryAdd(ContentEntry entry, [NotNullWhen(false)] out ContentEntry? existing)
    {
        if (_entries.TryGetValue(entry.Name, out existing)) return false;
        _entries.Add(entry.Name, entry);
        return true;
    }

    public object? Find(string name) => _entries.GetValueOrDefault(FullName(name))?.Asset;

    /// <summary>The name with its prefix.</summary>
    public string FullName(string name) => name.StartsWith(Prefix, StringComparison.Ordinal) ? name : Prefix + name;

    public IEnumerable<object> All(string? label) =>
        from entry in _entries.Values where label is null || entry.Labels.Contains(label) select entry.Asset;

    /// <summary>Assets whose id is already used, each with the first asset that has it.</summary>
    public IEnumerable<(ContentEntry Entry, ContentEntry Other)> FindDuplicateIds()
    {
        if (idOf is null) return [];
        return from sameId in _entries.Values.GroupBy(entry => idOf(entry.Asset))
               from duplicate in sameId.Skip(1)
               select (duplicate, sameId.First());
    }

    /// <summary>Error message for a name that doesn't exist, with a similar name if there is one.</summary>
    public string DescribeMissing(string name)
    {
        string shortName = FullName(name)[Prefix.Length..];
        return $"there is no \"{shortName}\" in {Folder}{Spelling.Hint(shortName, _entries.Keys.Select(key => key[Prefix.Length..]))}";
    }
}

/// <summary>An asset, and the file that defines it.</summary>
internal sealed record ContentEntry(string File, string Name, object Asset)
{
    public IReadOnlyList<string> Labels { get; set; } = [];
}
