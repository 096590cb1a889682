using System.Text.Json.Nodes;
using tovarine.util;

namespace online.tests;

public sealed class WebServicesTests
{
    [Fact]
    public async Task Requests_have_the_format_of_the_data_API()
    {
        await AssertRequest(() => WebServices.FindOne("Metadata", "App"), "findOne",
            """{"collection":"App","database":"Metadata","dataSource":"PelundiCluster","filter":{}}""");
        await AssertRequest(() => WebServices.Find("User", "SaveData", ("userId", "u1")), "find",
            """{"collection":"SaveData","database":"User","dataSource":"PelundiCluster","filter":{"userId":"u1"}}""");
        await AssertRequest(() => WebServices.InsertOne("User", "Notes", new { text = "Halo" }), "insertOne",
            """{"collection":"Notes","database":"User","dataSource":"PelundiCluster","document":{"text":"Halo"}}""");
        await AssertRequest(() => WebServices.UpdateOne("User", "Notes", [("text", "Halo"), ("read", 2)], ("userId", "u1")), "updateOne",
            """{"collection":"Notes","database":"User","dataSource":"PelundiCluster","filter":{"userId":"u1"},"update":[{"$set":{"text":"Halo","read":2}}]}""");

        var assetVersion = new AssetVersion("Image", [new("Pulang", 3)]);
        await AssertRequest(() => WebServices.SetAssetVersion("Image", assetVersion), "updateOne",
            """{"collection":"AssetVersion","database":"Metadata","dataSource":"PelundiCluster","filter":{"label":"Image"},"update":[{"$set":{"entries":[{"id":"Pulang","version":3}]}}]}""");

        async Task AssertRequest(Func<Task> operation, string action, string body)
        {
            using var testServer = new TestServer(TestServer.CreateResponse("{}"));
            using var fixture = new OnlineFixture(testServer);
            await operation();
            string request = await testServer.FirstRequest;
            Assert.StartsWith($"POST /app/endpoint/data/v1/action/{action} ", request);
            Assert.EndsWith("\r\n\r\n" + body, request);
        }
    }

    [Fact]
    public async Task Written_data_is_found_again_in_the_local_service()
    {
        using var fixture = new OnlineFixture();

        Assert.True((await WebServices.InsertOne("User", "Notes", new { userId = "u1", text = "Halo" })).success);
        Assert.True((await WebServices.UpdateOne("User", "Notes", [("text", "Selamat pagi")], ("userId", "u1"))).success);

        Assert.Equal("Selamat pagi", (string?)(await WebServices.FindOne("User", "Notes", ("userId", "u1"))).value?["text"]);
        Assert.Single((await WebServices.Find("User", "Notes")).value!);
        Assert.Equal(ValueRequestResult.Success<JsonNode?>(null, code: 0), await WebServices.FindOne("User", "Notes", ("userId", "u2")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("[]")]
    [InlineData("{\"error\":\"no such cluster\"}")]
    [InlineData("{\"documents\":{}}")]
    [InlineData("{\"document\":{},\"document\":{},\"documents\":[]}")]
    public async Task Answer_without_documents_is_a_failure(string response)
    {
        using var testServer = new TestServer(TestServer.CreateResponse(response));
        using var fixture = new OnlineFixture(testServer);

        Assert.Equal("Fail process data", (await WebServices.FindOne("User", "Notes")).message);
        Assert.Equal("Fail process data", (await WebServices.Find("User", "Notes")).message);
        Assert.Equal("Fail process data", (await WebServices.GetAssetVersion("Image")).message);
    }

    [Theory]
    [InlineData("""{"rewardType":1,"rewardItemId":0,"moneyAmount":40,"amount":9,"dayIndex":3}""", "Money 40 on 3")]
    [InlineData("""{"rewardType":2,"rewardItemId":0,"ticketAmount":2,"dayIndex":"4"}""", "Ticket 2 on 4")]
    [InlineData("""{"rewardType":1,"rewardItemId":0,"moneyAmount":5,"dayIndex":"besok"}""", "Money 5 on 0")]
    [InlineData("""{"rewardType":5,"rewardItemId":0,"dayIndex":1}""", "6 1 on 1")]
    [InlineData("""{"rewardType":1,"rewardItemId":0,"dayIndex":1}""", "Fail process data")]
    [InlineData("7", "Fail process data")]
    public async Task Daily_reward_is_read_in_the_format_of_existing_servers(string document, string expected)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$"""{"documents":[{{document}}]}"""));
        using var fixture = new OnlineFixture(testServer);

        var rewards = await WebServices.GetNormalRewards();

        Assert.Equal(expected, rewards.IsFail ? rewards.message : string.Join(", ", rewards.value.Select(
            static reward => $"{reward.kind} {reward.amount} on {reward.dayIndex}")));
    }

    [Theory]
    [InlineData("200 OK", "suara", true, "")]
    [InlineData("200 OK", "<h1>404 Not Found</h1>", false, "404 not found!")]
    [InlineData("403 Forbidden", "", false, "Forbidden")]
    public async Task Download_gives_the_whole_file_or_an_error(string status, string body, bool success, string message)
    {
        using var testServer = new TestServer(TestServer.CreateResponse(body, status));
        using var fixture = new OnlineFixture(testServer);

        var file = await WebServices.DownloadBundleFile("salam/1", BundleKind.AudioBundle);

        Assert.StartsWith("GET /bucket/audiobundle/salam%2F1.pln ", await testServer.FirstRequest);
        Assert.Equal((success, message), (file.success, file.message));
        Assert.Equal(success ? "suara"u8.ToArray() : null, file.value);
    }

    [Theory]
    [InlineData(true, 51, "Request time up.")]
    [InlineData(false, 1, "No internet connection.")]
    public async Task Download_is_cancelled_by_a_timeout_or_a_lost_connection(bool hasNetwork, int seconds, string message)
    {
        using var testServer = new TestServer(response: null);
        using var fixture = new OnlineFixture(testServer);

        var download = WebServices.DownloadBytes(WebServices.Endpoints.StorageBaseUrl);
        await testServer.FirstRequest;
        fixture.TestStage.HasNetwork = hasNetwork;
        fixture.Clock.Advance(TimeSpan.FromSeconds(seconds));

        Assert.Equal(message, (await download).message);
    }

    [Theory]
    [InlineData("204 No Content", "Gagal: ")]
    [InlineData("413 Payload Too Large", "Gagal: Request Entity Too Large")] // not the text of the server
    public async Task Bug_report_is_sent_with_its_file(string status, string outcome)
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", status));
        using var fixture = new OnlineFixture(testServer);
        string message = "";

        WebServices.SendBugReport("Sumur kering", () => message = "Gagal: ",
            error => message = $"Gagal: {error}", "hari 3"u8.ToArray(), "Panen \"1\"");
        string request = await testServer.FirstRequest;
        fixture.TestStage.StepUntil(() => message != "");

        Assert.Equal(outcome, message);
        Assert.StartsWith("POST /hook/t0ken ", request);
        Assert.Contains("name=\"content\"\r\n\r\nSumur kering\r\n", request);
        Assert.Contains("name=\"Document\"; filename=\"Panen '1'\"", request);
        Assert.Contains("\r\n\r\nhari 3\r\n", request);
    }

    [Theory]
    [InlineData(true, "sent")]
    [InlineData(false, "Canceled")] // the server doesn't answer
    public void Large_bug_report_gets_one_answer(bool isLocal, string expected)
    {
        using var testServer = new TestServer(response: null);
        using OnlineFixture fixture = isLocal ? new OnlineFixture() : new OnlineFixture(testServer);
        List<string> messages = [];

        WebServices.SendBugReport("Sumur kering", () => messages.Add("sent"), messages.Add, new byte[5 << 20], "sumur.txt");
        if (!isLocal) fixture.Clock.Advance(TimeSpan.FromMinutes(2));
        fixture.TestStage.StepUntil(() => messages.Count > 0);
        fixture.TestStage.Play(seconds: 1);

        Assert.Equal([expected], messages);
    }
}
