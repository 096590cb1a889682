namespace tovarine.util;

/// <summary>
/// A kind of <typeparamref name="T"/> that authored content has chosen, such as the panel that a button opens. Content
/// knows the kinds by the names in the list of T, and can reach no others.
/// </summary>
public readonly record struct TypeOf<T>(string? name) where T : INamedKinds
{
    /// <summary>Nothing was chosen, or something that T does not know.</summary>
    public bool IsUnresolved => ToType() is null;

    public Type? ToType() => name is null ? null : T.Kinds.GetValueOrDefault(name);

    public static implicit operator TypeOf<T>(Type type)
    {
        foreach ((string name, Type kind) in T.Kinds)
        {
            if (kind == type) return new TypeOf<T>(name);
        }
        throw new ArgumentException($"{type} is not among the kinds of {typeof(T)} that have a name.", nameof(type));
    }

    public override string ToString() => name ?? "";
}

public static class TypeOf
{
    /// <summary>Reads a name as authors write it.</summary>
    public static TypeOf<T> Parse<T>(string name) where T : INamedKinds => T.Kinds.ContainsKey(name)
        ? new TypeOf<T>(name)
        : throw new FormatException($"must be one of {string.Join(", ", T.Kinds.Keys)}, not \"{name}\"");
}

/// <summary>A base type that lets authored content choose between its kinds: see <see cref="TypeOf{T}"/>.</summary>
public interface INamedKinds
{
    /// <summary>All that can be chosen, each under the name that stands in the content.</summary>
    static abstract IReadOnlyDictionary<string, Type> Kinds { get; }
}
