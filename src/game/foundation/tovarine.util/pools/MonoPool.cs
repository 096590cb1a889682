/*
 * Lends components and takes them back for reuse, calling the factory only when no free one is
 * left. Get moves an item from the free queue to the list in use, and Release moves it back. A
 * further list keeps what was created, so that DestroyAll can reach it.
 */
namespace tovarine.util;

/// <summary>Object pool for components. Its objects survive scene changes.</summary>
public sealed class MonoPool<T>(Func<T> factory) where T : PooledComponent
{
    private readonly Queue<T> _free = new();
    private readonly List<T> _inUse = [];
    private readonly List<T> _all = [];

    /// <summary>The components that are in use.</summary>
    public IReadOnlyList<T> InUse => _inUse;

    public T Get()
    {
        T item = _free.Count > 0 ? _free.Dequeue() : Create();
        item.IsInUse = true;
        // Ends loans from earlier uses: one made at count 1 yields null once this reaches 2.
        item.UseCount++;
        _inUse.Add(item);
        item.OnGetFromPool();
        return item;
    }

    public void Release(T item)
    {
        // A second release would queue the item twice, and Get would then lend it to two users.
        if (!_inUse.Remove(item)) throw new InvalidOperationException($"{item} is not in use, so it cannot be released.");
        item.IsInUse = false;
        item.OnRelease();
        _free.Enqueue(item);
    }

    /// <summary>Releases all components that are in use.</summary>
    public void ReleaseAll()
    {
        while (_inUse.Count > 0) Release(_inUse[0]);
    }

    /// <summary>Releases and destroys all components.</summary>
    public void DestroyAll()
    {
        ReleaseAll();
        for (int i = _all.Count - 1; i >= 0; i--) _all[i].Object.DestroyNow();
        _all.Clear();
        _free.Clear();
    }

    private T Create()
    {
        T item = factory();
        item.ReleaseAction = () => Release(item);
        item.Object.IsActive = false;
        item.Object.Persist();
        _all.Add(item);
        return item;
    }
}
