using online;
using tovarine.util;
using userInterface;

namespace ads;

/// <summary>Shows posters of the villagers. Works without a network, and is always ready.</summary>
public sealed class OfflineAdsProcessor : IAdProcessor
{
    private readonly PosterWall _wall;
    private readonly BannerView _banner;
    private readonly PosterView _rewardedAds;
    private TaskCompletionSource<Result>? _watching;

    public OfflineAdsProcessor(Stage stage)
    {
        _wall = new PosterWall(stage);
        _banner = stage.Persistent.Add("Banner").Add(new BannerView());
        _rewardedAds = stage.Persistent.Add("Poster").Add(new PosterView(stage.Theme) { Closed = CloseRewardAds });
    }

    private static Task<Result> None => Task.FromResult(Result.Fail(OnlineTexts.NoneToday));

    public bool HasInitialize() => true;

    /// <summary>Removes the banner and a visible poster, whose request then fails.</summary>
    public Task<Result> Initialize()
    {
        HideBanner();
        End(Result.Fail("Closed early"));
        return Task.FromResult(Result.Success());
    }

    public Task<Result> ShowBanner()
    {
        if (_wall.NextStrip() is not { } strip) return None;

        _banner.Show(strip);
        return Task.FromResult(Result.Success());
    }

    public void HideBanner() => _banner.Hide();

    /// <summary>Shows the next poster. A request while one is visible shares its result.</summary>
    public Task<Result> RequestRewardedAds()
    {
        if (_watching is not null) return _watching.Task;
        if (_wall.NextPoster() is not { } poster) return None;

        _watching = new TaskCompletionSource<Result>(TaskCreationOptions.RunContinuationsAsynchronously);
        _rewardedAds.Show(poster);
        return _watching.Task;
    }

    private void CloseRewardAds() => End(Result.Success());

    private void End(Result result)
    {
        _rewardedAds.Hide();
        _watching?.SetResult(result);
        _watching = null;
    }
}
