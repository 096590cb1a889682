using localization;
using tovarine.util;

namespace online.tests;

public sealed class DataApiClientTests
{
    [Fact]
    public async Task Request_is_compact_JSON_with_the_key_in_a_header()
    {
        using var server = new Server(Server.Answering("{\"document\":null}"));
        using var line = new Line(server);

        var answer = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetData,
            new { dataSource = Endpoints.Cluster, filter = new { userId = "Ayu é", slot = (string?)null }, update = (object?)null });

        string[] question = (await server.Question).Split("\r\n");
        Assert.Equal("POST /app/endpoint/data/v1/action/findOne HTTP/1.1", question[0]);
        Assert.Contains("Content-Type: application/json", question);
        Assert.Contains("api-key: k3y", question);
        Assert.Equal("{\"dataSource\":\"PelundiCluster\",\"filter\":{\"userId\":\"Ayu é\"}}", question[^1]);
        Assert.Equal(ValueRequestResult.Success("{\"document\":null}", 200), answer);
    }

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", "WebRequest Error: Not Found\nError Code: 404")]
    [InlineData("HTTP/1.1 307 Temporary Redirect\r\nLocation: /elsewhere\r\nContent-Length: 0\r\n\r\n", "WebRequest Error: Temporary Redirect\nError Code: 307")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 90\r\n\r\n{\"document\":", "WebRequest Error: ResponseEnded\nError Code: 0")]
    [InlineData("HTTP/1.1 401 No key called k3y\r\nContent-Length: 0\r\n\r\n", "WebRequest Error: Unauthorized\nError Code: 401")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5000000000\r\n\r\n{", "WebRequest Error: ConfigurationLimitExceeded\nError Code: 0")]
    [InlineData("Selamat pagi!\r\n\r\n", "WebRequest Error: InvalidResponse\nError Code: 0")]
    [InlineData("", "WebRequest Error: ResponseEnded\nError Code: 0")]
    public async Task Failed_request_has_an_error_message(string answer, string message)
    {
        using var server = new Server(answer);
        using var line = new Line(server);

        Assert.Equal(ValueRequestResult.Fail<string>(message, code: 0), await DataApiClient.Post(WebServices.Endpoints.BaseUrl, new { }));
        Assert.Single(server.Questions); // no redirect has received the key
    }

    [Fact]
    public async Task Request_times_out_after_five_seconds()
    {
        using var server = new Server(answer: null);
        using var line = new Line(server);

        Task<ValueRequestResult<string>> post = DataApiClient.Post(WebServices.Endpoints.BaseUrl, new { });
        await server.Question;
        line.Clock.Advance(TimeSpan.FromSeconds(4.9));
        Assert.False(post.IsCompleted);
        line.Clock.Advance(TimeSpan.FromSeconds(0.2));

        Assert.Equal(new LocalizeString(6, "Online", "No answer"), (await post).message);
    }

    [Theory]
    [InlineData("PELUNDI_DATA_API", "pelundi")]
    [InlineData("PELUNDI_DATA_API", "http://example.org/?key=s3cret")]
    [InlineData("PELUNDI_DATA_API", "ftp://127.0.0.1/")]
    [InlineData("PELUNDI_DATA_API_KEY", "k3y")]
    public async Task Invalid_address_is_reported_with_the_name_of_its_setting(string name, string text)
    {
        using var line = new Line(setting => setting == name ? text : null);

        var answer = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetData, new { });

        Assert.Equal(new LocalizeString(4, "Online", "Wrong address"), answer.message);
        Assert.Equal(["Warning: PELUNDI_DATA_API must hold an address that begins with https://"], line.Log);
    }

    [Fact]
    public async Task Damaged_local_saves_give_a_readable_message()
    {
        using var line = new Line();
        File.WriteAllText(Path.Combine(line.Quiet.Folder, "saves.db"), "Selamat pagi!");

        var answer = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetData, new RequestPipeline("Data", "User"));

        Assert.Equal(new LocalizeString(1, "Online", "Saves set aside"), answer.message);
    }
}
