/*
 * Turns the raw answer to a time request into a DateTime or a failure message, first judging the
 * response and then parsing its JSON body.
 */
using System.Text.Json;
using tovarine.util;

namespace online;

/// <summary>The server's response to a request for the time: date and time in the server's own time zone.</summary>
internal sealed record ServerTimeResponse
{
    /// <summary>
    /// Being required, a member absent from the JSON makes Deserialize throw a JsonException
    /// instead of leaving a 0.
    /// </summary>
    public required int Year { get; init; }
    public required int Month { get; init; }
    public required int Day { get; init; }
    public required int Hour { get; init; }
    public required int Minute { get; init; }
    public required int Second { get; init; }

    /// <summary>
    /// Order matters: a timed-out response also carries an error text, so the timeout is tested
    /// first. A success status such as 204 has no error and fails at the third case.
    /// </summary>
    public static ValueRequestResult<DateTime> Read(ServerResponse response) => response switch
    {
        { IsTimedOut: true } => Fail("Request Server Time canceled."),
        { Error: { } error } => Fail($"Error [{response.Status}] While Sending: {error}"),
        { Status: not 200 } => Fail($"Server fail to response : {response.Status}"),
        _ => Read(response.Body),
    };

    private static ValueRequestResult<DateTime> Read(byte[] json)
    {
        try
        {
            // A body of JSON null yields null and fails here; month 13 makes the DateTime
            // constructor throw, which is caught below.
            return JsonSerializer.Deserialize<ServerTimeResponse>(json) is { } time
                ? ValueRequestResult.Success(
                    new DateTime(time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second), code: 0)
                : Fail("Fail get data from server.");
        }
        catch (Exception error) when (error is JsonException or ArgumentOutOfRangeException)
        {
            return Fail("Fail get data from server.");
        }
    }

    private static ValueRequestResult<DateTime> Fail(string message) => ValueRequestResult.Fail<DateTime>(message, code: 0);
}
