using System.Text.Json.Nodes;
using save;
using tovarine.util;

namespace online.tests;

public sealed class ServerDataApiTests
{
    [Fact]
    public async Task Each_slot_holds_one_save()
    {
        using var fixture = new OnlineFixture();

        await ServerDataApi.UploadSave("u1", 0, "first");
        await ServerDataApi.UploadSave("u1", 1, "other");
        await ServerDataApi.UploadSave("u1", 0, "second");
        Assert.Equal("""{"userId":"u1","slot":"0","saveData":"second"}""", (await ServerDataApi.GetSave("u1", 0)).value?.ToJsonString());
        Assert.Equal(2, (await WebServices.Find("User", "SaveData")).value?.Length);

        Assert.True((await ServerDataApi.DeleteSave("u1", 0)).success);
        Assert.Equal(ValueRequestResult.Success<JsonNode?>(null, code: 0), await ServerDataApi.GetSave("u1", 0));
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
        await Insert("1", "Panen", day: 2, year: 3);
        await Insert(1, "Hujan", day: 29, year: 2);
        await Insert("7", "Pesta", day: 1, year: 1);
        await Insert("12", "Pantai", day: 1, year: 2);
        await Insert("-1", "Sumur", day: 1, year: 9);
        await Insert("satu", "Sawah", day: 1, year: 9);
        await WebServices.InsertOne("User", "SaveData", new { userId = "u1", slot = "0", saveData = "{\"ver\":" });

        ValueRequestResult<SaveFileRecord[]> saves = await WebServices.GetOldSaves("u1");

        Assert.Equal(["EMPTY", "Panen", "EMPTY", "Pantai"], saves.value!.Select(save => save.name));

        static Task Insert(object slot, string name, int day, int year) => WebServices.InsertOne("User", "SaveData", new
        {
            userId = "u1",
            slot,
            saveData =
                $$$"""{"ver":"4.0.0","id":"1","name":"{{{name}}}","global":"{\"date\":{\"date\":{{{day}}},\"month\":0,\"year\":{{{year}}}}}"}""",
        });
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

        Assert.Equal(["no save", "success", "success", "success", "success"], (string[])[
            await NetworkTester.TestGetSave(), await NetworkTester.TestSave(), await NetworkTester.TestSave(),
            await NetworkTester.TestInsertOne(), await NetworkTester.TestUpdate()]);
        Assert.Contains("alalalalalalal", await NetworkTester.TestGetSave());
        Assert.Equal(2, (await WebServices.Find("User", "SaveData")).value?.Length);
        Assert.NotEqual("", await NetworkTester.TestFindOne());
    }
}
