using System.Text.Json.Nodes;
using tovarine.util;

namespace online.tests;

public sealed class ServerDataApiTests
{
    [Fact]
    public async Task Upload_replaces_only_the_save_in_its_slot()
    {
        using var fixture = new OnlineFixture();

        await ServerDataApi.UploadSave("u1", slot: 0, "first");
        await ServerDataApi.UploadSave("u1", slot: 1, "other");
        await ServerDataApi.UploadSave("u1", slot: 0, "second");

        Assert.Equal("""{"userId":"u1","slot":"0","saveData":"second"}""", (await ServerDataApi.GetSave("u1", 0)).value?.ToJsonString());
        Assert.Equal(2, (await WebServices.Find("User", "SaveData")).value?.Length);
    }

    [Fact]
    public async Task Only_the_save_in_the_given_slot_is_deleted()
    {
        using var fixture = new OnlineFixture();
        await ServerDataApi.UploadSave("u1", slot: 0, "first");
        await ServerDataApi.UploadSave("u1", slot: 1, "other");

        Assert.True((await ServerDataApi.DeleteSave("u1", slot: 0)).success);

        Assert.Equal(ValueRequestResult.Success<JsonNode?>(null, code: 0), await ServerDataApi.GetSave("u1", slot: 0));
        Assert.Single((await WebServices.Find("User", "SaveData")).value!);
    }

    [Fact]
    public async Task Upload_writes_nothing_if_the_slot_cannot_be_read()
    {
        using var testServer = new TestServer(TestServer.CreateResponse("", "503 Service Unavailable"));
        using var fixture = new OnlineFixture(testServer);

        Assert.Equal("WebRequest Error: Service Unavailable\nError Code: 503", (await ServerDataApi.UploadSave("u1", 0, "save")).message);
        Assert.Contains("/action/findOne ", Assert.Single(testServer.Requests));
    }

    [Fact]
    public async Task Of_two_saves_in_one_slot_the_later_game_day_is_kept()
    {
        using var fixture = new OnlineFixture();
        await Insert(slot: "1", "Panen", day: 2, year: 3);
        await Insert(slot: 1, "Hujan", day: 29, year: 2);
        await Insert(slot: "7", "Pesta", day: 1, year: 1); // slots above 2 share the last record
        await Insert(slot: "12", "Pantai", day: 1, year: 2);

        Assert.Equal(["EMPTY", "Panen", "EMPTY", "Pantai"], await GetSaveNames());
    }

    [Fact]
    public async Task Saves_with_an_invalid_slot_or_text_are_skipped()
    {
        using var fixture = new OnlineFixture();
        await Insert(slot: "-1", "Sumur", day: 1, year: 9);
        await Insert(slot: "satu", "Sawah", day: 1, year: 9);
        await WebServices.InsertOne("User", "SaveData", new { userId = "u1", slot = "0", saveData = "{\"ver\":" });

        Assert.Equal(["EMPTY", "EMPTY", "EMPTY"], await GetSaveNames());
    }

    [Theory]
    [InlineData("""{"files":[{"fileId":"a","version":"3","size":1024},{"fileId":"b","version":4,"size":"2048"}]}""", "a 3 1024, b 4 2048")]
    [InlineData("null", "")]
    [InlineData("""{"files":[{"fileId":"salam","version":"3","size":"besar"}]}""", "Fail process data")]
    [InlineData("{}", "Fail process data")]
    public async Task Files_of_a_bundle_are_listed_with_version_and_size(string document, string expected)
    {
        using var testServer = new TestServer(TestServer.CreateResponse($$"""{"document":{{document}}}"""));
        using var fixture = new OnlineFixture(testServer);

        var files = await ServerDataApi.GetBundleFileVersions(BundleKind.AudioBundle);

        Assert.Equal(expected, files.IsFail
            ? files.message
            : string.Join(", ", from file in files.value select $"{file.fileId} {file.version} {file.size}"));
    }

    [Fact]
    public async Task Network_test_commands_report_success()
    {
        using var fixture = new OnlineFixture();

        Assert.Equal("success", await NetworkTester.TestInsertOne());
        Assert.Equal("success", await NetworkTester.TestUpdate());
        Assert.NotEqual("", await NetworkTester.TestFindOne());
    }

    [Fact]
    public async Task Network_test_save_is_found_after_it_was_written()
    {
        using var fixture = new OnlineFixture();
        Assert.Equal("no save", await NetworkTester.TestGetSave());

        for (int i = 0; i < 2; i++) Assert.Equal("success", await NetworkTester.TestSave());

        Assert.Contains("alalalalalalal", await NetworkTester.TestGetSave());
        Assert.Single((await WebServices.Find("User", "SaveData")).value!);
    }

    private static async Task<IEnumerable<string?>> GetSaveNames() =>
        (await WebServices.GetOldSaves("u1")).value!.Select(static save => save.name);

    private static Task<RequestResult> Insert(object slot, string name, int day, int year) => WebServices.InsertOne("User", "SaveData", new
    {
        userId = "u1",
        slot,
        saveData =
            $$$"""{"ver":"4.0.0","id":"1","name":"{{{name}}}","global":"{\"date\":{\"date\":{{{day}}},\"month\":0,\"year\":{{{year}}}}}"}""",
    });
}
