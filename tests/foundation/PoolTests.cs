using engine.tests;

namespace tovarine.util.tests;

public sealed class PoolTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly MonoPool<Guide> _pool;
    private int _made;

    public PoolTests() => _pool = new MonoPool<Guide>(() => _quiet.Add($"guide {++_made}").Add(new Guide()));

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Pool_reuses_the_object_released_first_and_returns_it_inactive()
    {
        Guide first = _pool.Get(), second = _pool.Get();
        first.Object.IsActive = second.Object.IsActive = true;
        second.Release();
        first.Release();

        Assert.Equal([second, first], [_pool.Get(), _pool.Get()]);
        Assert.Equal(2, _made);
        Assert.Equal((2, 1), (first.TimesOut, first.TimesBack));
        Assert.False(first.Object.IsActive);
    }

    [Fact]
    public void Pooled_object_cannot_be_released_twice_or_by_an_old_loan()
    {
        Guide guide = _pool.Get();
        var yesterday = new Loan<Guide>(guide);
        Assert.Same(guide, yesterday.Item);
        guide.Release();
        Assert.Null(yesterday.Item);
        Assert.Throws<InvalidOperationException>(guide.Release);

        var today = new Loan<Guide>(_pool.Get());
        yesterday.Release();

        Assert.Same(guide, today.Item);
        Assert.NotSame(guide, _pool.Get());
    }

    [Fact]
    public void Pooled_objects_outlive_the_scene_and_are_destroyed_with_the_pool()
    {
        Scene street = _quiet.Stage.AddScene("street");
        _quiet.Stage.Activate(street);
        Guide free = _pool.Get(), lent = _pool.Get();
        free.Release();

        street.Unload();
        Assert.False(free.IsDestroyed || lent.IsDestroyed);
        _pool.DestroyAll();

        Assert.True(free.IsDestroyed && lent.IsDestroyed);
        Assert.Equal((1, 1), (free.TimesBack, lent.TimesBack));
        Assert.NotSame(free, _pool.Get());
    }

    [Fact]
    public void Recycling_list_creates_only_missing_items()
    {
        int made = 0;
        List<int> reset = [];
        var rows = new RecyclingList<int>(() => ++made, reset.Add);

        Assert.Equal([1, 2, 3], [rows.Next(), rows.Next(), rows.Next()]);
        rows.Clear();
        Assert.Equal([1, 2], [rows.Next(), rows.Next()]);
        rows.Clear();

        Assert.Equal([1, 2, 3, 1, 2, 3], reset);
        Assert.Equal(3, made);
    }

    private sealed class Guide : PooledComponent
    {
        public int TimesOut { get; private set; }
        public int TimesBack { get; private set; }

        protected override void OnGetFromPool() => TimesOut++;

        protected override void OnRelease()
        {
            TimesBack++;
            base.OnRelease();
        }
    }
}
