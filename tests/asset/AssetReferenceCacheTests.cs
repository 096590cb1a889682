/*
 * Checks that AssetReferenceCache shares one load between requests for the same picture and calls
 * back only users who still want it. The loader passed to the cache never finishes by itself: it
 * stores a TaskCompletionSource per call, so the test decides when a load succeeds or fails.
 * Callbacks add names to a list, whose content and order show who was served.
 */
namespace asset.tests;

public sealed class AssetReferenceCacheTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<TaskCompletionSource> _loads = [];
    private readonly List<string> _callbacks = [];
    private readonly AssetReferenceCache _cache;
    private readonly Picture _coin;

    public AssetReferenceCacheTests()
    {
        // These sources run continuations inside SetResult unless told otherwise, so the tests can
        // assert right after it without waiting.
        _cache = new AssetReferenceCache(_ =>
        {
            _loads.Add(new TaskCompletionSource());
            return _loads[^1].Task;
        });
        _coin = _testStage.Stage.Pictures.Get("icons/coin");
    }

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Requests_of_the_same_picture_share_one_load()
    {
        _cache.Load(_coin, _ => _callbacks.Add("bag"));
        _cache.Load(_coin, _ => _callbacks.Add("shop"));
        Task<Picture?> portrait = _cache.LoadAsync(_coin);
        Assert.Empty(_callbacks);

        Assert.Single(_loads).SetResult();
        // The load is done by now, so this callback has to run within the call itself.
        _cache.Load(_coin, _ => _callbacks.Add("quest"));

        Assert.Equal(["bag", "shop", "quest"], _callbacks);
        Assert.True(portrait.IsCompletedSuccessfully);
    }

    [Fact]
    public void Failed_load_is_logged()
    {
        _cache.Load(_coin, _ => _callbacks.Add("bag"));

        _loads[0].SetException(new InvalidOperationException("This picture always fails."));

        Assert.Single(_testStage.LoggedErrors);
        Assert.Empty(_callbacks);
    }

    [Fact]
    public void Picture_that_was_dropped_from_memory_is_loaded_again()
    {
        _cache.Load(_coin, _ => _callbacks.Add("bag"));
        _loads[0].SetResult();
        _testStage.Stage.Pictures.IsRendering = true; // now the picture counts as not rendered

        _cache.Load(_coin, _ => _callbacks.Add("shop"));
        Assert.Equal(["bag"], _callbacks);

        // This index exists only if the second request called the loader again.
        _loads[1].SetResult();
        Assert.Equal(["bag", "shop"], _callbacks);
    }

    /// <summary>
    /// With two requests, one release leaves one callback, and a third release is one too many but
    /// must do no harm.
    /// </summary>
    [Theory]
    [InlineData(1, "bag", "bag")]
    [InlineData(2)]
    [InlineData(3)]
    public void Callbacks_are_dropped_when_both_users_have_released_the_picture(int releases, params string[] expected)
    {
        _cache.Load(_coin, _ => _callbacks.Add("bag"));
        _cache.Load(_coin, _ => _callbacks.Add("bag"));
        for (int i = 0; i < releases; i++) _cache.Release(_coin);

        Assert.Single(_loads).SetResult();

        Assert.Equal(expected, _callbacks);
    }

    [Fact]
    public void Callbacks_are_dropped_when_the_cache_is_cleared()
    {
        _cache.Load(_coin, _ => _callbacks.Add("bag"));
        _cache.Clear();
        _cache.Load(_coin, _ => _callbacks.Add("shop"));

        // This also finishes the load from before Clear, whose late result must not reach the
        // dropped callback.
        foreach (TaskCompletionSource load in _loads) load.SetResult();

        Assert.Equal(["shop"], _callbacks);
    }
}
