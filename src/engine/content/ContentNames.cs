namespace engine;

/// <summary>Resolves the names and values in a text of the content.</summary>
public sealed class ContentNames
{
    private readonly ContentValues _values;

    internal ContentNames(ContentValues values, ContentFaults faults)
    {
        _values = values;
        Faults = faults;
    }

    /// <summary>Collects errors for the author of the text.</summary>
    internal ContentFaults Faults { get; }

    /// <summary>
    /// The asset of this name, or any other value that can be written as text. Throws a <see cref="FormatException"/> that tells the
    /// author what is wrong with the text. An asset may not be filled yet, so don't read its fields.
    /// </summary>
    public T Get<T>(string text) => _values.Parse<T>(text, this);

    /// <summary>All assets of a kind. They are filled already if their folder was registered earlier.</summary>
    public IReadOnlyList<T> All<T>() where T : class => [.. _values.AssetCollectionOf(typeof(T))?.All(label: null).OfType<T>() ?? []];

    /// <summary>The asset of this name, or null if there is none of this kind.</summary>
    public T? Find<T>(string name) where T : class => _values.AssetCollectionOf(typeof(T))?.Find(name) as T;
}
