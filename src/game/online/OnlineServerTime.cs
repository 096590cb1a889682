using System.Collections;
using core;
using tovarine.util;

namespace online;

/// <summary>Tells the server's date and time, which a player cannot turn forward on her own computer.</summary>
public sealed class OnlineServerTime : IGameSystem
{
    // The first day of all until the server has answered.
    private DateTime _answer;
    private long _answeredAt = WebServices.Clock.GetTimestamp();

    public string Alias => "OnlineServerTime";
    public DateTime Now => _answer + WebServices.Clock.GetElapsedTime(_answeredAt);

    public IEnumerator Initialize()
    {
        if (!GLOBAL.IsOnline) yield break;

        WaitTask<ValueRequestResult<DateTime>> request = WebServices.GetServerTime();
        yield return request;

        if (request.Result.IsFail) GameLog.Log(request.Result.message);
        else (_answer, _answeredAt) = (request.Result.value, WebServices.Clock.GetTimestamp());
    }

    public TimeSpan TimeUntil(DateTime target) => target - Now;

    /// <summary>The time left in its one to three largest units; nothing when none is left.</summary>
    public static string FormatTimeLeft(string prefix, TimeSpan span) => span switch
    {
        { Days: >= 1 } => $"{prefix}{span.Days}D {span.Hours}H {span.Minutes}M",
        { Hours: >= 1 } => $"{prefix}{span.Hours}H {span.Minutes}M",
        { Minutes: >= 1 } => $"{prefix}{span.Minutes}M",
        { Seconds: >= 1 } => $"{prefix}{span.Seconds}S",
        _ => "",
    };
}
