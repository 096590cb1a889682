namespace tovarine.util;

/// <summary>
/// A component that belongs to a <see cref="MonoPool{T}"/>. It is inactive when it comes from the pool, and activates itself when
/// it has something to show. Code that may keep it after its release should hold a <see cref="Loan{T}"/>.
/// </summary>
public class PooledComponent : Component
{
    internal Action? ReleaseAction { get; set; }
    internal bool IsInUse { get; set; }

    /// <summary>
    /// How often the component was taken from the pool. Lets a <see cref="Loan{T}"/> notice that it has been reused.
    /// </summary>
    internal int UseCount { get; set; }

    /// <summary>Returns the component to its pool.</summary>
    public void Release()
    {
        if (ReleaseAction is null) throw new InvalidOperationException($"{this} does not belong to a pool.");
        ReleaseAction();
    }

    protected internal virtual void OnGetFromPool() { }

    /// <summary>Cleans up after use. An override must call the base method at its end.</summary>
    protected internal virtual void OnRelease() => Object.IsActive = false;
}

/// <summary>
/// Safe reference to a pooled component: it becomes null when the component is released, even if the pool has reused it since. A
/// <c>using</c> statement releases the component at the end of its block.
/// </summary>
public readonly struct Loan<T>(T item) : IDisposable where T : PooledComponent
{
    private readonly T? _item = item;
    private readonly int _useCount = item.UseCount;

    /// <summary>The component, or null if it has been released.</summary>
    public T? Item => _item is { IsInUse: true } && _item.UseCount == _useCount ? _item : null;

    public void Release() => Item?.Release();
    void IDisposable.Dispose() => Release();
}
