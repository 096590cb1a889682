using gameEvent;
using tovarine.util;

namespace online;

/// <summary>Requests to show or hide the banner advertisement at the upper edge of the screen.</summary>
public sealed record BannerRequestEvent(bool show) : IEvent
{
    /// <summary>
    /// Succeeds when the banner is visible. Set while the event is raised. Null for hiding, or if the player wants no advertisements.
    /// </summary>
    public Task<Result>? result { get; set; }

    /// <summary>Raises the request. The task succeeds when the banner is visible. Hiding it always succeeds.</summary>
    public static Task<Result> Request(bool show)
    {
        var request = new BannerRequestEvent(show);
        EVENT.Invoke(request);
        return request.result ?? Task.FromResult(show ? Result.Fail(OnlineTexts.NoAds) : Result.Success());
    }
}
