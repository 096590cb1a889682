namespace tovarine.util;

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
