namespace tovarine.util;

/// <summary>A base type that lets authored content choose between its kinds: see <see cref="TypeOf{T}"/>.</summary>
public interface INamedKinds
{
    /// <summary>All that can be chosen, each under the name that stands in the content.</summary>
    static abstract IReadOnlyDictionary<string, Type> Kinds { get; }
}
