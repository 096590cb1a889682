namespace tovarine.util;

/// <summary>
/// Refers to authored content by an interface. The result is null if the content doesn't implement it. Not used by the game.
/// </summary>
/// <typeparam name="T">An interface.</typeparam>
public readonly record struct SOInterface<T>(object? so) where T : class
{
    public T? Get() => typeof(T).IsInterface ? so as T : null;
}

/// <summary>Like <see cref="SOInterface{T}"/>, but for any reference type. Not used by the game.</summary>
public readonly record struct InterfaceSO<T>(object? value) where T : class
{
    public static implicit operator T?(InterfaceSO<T> reference) => reference.value as T;
}
