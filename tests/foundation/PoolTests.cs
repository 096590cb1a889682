/*
 * Checks that objects are reused instead of created again. The pool calls a factory that adds a
 * numbered guide to the stage, so `_createdCount` tells how many were really made, and `Guide`
 * counts how often it is taken and released. A `Loan` stands for one use of a pooled object and is
 * empty once that use ends. `RecyclingList` does the same for plain items, which `Clear` makes
 * available again all at once.
 */
namespace tovarine.util.tests;

public sealed class PoolTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly MonoPool<Guide> _pool;
    private int _createdCount;

    public PoolTests() => _pool = new MonoPool<Guide>(() => _testStage.Add($"guide {++_createdCount}").Add(new Guide()));

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Pool_reuses_the_object_released_first()
    {
        Guide first = _pool.Get(), second = _pool.Get();
        second.Release();
        first.Release();

        // The pool works as a queue: `second` was released first and comes back first. A stack
        // would return `first`.
        Assert.Equal([second, first], [_pool.Get(), _pool.Get()]);
        Assert.Equal(2, _createdCount);
    }

    [Fact]
    public void Released_object_is_inactive_when_it_is_reused()
    {
        Guide guide = _pool.Get();
        guide.Object.IsActive = true;
        guide.Release();

        Assert.Same(guide, _pool.Get());
        // `Get` doesn't activate the object, so whoever takes it has to do that.
        Assert.False(guide.Object.IsActive);
    }

    [Fact]
    public void Pooled_object_is_notified_of_each_use()
    {
        Guide guide = _pool.Get();
        guide.Release();
        _pool.Get();

        // The `Get` that creates the object counts as a use too.
        Assert.Equal((2, 1), (guide.GetCount, guide.ReleaseCount));
    }

    [Fact]
    public void Pooled_object_cannot_be_released_twice()
    {
        Guide guide = _pool.Get();
        guide.Release();

        Assert.Throws<InvalidOperationException>(guide.Release);
    }

    [Fact]
    public void Loan_is_empty_after_the_release()
    {
        Guide guide = _pool.Get();
        var loan = new Loan<Guide>(guide);
        Assert.Same(guide, loan.Item);

        guide.Release();

        Assert.Null(loan.Item);
    }

    [Fact]
    public void Old_loan_cannot_release_an_object_that_is_in_use_again()
    {
        Guide guide = _pool.Get();
        var oldLoan = new Loan<Guide>(guide);
        guide.Release();
        var newLoan = new Loan<Guide>(_pool.Get());

        // Both loans refer to the same object, so the old one has to recognize that its own use is
        // over. Its release then does nothing and doesn't throw, unlike a second release of the
        // object itself.
        oldLoan.Release();

        Assert.Same(guide, newLoan.Item);
    }

    [Fact]
    public void Pooled_objects_outlive_the_scene()
    {
        Scene street = _testStage.Stage.AddScene("street");
        _testStage.Stage.Activate(street);
        // One object is free and one in use when the scene goes, as both have to survive.
        Guide free = _pool.Get(), inUse = _pool.Get();
        free.Release();

        street.Unload();

        Assert.False(free.IsDestroyed || inUse.IsDestroyed);
    }

    [Fact]
    public void DestroyAll_releases_and_destroys_all_objects()
    {
        Guide free = _pool.Get(), inUse = _pool.Get();
        free.Release();

        _pool.DestroyAll();

        Assert.True(free.IsDestroyed && inUse.IsDestroyed);
        // `DestroyAll` releases only the object in use. The free one keeps its count of 1 from the
        // release before.
        Assert.Equal((1, 1), (free.ReleaseCount, inUse.ReleaseCount));
        // The pool remains usable and creates a new object.
        Assert.False(_pool.Get().IsDestroyed);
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

        // `Clear` resets all items created so far, not just those in use: the second round took
        // only 1 and 2, yet 3 is reset again.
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
