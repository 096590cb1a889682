using System.Text.RegularExpressions;

namespace rules;

/// <summary>The numbers and names in a sentence of an author, in their order.</summary>
public readonly struct Said(GroupCollection parts, ContentNames names)
{
    public ContentNames Names => names;
    public string this[int part] => parts[part + 1].Value;

    /// <summary>The asset of this name, or any other value that authors write as a text.</summary>
    public T Get<T>(int part) => names.Get<T>(this[part]);

    /// <summary>The same for a name that authors write in short.</summary>
    public T Get<T>(string name) => names.Get<T>(name);

    /// <summary>Every asset of a kind, whatever the sentence says.</summary>
    public IReadOnlyList<T> GetEvery<T>() where T : class => names.All<T>();

    /// <summary>All assets whose names stand there with an "or" between them.</summary>
    public IEnumerable<T> GetAll<T>(int part) => this[part].Split(" or ").Select(names.Get<T>);
}
