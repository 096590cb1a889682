using gameEvent;
using tovarine.util;

namespace online;

/// <summary>Asks for the small advertisement at the upper edge of the screen, or wants it to go.</summary>
public sealed record BannerRequestEvent(bool show) : IEvent
{
    /// <summary>Whoever shows advertisements puts this in at once.</summary>
    public Task<Result>? result { get; set; }

    /// <summary>Succeeds when the banner is there.</summary>
    public static Task<Result> Request(bool show)
    {
        var request = new BannerRequestEvent(show);
        EVENT.Invoke(request);
        return request.result ?? Task.FromResult(show ? Result.Fail(OnlineTexts.NoneToday) : Result.Success());
    }
}
