namespace engine;

/// <summary>
/// Database of authored game data, such as items, places and dialogues. Loaded once, then read-only. The game first registers
/// which folder holds which kind of asset, then loads them all. An asset is a JSON object with a <c>name</c>, optional
/// <c>labels</c>, and the fields of a plain C# class, or a file in a language of its own. To refer to another asset, a field
/// holds its name; references may be circular. <see cref="ContentLoader"/> reads the files, <see cref="ContentValues"/> the values
/// in them.
/// </summary>
public sealed class ContentStore(string folder, Log log)
{
    private readonly ContentValues _values = new();
    private Task<IReadOnlyList<string>>? _loading;
    private bool _isLoaded;

    /// <summary>
    /// Registers a folder whose JSON files hold assets of one kind, each file one or a list of them. A kind is registered only
    /// once; repeated calls do nothing. If assets refer to each other in a circle, their type must be a class: a record compares
    /// all its fields.
    /// </summary>
    /// <param name="folder">Path inside the content folder.</param>
    /// <param name="id">The number that identifies an asset in saved games, if it has one. Must be unique.</param>
    /// <param name="prefix">Prefix of every name of this kind. References in content can leave it out.</param>
    public ContentStore Kind<T>(string folder, Func<T, int>? id = null, string prefix = "") where T : class
    {
        Func<object, int>? idOf = id is null ? null : asset => id((T)asset);
        _values.AssetCollections.TryAdd(typeof(T), new ContentCollection(folder, typeof(T), idOf) { Prefix = prefix });
        return this;
    }

    /// <summary>Declares names that the game's code refers to. Each missing one is reported as an error.</summary>
    public ContentStore Require<T>(IEnumerable<string> names) where T : class
    {
        _values.AssetCollections[typeof(T)].RequiredNames.UnionWith(names);
        return this;
    }

    /// <summary>
    /// Registers a type whose values are written as text, such as 07:30. It is parsed in the background; a
    /// <see cref="FormatException"/> tells the author what is wrong.
    /// </summary>
    public ContentStore Value<T>(Func<string, T> parse) where T : notnull
    {
        _values.Parsers.TryAdd(typeof(T), (text, _) => parse(text));
        return this;
    }

    /// <summary>Registers a type whose values are written as text that refers to assets.</summary>
    public ContentStore Value<T>(Func<string, ContentNames, T> parse) where T : notnull
    {
        _values.Parsers.TryAdd(typeof(T), (text, names) => parse(text, names));
        return this;
    }

    /// <summary>
    /// Registers a folder of files in a language of their own. Each file is one asset, named like the file. They are read when
    /// all assets have names, so they can refer to any. Files of one kind are read in parallel: <paramref name="read"/> must not
    /// look into others of the same kind before <see cref="ContentScript.DeferCheck"/>.
    /// </summary>
    public ContentStore Script<T>(string folder, string extension, Func<string, T> create, Action<T, ContentScript> read) where T : class
    {
        var language = new ContentLanguage(extension, name => create(name), (asset, script) => read((T)asset, script));
        _values.AssetCollections.TryAdd(typeof(T), new ContentCollection(folder, typeof(T), idOf: null) { Language = language });
        return this;
    }

    /// <summary>
    /// Registers a type that authors refer to by file name, such as a picture. If the file is missing or broken,
    /// <paramref name="get"/> returns a placeholder. The asset keeps it, and the error is reported.
    /// </summary>
    public ContentStore File<T>(Func<string, T> get, Func<T, bool> isPlaceholder) where T : notnull
    {
        _values.Parsers.Add(typeof(T), (name, names) =>
        {
            T file = get(name);
            if (isPlaceholder(file)) names.Faults.Add($"\"{name}\" is missing or broken");
            return file;
        });
        return this;
    }

    /// <summary>
    /// Registers the names by which authors choose a subclass of <typeparamref name="T"/>, as in
    /// <c>{ "is": "line", "text": "Halo!" }</c>, or only <c>"end"</c> if it has no fields. Without a name, a plain
    /// <typeparamref name="T"/> is created, unless it is abstract.
    /// </summary>
    public ContentStore Choice<T>(IReadOnlyDictionary<string, Type> types) where T : class
    {
        if (types.Values.FirstOrDefault(type => !type.IsAssignableTo(typeof(T))) is { } unrelatedType)
        {
            throw new ArgumentException($"{unrelatedType} is not a subclass of {typeof(T)}.");
        }
        _values.Choices.TryAdd(typeof(T), types);
        return this;
    }

    /// <summary>
    /// Registers a check across several fields or assets, for JSON assets of exactly this type. <paramref name="findFaults"/> returns
    /// each wrong field and the reason. It isn't called for assets that already have errors, nor for those of a subclass.
    /// </summary>
    public ContentStore Check<T>(Func<T, IEnumerable<(string Field, string Fault)>> findFaults) where T : class
    {
        _values.Checks[typeof(T)] = asset => findFaults((T)asset);
        return this;
    }

    /// <summary>
    /// Loads everything in the background. Returns all errors, sorted by file, and logs them. An asset with a wrong field
    /// still exists, without that field.
    /// </summary>
    public Task<IReadOnlyList<string>> Load() => _loading ??= LoadOnce();

    public T Get<T>(string name) where T : class =>
        Find<T>(name) ?? throw new KeyNotFoundException(AssetCollectionOf<T>().DescribeMissing(name));

    /// <summary>The asset of this name, or null. An old save may refer to one that was removed.</summary>
    public T? Find<T>(string name) where T : class => AssetCollectionOf<T>().Find(name) as T;

    /// <summary>All assets of a kind, in the order of their files. With a label, only those that have it.</summary>
    public IReadOnlyList<T> All<T>(string? label = null) where T : class => [.. AssetCollectionOf<T>().All(label).OfType<T>()];

    private async Task<IReadOnlyList<string>> LoadOnce()
    {
        IReadOnlyList<string> faults = await Task.Run(() => new ContentLoader(folder, _values).Read());
        _isLoaded = true;
        if (faults.Count > 0) log.Error($"Faults in the content: {faults.Count}\n{string.Join('\n', faults)}");
        return faults;
    }

    private ContentCollection AssetCollectionOf<T>()
    {
        if (!_isLoaded) throw new InvalidOperationException("The content has not been loaded yet.");
        return _values.AssetCollectionOf(typeof(T)) ?? throw new ArgumentException($"{typeof(T)} is not registered as a kind of content.");
    }
}
