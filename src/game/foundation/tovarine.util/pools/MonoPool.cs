namespace tovarine.util;

/// <summary>
/// Lends components out and takes them back, so that none is made twice. What it makes outlives every change of scene.
/// For things that are no components there is <see cref="RecyclingList{T}"/>.
/// </summary>
public sealed class MonoPool<T>(Func<T> factory) where T : PooledComponent
{
    private readonly Queue<T> _free = new();
    private readonly List<T> _out = [];
    private readonly List<T> _all = [];

    /// <summary>All that is lent out now.</summary>
    public IReadOnlyList<T> Out => _out;

    public T Get()
    {
        T item = _free.Count > 0 ? _free.Dequeue() : Make();
        item.IsOut = true;
        item.Turn++;
        _out.Add(item);
        item.OnGetFromPool();
        return item;
    }

    public void Release(T item)
    {
        if (!_out.Remove(item)) throw new InvalidOperationException($"{item} is not out, so it cannot come back.");
        item.IsOut = false;
        item.OnRelease();
        _free.Enqueue(item);
    }

    /// <summary>Takes back whatever is still out.</summary>
    public void ReleaseAll()
    {
        while (_out.Count > 0) Release(_out[0]);
    }

    /// <summary>Takes everything back and destroys it.</summary>
    public void DestroyAll()
    {
        ReleaseAll();
        for (int i = _all.Count - 1; i >= 0; i--) _all[i].Object.DestroyNow();
        _all.Clear();
        _free.Clear();
    }

    private T Make()
    {
        T item = factory();
        item.ReleaseAction = () => Release(item);
        item.Object.IsActive = false;
        item.Object.Persist();
        _all.Add(item);
        return item;
    }
}
