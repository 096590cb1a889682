namespace tovarine.util;

/// <summary>Something that authors wrote, wanted for what it can do. Whatever cannot do that counts as nothing.</summary>
/// <typeparam name="T">An interface.</typeparam>
public readonly record struct SOInterface<T>(object? so) where T : class
{
    public T? Get() => typeof(T).IsInterface ? so as T : null;
}

/// <summary>The same for any kind of T.</summary>
public readonly record struct InterfaceSO<T>(object? value) where T : class
{
    public static implicit operator T?(InterfaceSO<T> reference) => reference.value as T;
}
