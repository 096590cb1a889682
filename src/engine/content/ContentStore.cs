namespace engine;

/// <summary>
/// What authors have written, read once and never changed in play. The game first says which folders hold which kind of
/// asset, then loads them all. An asset is an object in a JSON file: its <c>name</c>, <c>labels</c> if it likes, and the
/// fields of a plain C# class. Where a field is another asset, the file gives its name, also in a circle.
/// <see cref="ContentFiles"/> reads the files, <see cref="ContentValues"/> what stands in them.
/// </summary>
public sealed class ContentStore(string folder, Log log)
{
    private readonly ContentValues _values = new();
    private Task<IReadOnlyList<string>>? _loading;
    private bool _isLoaded;

    /// <summary>
    /// All JSON files of this folder hold assets of one kind, each file one or a list of them. Assets that refer to each
    /// other in a circle are classes, not records: a record compares by all that it holds. Said twice, it counts once.
    /// </summary>
    /// <param name="folder">Where they are.</param>
    /// <param name="id">The number that saves know them by, if they do. No two may share one.</param>
    public ContentStore Kind<T>(string folder, Func<T, int>? id = null) where T : class
    {
        _values.Shelves.TryAdd(typeof(T), new ContentShelf(folder, typeof(T), id is null ? null : asset => id((T)asset)));
        return this;
    }

    /// <summary>Assets of a kind that the game itself asks for by name. Each that is not there is a fault.</summary>
    public ContentStore Need<T>(IEnumerable<string> names) where T : class
    {
        _values.Shelves[typeof(T)].Needed.UnionWith(names);
        return this;
    }

    /// <summary>
    /// A value that authors write as a text, such as 07:30. It is parsed in the background; a
    /// <see cref="FormatException"/> tells the author what is wrong.
    /// </summary>
    public ContentStore Value<T>(Func<string, T> parse) where T : notnull
    {
        _values.Parsers.TryAdd(typeof(T), (text, _) => parse(text));
        return this;
    }

    /// <summary>The same, where the text names other assets.</summary>
    public ContentStore Value<T>(Func<string, ContentNames, T> parse) where T : notnull
    {
        _values.Parsers.TryAdd(typeof(T), (text, names) => parse(text, names));
        return this;
    }

    /// <summary>
    /// All files of this folder with this ending are written in a language of their own. Each is one asset and called like
    /// its file. They are read when all assets have their names, so they can refer to any. All cores read files of one kind
    /// side by side: <paramref name="read"/> looks into none of the same kind before <see cref="ContentScript.Afterwards"/>.
    /// </summary>
    public ContentStore Script<T>(string folder, string ending, Func<string, T> create, Action<T, ContentScript> read) where T : class
    {
        var language = new ContentLanguage(ending, name => create(name), (asset, script) => read((T)asset, script));
        _values.Shelves.TryAdd(typeof(T), new ContentShelf(folder, typeof(T), idOf: null) { Language = language });
        return this;
    }

    /// <summary>
    /// What authors name by its file, such as a picture. In place of a missing or broken one, <paramref name="get"/>
    /// gives a stand-in: the asset keeps it, and the author is told.
    /// </summary>
    public ContentStore File<T>(Func<string, T> get, Func<T, bool> isStandIn) where T : notnull
    {
        _values.Parsers.Add(typeof(T), (name, names) =>
        {
            T file = get(name);
            if (isStandIn(file)) names.Faults.Add($"\"{name}\" is missing or broken");
            return file;
        });
        return this;
    }

    /// <summary>
    /// Where a <typeparamref name="T"/> is wanted, authors choose one of these by its word, as in
    /// <c>{ "is": "line", "text": "Halo!" }</c>, or only <c>"end"</c> if it has no fields. Without a word it is a plain
    /// <typeparamref name="T"/>, if there can be one.
    /// </summary>
    public ContentStore Choice<T>(IReadOnlyDictionary<string, Type> types) where T : class
    {
        if (types.Values.FirstOrDefault(type => !type.IsAssignableTo(typeof(T))) is { } stranger)
        {
            throw new ArgumentException($"{stranger} is no {typeof(T)}.");
        }
        _values.Choices.TryAdd(typeof(T), types);
        return this;
    }

    /// <summary>
    /// What must be right between several fields, or between assets. <paramref name="findFaults"/> names each field that is
    /// wrong, and says why. It is not asked about an asset that could not be read whole.
    /// </summary>
    public ContentStore Rule<T>(Func<T, IEnumerable<(string Field, string Fault)>> findFaults) where T : class
    {
        _values.Rules[typeof(T)] = asset => findFaults((T)asset);
        return this;
    }

    /// <summary>
    /// Reads everything in the background. All that is wrong comes at once, file by file, as the answer and in the log;
    /// an asset with a fault is there nevertheless, without that field.
    /// </summary>
    public Task<IReadOnlyList<string>> Load() => _loading ??= LoadOnce();

    public T Get<T>(string name) where T : class =>
        Find<T>(name) ?? throw new KeyNotFoundException(ShelfOf<T>().Lacks(name));

    /// <summary>The asset of this name, or null: an old save may know some that are gone.</summary>
    public T? Find<T>(string name) where T : class => ShelfOf<T>().Find(name) as T;

    /// <summary>All of a kind, in the order of their files; with a label, only those that carry it.</summary>
    public IReadOnlyList<T> All<T>(string? label = null) where T : class => [.. ShelfOf<T>().All(label).OfType<T>()];

    private async Task<IReadOnlyList<string>> LoadOnce()
    {
        IReadOnlyList<string> faults = await Task.Run(() => new ContentFiles(folder, _values).Read());
        _isLoaded = true;
        if (faults.Count > 0) log.Error($"Faults in the content: {faults.Count}\n{string.Join('\n', faults)}");
        return faults;
    }

    private ContentShelf ShelfOf<T>()
    {
        if (!_isLoaded) throw new InvalidOperationException("The content has not been loaded yet.");
        return _values.ShelfOf(typeof(T)) ?? throw new ArgumentException($"{typeof(T)} is no kind of content.");
    }
}
