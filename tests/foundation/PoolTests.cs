using engine.tests;

namespace tovarine.util.tests;

public sealed class PoolTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly MonoPool<Guide> _pool;
    private int _createdCount;

    public PoolTests() => _pool = new MonoPool<Guide>(() => _testStage.Add($"guide {++_createdCount}").Add(new Guide()));

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Pool_reuses_the_object_released_first_and_returns_it_inactive()
    {
        Guide first = _pool.Get(), second = _pool.Get();
        first.Object.IsActive = second.Object.IsActive = true;
        second.Release();
        first.Release();

        Assert.Equal([second, first], [_pool.Get(), _pool.Get()]);
        Assert.Equal(2, _createdCount);
        Assert.Equal((2, 1), (first.GetCount, first.ReleaseCount));
        Assert.False(first.Object.IsActive);
    }

    [Fact]
    public void Pooled_object_cannot_be_released_twice_or_by_an_old_loan()
    {
        Guide guide = _pool.Get();
        var oldLoan = new Loan<Guide>(guide);
        Assert.Same(guide, oldLoan.Item);
        guide.Release();
        Assert.Null(oldLoan.Item);
        Assert.Throws<InvalidOperationException>(guide.Release);

        var newLoan = new Loan<Guide>(_pool.Get());
        oldLoan.Release();

        Assert.Same(guide, newLoan.Item);
        Assert.NotSame(guide, _pool.Get());
    }

    [Fact]
    public void Pooled_objects_outlive_the_scene_and_are_destroyed_with_the_pool()
    {
        Scene street = _testStage.Stage.AddScene("street");
        _testStage.Stage.Activate(street);
        Guide free = _pool.Get(), inUse = _pool.Get();
        free.Release();

        street.Unload();
        Assert.False(free.IsDestroyed || inUse.IsDestroyed);
        _pool.DestroyAll();

        Assert.True(free.IsDestroyed && inUse.IsDestroyed);
        Assert.Equal((1, 1), (free.ReleaseCount, inUse.ReleaseCount));
        Assert.NotSame(free, _pool.Get());
    }

    [Fact]
    public void Recycling_list_creates_only_missing_items()
    {
        int createdCount = 0;
        List<int> reset = [];
        var rows = new RecyclingList<int>(() => ++createdCount, reset.Add);

        Assert.Equal([1, 2, 3], [rows.Next(), rows.Next(), rows.Next()]);
        rows.Clear();
        Assert.Equal([1, 2], [rows.Next(), rows.Next()]);
        rows.Clear();

        Assert.Equal([1, 2, 3, 1, 2, 3], reset);
        Assert.Equal(3, createdCount);
    }

    private sealed class Guide : PooledComponent
    {
        public int GetCount { get; private set; }
        public int ReleaseCount { get; private set; }

        protected override void OnGetFromPool() => GetCount++;

        protected override void OnRelease()
        {
            ReleaseCount++;
            base.OnRelease();
        }
    }
}
