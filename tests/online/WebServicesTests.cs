/*
 * Checks what WebServices sends and how it reads the answers. Request tests go through
 * AssertRequest, which runs one operation against a TestServer and compares the action and the
 * whole body. Other tests prepare a response to check documents, rewards, downloads and bug
 * reports, or use OnlineFixture alone, where written data is kept by a local service. Timeouts
 * depend on the fixture's clock, which stands still until a test advances it.
 */
using System.Text.Json.Nodes;
using tovarine.util;

namespace online.tests;

public sealed class WebServicesTests
{
    /// <summary>
    /// The message expected whenever a response arrives but its content can't be used.
    /// </summary>
    private const string UnreadableResponse = "Fail process data";

    /// <summary>
    /// Bodies are compared as text, so the order of the members counts as well as their values.
    /// </summary>
    [Fact]
    public Task Find_request_has_the_format_of_the_data_API() => AssertRequest(
        static () => WebServices.Find("User", "SaveData", ("userId", "u1")), "find",
        """{"collection":"SaveData","database":"User","dataSource":"PelundiCluster","filter":{"userId":"u1"}}""");

    /// <summary>
    /// Without conditions the filter is sent as an empty object, not left out.
    /// </summary>
    [Fact]
    public Task Request_for_one_document_has_the_format_of_the_data_API() => AssertRequest(
        static () => WebServices.FindOne("Metadata", "App"), "findOne",
        """{"collection":"App","database":"Metadata","dataSource":"PelundiCluster","filter":{}}""");

    [Fact]
    public Task Insert_request_has_the_format_of_the_data_API() => AssertRequest(
        static () => WebServices.InsertOne("User", "Notes", new { text = "Halo" }), "insertOne",
        """{"collection":"Notes","database":"User","dataSource":"PelundiCluster","document":{"text":"Halo"}}""");

    /// <summary>
    /// The update is a list with a single $set step. Values keep their type: 2 is sent without
    /// quotes.
    /// </summary>
    [Fact]
    public Task Update_request_has_the_format_of_the_data_API() => AssertRequest(
        static () => WebServices.UpdateOne("User", "Notes", [("text", "Halo"), ("read", 2)], ("userId", "u1")), "updateOne",
        """{"collection":"Notes","database":"User","dataSource":"PelundiCluster","filter":{"userId":"u1"},"update":[{"$set":{"text":"Halo","read":2}}]}""");

    /// <summary>
    /// The label selects the document and isn't written again. The list of entries is set as a
    /// whole, so entries missing from the argument don't survive.
    /// </summary>
    [Fact]
    public Task Versions_of_downloads_are_set_by_an_update() => AssertRequest(
        static () => WebServices.SetAssetVersion("Image", new AssetVersion("Image", [new("Pulang", 3)])), "updateOne",
        """{"collection":"AssetVersion","database":"Metadata","dataSource":"PelundiCluster","filter":{"label":"Image"},"update":[{"$set":{"entries":[{"id":"Pulang","version":3}]}}]}""");

    [Fact]
    public async Task Written_data_is_found_again_in_the_local_service()
    {
        using var fixture = new OnlineFixture();

        Assert.True((await WebServices.InsertOne("User", "Notes", new { userId = "u1", text = "Halo" })).success);
        Assert.True((await WebServices.UpdateOne("User", "Notes", [("text", "Selamat pagi")], ("userId", "u1"))).success);

        Assert.Equal("Selamat pagi", (string?)(await WebServices.FindOne("User", "Notes", ("userId", "u1"))).value?["text"]);
        Assert.Single((await WebServices.Find("User", "Notes")).value!);
        // A search without a match succeeds with a null value; only a failed request or an
        // unreadable response is a failure.
        Assert.Equal(ValueRequestResult.Success<JsonNode?>(null, code: 0), await WebServices.FindOne("User", "Notes", ("userId", "u2")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>")] // no JSON
    [InlineData("[]")] // no object
    [InlineData("{\"error\":\"no such cluster\"}")]
    [InlineData("{\"documents\":{}}")] // no list
    [InlineData("{\"document\":{},\"document\":{},\"documents\":[]}")] // a duplicate member
    public async Task Response_without_documents_is_a_failure(string response)
    {
        using var testServer = new TestServer(TestServer.CreateResponse(response));
        using var fixture = new OnlineFixture(testServer);

        // The same body is read in three ways: as one document, as a list and as asset versions.
        // In the last case the list is valid by itself, but the repeated member makes the whole
        // response unreadable.
        Assert.Equal(UnreadableResponse, (await WebServices.FindOne("User", "Notes")).message);
        Assert.Equal(UnreadableResponse, (await WebServices.Find("User", "Notes")).message);
        Assert.Equal(UnreadableResponse, (await WebServices.GetAssetVersion("Image")).message);
    }

    /// <summary>
    /// The kind decides which member holds the amount: amount for items, moneyAmount for money and
    /// ticketAmount for tickets, so the 9 in the second case is ignored. An unknown type 5 is kept
    /// as kind 6 with amount 1. The day may be text, and becomes 0 if it is no number.
    /// </summary>
    [Theory]
    [InlineData("""{"rewardType":0,"rewardItemId":0,"amount":3,"dayIndex":2}""", RewardKind.Item, 3, 2)]
    [InlineData("""{"rewardType":1,"rewardItemId":0,"moneyAmount":40,"amount":9,"dayIndex":3}""", RewardKind.Money, 40, 3)]
    [InlineData("""{"rewardType":2,"rewardItemId":0,"ticketAmount":2,"dayIndex":"4"}""", RewardKind.Ticket, 2, 4)]
    [InlineData("""{"rewardType":1,"rewardItemId":0,"moneyAmount":5,"dayIndex":"besok"}""", RewardKind.Money, 5, 0)] // no number
    [InlineData("""{"rewardType":5,"rewardItemId":0,"dayIndex":1}""", (RewardKind)6, 1, 1)] // of a newer server
    public async Task Daily_reward_is_read_in_the_format_of_existing_servers(string document, RewardKind kind, int amount, int dayIndex)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$"""{"documents":[{{document}}]}"""));
        using var fixture = new OnlineFixture(testServer);

        RewardSpec reward = Assert.Single((await WebServices.GetNormalRewards()).value!);

        Assert.Equal((kind, amount, dayIndex), (reward.kind, reward.amount, reward.dayIndex));
    }

    /// <summary>
    /// A known kind must have its own amount. Type 1 without moneyAmount fails, whereas an unknown
    /// kind falls back to 1.
    /// </summary>
    [Theory]
    [InlineData("""{"rewardType":1,"rewardItemId":0,"dayIndex":1}""")] // without an amount
    [InlineData("7")] // no object
    public async Task Invalid_daily_reward_is_a_failure(string document)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$"""{"documents":[{{document}}]}"""));
        using var fixture = new OnlineFixture(testServer);

        Assert.Equal(UnreadableResponse, (await WebServices.GetNormalRewards()).message);
    }

    [Fact]
    public async Task Download_returns_the_whole_file()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("suara"));
        using var fixture = new OnlineFixture(testServer);

        var file = await WebServices.DownloadBundleFile("salam/1", BundleKind.AudioBundle);

        // The slash in the file id is escaped as %2F, so that it doesn't become another folder in
        // the address. The bundle kind gives the folder, and the ending is appended.
        Assert.StartsWith("GET /bucket/audiobundle/salam%2F1.pln ", await testServer.FirstRequest);
        Assert.Equal("suara"u8.ToArray(), file.value);
    }

    /// <summary>
    /// A status of 200 isn't enough: a page that says 404 in its body must not be taken for the
    /// file. For other statuses the message is the reason phrase.
    /// </summary>
    [Theory]
    [InlineData("200 OK", "<h1>404 Not Found</h1>", "404 not found!")]
    [InlineData("403 Forbidden", "", "Forbidden")]
    public async Task Failed_download_returns_an_error(string status, string body, string message)
    {
        using var testServer = new TestServer(TestServer.CreateResponse(body, status));
        using var fixture = new OnlineFixture(testServer);

        var file = await WebServices.DownloadBundleFile("salam/1", BundleKind.AudioBundle);

        Assert.True(file.IsFail);
        Assert.Equal(message, file.message);
    }

    /// <summary>
    /// With a network only the time limit ends the download, and 51 seconds exceed it. Without one,
    /// a single second is enough for the loss to be noticed.
    /// </summary>
    [Theory]
    [InlineData(true, 51, "Request time up.")]
    [InlineData(false, 1, "No internet connection.")]
    public async Task Download_is_canceled_by_a_timeout_or_a_lost_connection(bool hasNetwork, int secondsLater, string message)
    {
        using var testServer = new TestServer(response: null);
        using var fixture = new OnlineFixture(testServer);

        var download = WebServices.DownloadBytes(WebServices.Endpoints.StorageBaseUrl);
        // The clock may move only once the server has the request, so that the download is really
        // waiting when time passes.
        await testServer.FirstRequest;
        fixture.TestStage.HasNetwork = hasNetwork;
        fixture.Clock.Advance(TimeSpan.FromSeconds(secondsLater));

        Assert.Equal(message, (await download).message);
    }

    [Fact]
    public async Task Bug_report_is_sent_with_its_file()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", "204 No Content"));
        using var fixture = new OnlineFixture(testServer);

        string outcome = SendBugReport(fixture);

        string request = await testServer.FirstRequest;
        Assert.Equal("sent", outcome);
        Assert.StartsWith("POST /hook/t0ken ", request);
        Assert.Contains("name=\"content\"\r\n\r\nSumur kering\r\n", request);
        // Double quotes in the file name are sent as single ones, since a double quote would end
        // the quoted value in this header.
        Assert.Contains("name=\"Document\"; filename=\"Panen '1'\"", request);
        Assert.Contains("\r\n\r\nhari 3\r\n", request);
    }

    [Fact]
    public void Refused_bug_report_returns_the_meaning_of_the_status()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", "413 Text of the server"));
        using var fixture = new OnlineFixture(testServer);

        // The message comes from the status code 413, not from the text that the server sent with
        // it.
        Assert.Equal("failed: Request Entity Too Large", SendBugReport(fixture));
    }

    [Fact]
    public void Large_bug_report_is_stored_on_this_computer()
    {
        using var fixture = new OnlineFixture();

        // Comparing the whole list also shows that no second answer came.
        Assert.Equal(["sent"], SendLargeBugReport(fixture));
    }

    [Fact]
    public void Bug_report_fails_once_if_the_server_does_not_respond()
    {
        using var testServer = new TestServer(response: null);
        using var fixture = new OnlineFixture(testServer);

        // Two minutes on the fake clock exceed the time limit, and onFail must be called just
        // once.
        Assert.Equal(["Canceled"], SendLargeBugReport(fixture, secondsLater: 120));
    }

    /// <summary>
    /// Returns "sent", or "failed: " with the error. The stage is stepped until a callback has set
    /// the outcome, so the empty text means that no answer has come yet.
    /// </summary>
    private static string SendBugReport(OnlineFixture fixture)
    {
        string outcome = "";
        WebServices.SendBugReport("Sumur kering", onSuccess: () => outcome = "sent", onFail: error => outcome = $"failed: {error}",
            data: "hari 3"u8.ToArray(), fileName: "Panen \"1\"");
        fixture.TestStage.StepUntil(() => outcome != "");
        return outcome;
    }

    /// <summary>Sends a report with a file of five megabytes. Returns all answers.</summary>
    private static List<string> SendLargeBugReport(OnlineFixture fixture, int secondsLater = 0)
    {
        List<string> answers = [];
        WebServices.SendBugReport(
            "Sumur kering", onSuccess: () => answers.Add("sent"), onFail: answers.Add, data: new byte[5 << 20], fileName: "sumur.txt");
        // The clock moves before the stage is stepped. With 0 seconds nothing changes, and the
        // report can finish normally.
        fixture.Clock.Advance(TimeSpan.FromSeconds(secondsLater));
        fixture.TestStage.StepUntil(() => answers.Count > 0);
        // Plays on after the first answer, so that a second one would still be recorded.
        fixture.TestStage.Play(seconds: 1);
        return answers;
    }

    /// <summary>Asserts that an operation sends this body to an action of the data API.</summary>
    private static async Task AssertRequest(Func<Task> operation, string action, string body)
    {
        // This answer holds no document, so the operation may report a failure. That doesn't
        // matter, as only the request is examined.
        using var testServer = new TestServer(TestServer.CreateResponse("{}"));
        using var fixture = new OnlineFixture(testServer);

        await operation();

        string request = await testServer.FirstRequest;
        Assert.StartsWith($"POST /app/endpoint/data/v1/action/{action} ", request);
        // The blank line ends the headers, so this compares the complete body and not just its
        // end.
        Assert.EndsWith("\r\n\r\n" + body, request);
    }
}
