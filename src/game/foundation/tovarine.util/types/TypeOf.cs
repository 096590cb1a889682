namespace tovarine.util;

/// <summary>
/// A subtype of <typeparamref name="T"/> that is chosen in content, such as the panel that a button opens. Only the types in the
/// list of T can be chosen, by their names there.
/// </summary>
public readonly record struct TypeOf<T>(string? name) where T : INamedKinds
{
    /// <summary>Whether no type was chosen, or one that isn't in the list. Not used by the game.</summary>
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

/// <summary>Parses a <see cref="TypeOf{T}"/>.</summary>
public static class TypeOf
{
    /// <summary>Parses a name from the content.</summary>
    public static TypeOf<T> Parse<T>(string name) where T : INamedKinds => T.Kinds.ContainsKey(name)
        ? new TypeOf<T>(name)
        : throw new FormatException($"must be one of {string.Join(", ", T.Kinds.Keys)}, not \"{name}\"");
}

/// <summary>A base type whose subtypes can be chosen in content: see <see cref="TypeOf{T}"/>.</summary>
public interface INamedKinds
{
    /// <summary>The types that can be chosen, by their names in the content.</summary>
    static abstract IReadOnlyDictionary<string, Type> Kinds { get; }
}
