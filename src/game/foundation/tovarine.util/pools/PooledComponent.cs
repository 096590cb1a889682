namespace tovarine.util;

/// <summary>
/// A component that a <see cref="MonoPool{T}"/> lends out and takes back. It is handed out inactive and shows itself
/// when it has something to show. Who may keep it longer than it is out holds a <see cref="Loan{T}"/>.
/// </summary>
public class PooledComponent : Component
{
    internal Action? ReleaseAction { get; set; }
    internal bool IsOut { get; set; }

    /// <summary>How often it has been lent: tells today's loan from yesterday's.</summary>
    internal int Turn { get; set; }

    /// <summary>Gives it back to its pool.</summary>
    public void Release()
    {
        if (ReleaseAction is null) throw new InvalidOperationException($"{this} belongs to no pool.");
        ReleaseAction();
    }

    protected internal virtual void OnGetFromPool() { }

    /// <summary>Cleans up what the last user left. Whoever overrides it ends with this one.</summary>
    protected internal virtual void OnRelease() => Object.IsActive = false;
}

/// <summary>
/// Something lent by a pool, for whoever may keep it longer than it is out. Once it has gone back, this loan is over,
/// even when the same thing now serves somebody else. A <c>using</c> gives it back however its block ends.
/// </summary>
public readonly struct Loan<T>(T item) : IDisposable where T : PooledComponent
{
    private readonly T? _item = item;
    private readonly int _turn = item.Turn;

    /// <summary>The thing, or null when the loan is over.</summary>
    public T? Item => _item is { IsOut: true } && _item.Turn == _turn ? _item : null;

    public void Release() => Item?.Release();
    void IDisposable.Dispose() => Release();
}
