using System.Text.RegularExpressions;

namespace rules;

/// <summary>The arguments of a sentence in content, in order: numbers and names.</summary>
public readonly struct SentenceArguments(GroupCollection parts, ContentNames names)
{
    public string this[int part] => parts[part + 1].Value;

    /// <summary>Converts an argument to the asset with this name, or to another value that content writes as a text.</summary>
    public T Get<T>(int part) => names.Get<T>(this[part]);

    /// <summary>Converts a name that isn't an argument itself, such as the full form of an abbreviated one.</summary>
    public T Get<T>(string name) => names.Get<T>(name);

    /// <summary>All assets of a type, independent of the arguments.</summary>
    public IReadOnlyList<T> GetEvery<T>() where T : class => names.All<T>();

    /// <summary>Converts an argument that consists of several names separated by "or".</summary>
    public IEnumerable<T> GetAll<T>(int part) => this[part].Split(" or ").Select(names.Get<T>);
}
