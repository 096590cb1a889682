/*
 * Checks how the server's time is requested, read and carried on by the local clock. TestServer
 * gives a prepared response, and OnlineFixture directs the requests to it and supplies a clock
 * that moves only when a test advances it. GetServerTime stores its outcome in
 * GLOBAL.LastServerTime, be it the server's time or the local one, and OnlineServerTime counts on
 * from the response.
 */
using core;
using tovarine.util;

namespace online.tests;

public sealed class OnlineServerTimeTests
{
    /// <summary>
    /// Half a minute before a leap day ends, so 20 seconds later it is still 29 February, with 10
    /// seconds left until 1 March.
    /// </summary>
    private const string ServerTime = """{"Year":2024,"Month":2,"Day":29,"Hour":23,"Minute":59,"Second":30,"Zone":"WIB"}""";

    [Fact]
    public async Task Request_for_the_time_has_the_format_of_the_server()
    {
        using var testServer = new TestServer(TestServer.CreateResponse(ServerTime));
        using var fixture = new OnlineFixture(testServer);

        await WebServices.GetServerTime();

        string[] requestLines = (await testServer.FirstRequest).Split("\r\n");
        Assert.Equal("GET /app/endpoint/getservertime?secret=t1me HTTP/1.1", requestLines[0]);
        Assert.Contains("api-key: t1me", requestLines);
        Assert.Contains("Content-Type: application/json", requestLines);
    }

    [Fact]
    public void Time_continues_from_the_response_of_the_server()
    {
        using var testServer = new TestServer(TestServer.CreateResponse(ServerTime));
        using var fixture = new OnlineFixture(testServer);
        var time = new OnlineServerTime();
        // These 10 seconds pass before the request and must not count: 23:59:30 plus the later 20
        // seconds gives 23:59:50.
        fixture.Clock.Advance(TimeSpan.FromSeconds(10));

        RoutineInstance start = RoutineRunner.Run(time.Initialize(), "Time");
        fixture.TestStage.StepUntil(() => start.IsComplete);
        fixture.Clock.Advance(TimeSpan.FromSeconds(20));

        Assert.Equal(new DateTime(2024, 2, 29, 23, 59, 50), time.Now);
        Assert.Equal(TimeSpan.FromSeconds(10), time.TimeUntil(new DateTime(2024, 3, 1)));
        // The stored value stays that of the response and doesn't run on with the clock.
        Assert.Equal(new DateTime(2024, 2, 29, 23, 59, 30), GLOBAL.LastServerTime);
    }

    [Theory]
    [InlineData("204 No Content", "", "Server fail to response : 204")]
    [InlineData("401 Unauthorized", "", "Error [401] While Sending: Unauthorized")]
    [InlineData("200 OK", "{\"Year\":2024}", "Fail get data from server.")] // incomplete
    [InlineData("200 OK", "null", "Fail get data from server.")]
    // 2023 was no leap year.
    [InlineData("200 OK", """{"Year":2023,"Month":2,"Day":29,"Hour":0,"Minute":0,"Second":0}""", "Fail get data from server.")]
    public async Task Without_a_valid_response_the_local_time_is_used(string status, string body, string message)
    {
        using var testServer = new TestServer(TestServer.CreateResponse(body, status));
        using var fixture = new OnlineFixture(testServer);

        // The code is 0 even for status 401, whose number appears only in the message.
        Assert.Equal(ValueRequestResult.Fail<DateTime>(message, code: 0), await WebServices.GetServerTime());
        Assert.Equal(fixture.Clock.GetLocalNow().DateTime, GLOBAL.LastServerTime);
    }

    [Fact]
    public async Task Request_for_server_time_times_out()
    {
        using var testServer = new TestServer(response: null);
        using var fixture = new OnlineFixture(testServer);

        var time = WebServices.GetServerTime();
        // The request must be under way before the clock moves. The server never answers, so only
        // the timeout can end the wait.
        await testServer.FirstRequest;
        fixture.Clock.Advance(TimeSpan.FromSeconds(3.5));

        Assert.Equal("Request Server Time canceled.", (await time).message);
    }

    /// <summary>
    /// Units below the minute are cut off, not rounded, as soon as a full minute is left, and a
    /// zero between larger units stays, as in "1D 0H 5M". With less than a second left, or a
    /// negative time, the text is empty and even the prefix is dropped.
    /// </summary>
    [Theory]
    [InlineData("1.00:05:59", "lagi 1D 0H 5M")]
    [InlineData("02:00:59", "lagi 2H 0M")]
    [InlineData("00:03:59", "lagi 3M")]
    [InlineData("00:00:59", "lagi 59S")]
    [InlineData("00:00:00.9", "")]
    [InlineData("-1.02:03:04", "")]
    public void Remaining_time_is_shown_in_its_largest_units(string remaining, string text) =>
        Assert.Equal(text, OnlineServerTime.FormatTimeLeft("lagi ", TimeSpan.Parse(remaining)));
}
