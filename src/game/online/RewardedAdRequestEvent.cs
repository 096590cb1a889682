using gameEvent;
using tovarine.util;

namespace online;

/// <summary>Requests a rewarded advertisement, for which the player gets something.</summary>
public sealed record RewardedAdRequestEvent : IEvent
{
    /// <summary>
    /// Completes when the advertisement is over. Set while the event is raised. Null if the player wants no advertisements.
    /// </summary>
    public Task<Result>? result { get; set; }

    /// <summary>
    /// Raises the request. The task succeeds if the player has watched to the end; otherwise its message says why not.
    /// </summary>
    public static Task<Result> Request()
    {
        var request = new RewardedAdRequestEvent();
        EVENT.Invoke(request);
        return request.result ?? Task.FromResult(Result.Fail(OnlineTexts.NoAds));
    }
}
