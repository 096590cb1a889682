/*
 * Checks what DataApiClient.Post sends, and which result it returns when the answer is good,
 * broken, late or missing. Tests with a server give TestServer one canned response, build an
 * OnlineFixture on it and post once; the timeout runs on the fixture's clock, so no test waits for
 * real seconds. The last two need no server: one passes an unusable setting, the other spoils the
 * file of the local saves before it posts.
 */
using localization;
using tovarine.util;

namespace online.tests;

public sealed class DataApiClientTests
{
    [Fact]
    public async Task Request_is_compact_JSON_with_the_key_in_a_header()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("{\"document\":null}"));
        using var fixture = new OnlineFixture(testServer);

        var result = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetData,
            new { dataSource = Endpoints.Cluster, filter = new { userId = "Ayu é", slot = (string?)null }, update = (object?)null });

        string[] requestLines = (await testServer.FirstRequest).Split("\r\n");
        Assert.Equal("POST /app/endpoint/data/v1/action/findOne HTTP/1.1", requestLines[0]);
        Assert.Contains("Content-Type: application/json", requestLines);
        Assert.Contains("api-key: k3y", requestLines);
        // The body follows an empty line, so it is the last element. The null slot and the null
        // update are left out, and é is sent as itself rather than as an escape.
        Assert.Equal("{\"dataSource\":\"PelundiCluster\",\"filter\":{\"userId\":\"Ayu é\"}}", requestLines[^1]);
        Assert.Equal(ValueRequestResult.Success("{\"document\":null}", 200), result);
    }

    /// <summary>
    /// The server's own words are not shown: in the 401 row they repeat the key, and the message
    /// has the standard phrase instead.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", "WebRequest Error: Not Found\nError Code: 404")]
    [InlineData("HTTP/1.1 307 Temporary Redirect\r\nLocation: /elsewhere\r\nContent-Length: 0\r\n\r\n", "WebRequest Error: Temporary Redirect\nError Code: 307")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 90\r\n\r\n{\"document\":", "WebRequest Error: ResponseEnded\nError Code: 0")]
    [InlineData("HTTP/1.1 401 No key called k3y\r\nContent-Length: 0\r\n\r\n", "WebRequest Error: Unauthorized\nError Code: 401")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5000000000\r\n\r\n{", "WebRequest Error: ConfigurationLimitExceeded\nError Code: 0")]
    [InlineData("Selamat pagi!\r\n\r\n", "WebRequest Error: InvalidResponse\nError Code: 0")]
    [InlineData("", "WebRequest Error: ResponseEnded\nError Code: 0")]
    public async Task Failed_request_has_an_error_message(string response, string message)
    {
        using var testServer = new TestServer(response);
        using var fixture = new OnlineFixture(testServer);

        // The expected code is 0 even for 404 or 307; the status stands only in the text.
        Assert.Equal(ValueRequestResult.Fail<string>(message, code: 0), await DataApiClient.Post(WebServices.Endpoints.BaseUrl, new { }));
        Assert.Single(testServer.Requests); // no redirect has received the key
    }

    [Fact]
    public async Task Request_times_out_after_five_seconds()
    {
        using var testServer = new TestServer(response: null);
        using var fixture = new OnlineFixture(testServer);

        Task<ValueRequestResult<string>> post = DataApiClient.Post(WebServices.Endpoints.BaseUrl, new { });
        // The clock may move only when the request is under way, or the five seconds might not be
        // counted yet.
        await testServer.FirstRequest;
        fixture.Clock.Advance(TimeSpan.FromSeconds(4.9));
        Assert.False(post.IsCompleted);
        // 4.9 + 0.2 = 5.1 seconds, just past the limit.
        fixture.Clock.Advance(TimeSpan.FromSeconds(0.2));

        Assert.Equal(new LocalizeString(6, "Online", "No answer"), (await post).message);
    }

    [Theory]
    [InlineData("PELUNDI_DATA_API", "pelundi")]
    [InlineData("PELUNDI_DATA_API", "http://example.org/?key=s3cret")]
    [InlineData("PELUNDI_DATA_API", "ftp://127.0.0.1/")]
    [InlineData("PELUNDI_DATA_API_KEY", "k3y")]
    public async Task Invalid_address_is_reported_with_the_name_of_its_setting(string name, string text)
    {
        using var fixture = new OnlineFixture(setting => setting == name ? text : null);

        var result = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetData, new { });

        Assert.Equal(new LocalizeString(4, "Online", "Wrong address"), result.message);
        // One warning, which names the setting but never repeats its value, since an address may
        // contain a key. A key without an address is reported under the name of the address too.
        Assert.Equal(["Warning: PELUNDI_DATA_API must hold an address that begins with https://"], fixture.Log);
    }

    [Fact]
    public async Task Damaged_local_saves_give_a_readable_message()
    {
        using var fixture = new OnlineFixture();
        File.WriteAllText(Path.Combine(fixture.TestStage.Folder, "saves.db"), "Selamat pagi!");

        var result = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetData, new RequestPipeline("Data", "User"));

        Assert.Equal(new LocalizeString(1, "Online", "Saves set aside"), result.message);
    }
}
