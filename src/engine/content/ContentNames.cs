namespace engine;

/// <summary>
/// Looks up what a text of the content speaks of. It throws a
/// <see cref="FormatException"/> that tells its author what is wrong.
/// </summary>
public sealed class ContentNames
{
    private readonly ContentValues _values;

    internal ContentNames(ContentValues values, ContentFaults faults) => (_values, Faults) = (values, faults);

    /// <summary>Where the author of the text is told what is wrong in it.</summary>
    internal ContentFaults Faults { get; }

    /// <summary>
    /// The asset of this name, or any other value that can be written as a text. An asset may
    /// still be empty: do not look into it yet.
    /// </summary>
    public T Get<T>(string text) => _values.Parse<T>(text, this);

    /// <summary>All of a kind. Those whose folder was named earlier are filled already.</summary>
    public IReadOnlyList<T> All<T>() where T : class => [.. _values.ShelfOf(typeof(T))?.All(label: null).OfType<T>() ?? []];

    /// <summary>The asset of this name, or null: the text may also speak of one of another kind.</summary>
    public T? Find<T>(string name) where T : class => _values.ShelfOf(typeof(T))?.Find(name) as T;
}
