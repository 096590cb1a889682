using gameEvent;
using tovarine.util;

namespace online;

/// <summary>Asks for an advertisement that she gets something for.</summary>
public sealed record RewardedAdRequestEvent : IEvent
{
    /// <summary>Ends when she has seen it. Whoever shows advertisements puts this in at once.</summary>
    public Task<Result>? result { get; set; }

    /// <summary>Succeeds when she has seen all of it. Otherwise its message says why not.</summary>
    public static Task<Result> Request()
    {
        var request = new RewardedAdRequestEvent();
        EVENT.Invoke(request);
        return request.result ?? Task.FromResult(Result.Fail(OnlineTexts.NoneToday));
    }
}
