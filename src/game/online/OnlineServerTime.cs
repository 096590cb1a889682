using System.Collections;
using core;
using tovarine.util;

namespace online;

/// <summary>
/// Clock that continues from the server's time, which the player can't change. It asks the server once, when the program starts with
/// a connection. The game itself only needs this request, which also sets <c>GLOBAL.LastServerTime</c>.
/// </summary>
public sealed class OnlineServerTime : IGameSystem
{
    // January 1 of the year 1 until the server has answered.
    private DateTime _serverTime;
    private long _receivedTimestamp = WebServices.Clock.GetTimestamp();

    public string Alias => "OnlineServerTime";
    /// <summary>The server's time. Not used by the game.</summary>
    public DateTime Now => _serverTime + WebServices.Clock.GetElapsedTime(_receivedTimestamp);

    public IEnumerator Initialize()
    {
        if (!GLOBAL.IsOnline) yield break;

        WaitTask<ValueRequestResult<DateTime>> request = WebServices.GetServerTime(); // also sets GLOBAL.LastServerTime
        yield return request;

        if (request.Result.IsFail)
        {
            GameLog.Log(request.Result.message);
            yield break;
        }
        _serverTime = request.Result.value;
        _receivedTimestamp = WebServices.Clock.GetTimestamp();
    }

    /// <summary>The time left until the server's clock shows this time. Not used by the game.</summary>
    public TimeSpan TimeUntil(DateTime target) => target - Now;

    /// <summary>Formats the time left in one to three units, or as an empty text if there is none. Not used by the game.</summary>
    public static string FormatTimeLeft(string prefix, TimeSpan span) => span switch
    {
        { Days: >= 1 } => $"{prefix}{span.Days}D {span.Hours}H {span.Minutes}M",
        { Hours: >= 1 } => $"{prefix}{span.Hours}H {span.Minutes}M",
        { Minutes: >= 1 } => $"{prefix}{span.Minutes}M",
        { Seconds: >= 1 } => $"{prefix}{span.Seconds}S",
        _ => "",
    };
}
