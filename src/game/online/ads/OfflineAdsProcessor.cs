using online;
using tovarine.util;
using userInterface;

namespace ads;

/// <summary>Shows posters of the villagers. Works without a network, and is always ready.</summary>
public sealed class OfflineAdsProcessor : IAdProcessor
{
    private readonly PosterRotation _posters;
    private readonly BannerView _banner;
    private readonly PosterView _posterView;
    private TaskCompletionSource<Result>? _pendingResult;

    public OfflineAdsProcessor(Stage stage)
    {
        _posters = new PosterRotation(stage);
        _banner = stage.Persistent.Add("Banner").Add(new BannerView());
        _posterView = stage.Persistent.Add("Poster").Add(new PosterView(stage.Theme) { Closed = () => CompleteRequest(Result.Success()) });
    }

    private static Task<Result> NoAdsResult => Task.FromResult(Result.Fail(OnlineTexts.NoAds));

    public bool HasInitialize() => true;

    /// <summary>Removes the banner and a visible poster, whose request then fails.</summary>
    public Task<Result> Initialize()
    {
        HideBanner();
        CompleteRequest(Result.Fail("Closed early"));
        return Task.FromResult(Result.Success());
    }

    public Task<Result> ShowBanner()
    {
        if (_posters.NextBanner() is not { } picture) return NoAdsResult;

        _banner.Show(picture);
        return Task.FromResult(Result.Success());
    }

    public void HideBanner() => _banner.Hide();

    /// <summary>Shows the next poster. A request while one is visible shares its result.</summary>
    public Task<Result> RequestRewardedAds()
    {
        if (_pendingResult is not null) return _pendingResult.Task;
        if (_posters.NextPoster() is not { } poster) return NoAdsResult;

        _pendingResult = new TaskCompletionSource<Result>(TaskCreationOptions.RunContinuationsAsynchronously);
        _posterView.Show(poster);
        return _pendingResult.Task;
    }

    /// <summary>Hides the poster, and answers the request for it, if there is one.</summary>
    private void CompleteRequest(Result result)
    {
        _posterView.Hide();
        _pendingResult?.SetResult(result);
        _pendingResult = null;
    }
}
