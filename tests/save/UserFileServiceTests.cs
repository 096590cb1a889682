using System.Text.Json;
using online.tests;
using tovarine.util;

namespace save.tests;

public sealed class UserFileServiceTests : IDisposable
{
    private const string Record =
        """{"version":5,"fileName":"Panen","playerName":"Ayu","guid":"{0}","fileType":"{1}","isEmpty":false,"systemData":{"systemData":[{"name":"Notebook","data":"{2}"}]}}""";

    private readonly Shelf _shelf = new();

    public void Dispose() => _shelf.Dispose();

    [Theory]
    [InlineData("", UserFileType.Local_0, "Local_0:new")]
    [InlineData("Net_0:a", UserFileType.Net_0, "Net_0:new")]
    [InlineData("Net_0:a", UserFileType.Local_0, "Local_0:new Net_0:a")]
    [InlineData("Local_0:a Net_1:b", UserFileType.Paid_0, "Local_0:a Net_1:b Paid_0:new")]
    [InlineData("Net_1:a Net_1:b Net_2:c", UserFileType.Net_1, "Net_1:new Net_2:c")] // duplicate slots are merged
    [InlineData("Net_7:a Net_1:b Net_8:c", UserFileType.Net_0, "Net_0:new Net_1:b Net_7:a Net_8:c")] // slots of a newer version
    public async Task Save_replaces_only_the_record_in_its_slot(string stored, UserFileType place, string expected)
    {
        if (stored != "") await Shelf.Insert("Data", Document(stored));

        Assert.Equal(RequestResult.Success(0), await _shelf.Save(place, "new"));

        JsonElement document = Assert.Single((await Shelf.Stored()).EnumerateArray());
        Assert.Equal(expected, string.Join(' ', document.GetProperty("files").EnumerateArray().Select(Tell).Order()));
        string known = Shelf.Tell();
        Assert.Equal(known, await _shelf.Look());
    }

    [Fact]
    public async Task Saves_copied_from_another_computer_are_adopted()
    {
        await Shelf.Insert("Data", Document("Local_0:a Local_1:b").Replace("\"Ayu\",\"files", "\"Sari\",\"files"));
        Assert.Equal("Local_0:a Local_1:b", await _shelf.Look());

        await _shelf.Save(UserFileType.Local_1, "new");
        Assert.Equal("Local_0:a Local_1:new", await _shelf.Look());
    }

    [Fact]
    public async Task Stored_save_keeps_the_field_names_of_all_versions()
    {
        await _shelf.Save(UserFileType.Net_1, "panen", "Hari pertama");
        string first = $"{(await Shelf.Stored())[0]}";
        string guid = UserFileService.GetFile(UserFileType.Net_1).guid!;
        await _shelf.Save(UserFileType.Net_1, "menikah");

        const string Stored = """
            {"userId":"Ayu","sharedData":{"systemData":[]},"files":[{"version":5,"fileName":"Hari pertama","playerName":"Ayu","timeLastSave":"12/04/2026 18:05:00","guid":"GUID","fileType":"Net_1","isEmpty":false,"oldGlobalSerialize":{"isValid":false,"time":{"minutes":0,"hour":0},"date":{"date":0,"month":0,"year":0},"perpusMember":false,"haveHouse":false,"weddingCutsceneID":0,"husbandId":0,"playerPosX":0,"playerPosY":0},"systemData":{"systemData":[{"name":"Notebook","data":"panen"}]}}]}
            """;
        Assert.Equal(Stored.Replace("GUID", guid), first);
        Assert.Equal(Stored.Replace("GUID", guid).Replace("panen", "menikah"), $"{(await Shelf.Stored())[0]}");
    }

    [Theory]
    [InlineData("500 Internal Server Error", "")]
    [InlineData("200 OK", """{"matchedCount":0}""")] // the document was deleted elsewhere
    [InlineData("200 OK", """{"matchedCount":"many"}""")]
    [InlineData("200 OK", "<html>Please log in</html>")]
    public async Task Failed_save_changes_nothing_and_can_be_repeated(string status, string answer)
    {
        await _shelf.Save(UserFileType.Net_0, "a");
        using (var server = new Server(Server.Answering(answer, status)))
        {
            _shelf.Connect(server.Address);
            Assert.True((await _shelf.Save(UserFileType.Net_1, "b")).IsFail);
            Assert.True((await _shelf.Save(UserFileType.Net_1, "b")).IsFail);
        }
        Assert.Equal("Net_0:a", Shelf.Tell());

        _shelf.Connect(null);
        Assert.True((await _shelf.Save(UserFileType.Net_1, "b")).success);
        Assert.Equal("Net_0:a Net_1:b", await _shelf.Look());
    }

    [Fact]
    public async Task Saves_are_fetched_from_the_server_only_once()
    {
        using var server = new Server(Server.Answering("""{"document":{"userId":"Ayu"}}"""));
        _shelf.StartGame(server.Address);

        for (int i = 0; i < 3; i++) await UserFileService.LoadAll("Ayu");

        Assert.Single(server.Questions);
    }

    [Fact]
    public async Task Unreachable_server_is_not_taken_for_an_empty_store()
    {
        await _shelf.Save(UserFileType.Net_0, "a");
        using (var server = new Server(Server.Answering("", "503 Service Unavailable")))
        {
            _shelf.StartGame(server.Address);
            Assert.True((await UserFileService.LoadAll("Ayu")).IsFail);
        }
        _shelf.Connect(null);
        await _shelf.Save(UserFileType.Net_1, "b");

        Assert.Equal("Net_0:a Net_1:b", await _shelf.Look());
        Assert.Equal(1, (await Shelf.Stored()).GetArrayLength());
    }

    [Fact]
    public async Task First_save_with_a_lost_response_is_found_before_the_next_save()
    {
        await UserFileService.LoadAll("Ayu");
        using (var server = new Server(Server.Answering("", "502 Bad Gateway")))
        {
            _shelf.Connect(server.Address);
            Assert.True((await _shelf.Save(UserFileType.Net_0, "a")).IsFail);
        }
        _shelf.Connect(null);
        await Shelf.Insert("Data", Document("Net_0:a"));

        await _shelf.Save(UserFileType.Net_1, "b");

        Assert.Equal("Net_0:a Net_1:b", await _shelf.Look());
        Assert.Equal(1, (await Shelf.Stored()).GetArrayLength());
    }

    [Fact]
    public async Task Saves_in_memory_are_restored_after_the_store_is_damaged()
    {
        string newer = FileOf(["Net_0", "a"]).Replace("\"version\":5", "\"version\":6,\"pets\":[\"Kucing\"]");
        await Shelf.Insert("Data", $$"""{"userId":"Ayu","files":[{{newer}}]}""");
        await _shelf.Look();
        _shelf.DamageStore();

        Assert.True((await _shelf.Save(UserFileType.Net_1, "b")).IsFail);
        Assert.True((await _shelf.Save(UserFileType.Net_1, "b")).success);
        Assert.Equal("Net_0:a Net_1:b", await _shelf.Look());
        Assert.Equal(newer, $"{(await Shelf.Stored())[0].GetProperty("files")[0]}");
    }

    [Fact]
    public async Task Simultaneous_saves_are_stored_in_order()
    {
        await Task.WhenAll(_shelf.Save(UserFileType.Net_0, "a"),
            _shelf.Save(UserFileType.Net_1, "b"), _shelf.Save(UserFileType.Net_0, "c"));

        Assert.Equal("Net_0:c Net_1:b", await _shelf.Look());
        Assert.Equal(1, (await Shelf.Stored()).GetArrayLength());
    }

    [Theory]
    [InlineData("\"version\":5", "\"version\":6,\"pets\":[\"Kucing\"]", "Net_0:a Net_2:a")] // from a newer version
    [InlineData("\"fileName\":\"Panen\"", "\"fileName\":[7]", "Net_0:a Net_2:a")]
    [InlineData("\"data\":\"a\"", "\"value\":\"a\"", "Net_0: Net_2:a")]
    [InlineData("\"isEmpty\":false", "\"isEmpty\":0", "Net_0:a Net_2:a")]
    public async Task Partly_readable_save_is_loaded_and_copied_before_it_is_replaced(string right, string wrong, string expected)
    {
        string broken = FileOf(["Net_0", "a"]).Replace(right, wrong);
        await Shelf.Insert("Data", $$"""{"userId":"Ayu","files":[{{broken}},{{FileOf(["Net_2", "a"])}}]}""");

        Assert.Equal(expected, await _shelf.Look());
        await _shelf.Save(UserFileType.Net_1, "new");
        Assert.Equal(broken, $"{(await Shelf.Stored())[0].GetProperty("files")[0]}");

        await _shelf.Look();
        await _shelf.Save(UserFileType.Net_0, "new");
        Assert.Equal("Net_0:new Net_1:new Net_2:a", await _shelf.Look());
        Assert.Equal(broken, File.ReadAllText(Assert.Single(_shelf.Originals).FullName));
    }

    [Fact]
    public async Task Save_keeps_shared_data_of_newer_version()
    {
        const string Shared = """{"systemData":[{"name":"Pets","data":["Kucing"]}]}""";
        await Shelf.Insert("Data", Document("Net_0:a").Replace("\"files\"", $"\"sharedData\":{Shared},\"files\""));

        await _shelf.Save(UserFileType.Net_0, "b"); // updates one file
        Assert.Equal(Shared, await Stored());

        await _shelf.Save(UserFileType.Net_1, "c"); // writes the whole document
        Assert.Equal(Shared, await Stored());

        static async Task<string> Stored() => $"{(await Shelf.Stored())[0].GetProperty("sharedData")}";
    }

    [Fact]
    public async Task Broken_save_is_replaced_only_after_its_copy_is_written()
    {
        await Shelf.Insert("Data", Document("Net_0:a").Replace("\"version\":5", "\"version\":6"));
        File.WriteAllText(_shelf.OriginalsFolder, "");
        Assert.True((await _shelf.Save(UserFileType.Net_0, "new")).IsFail);
        Assert.Equal("Net_0:a", await _shelf.Look());

        File.Delete(_shelf.OriginalsFolder);
        Assert.True((await _shelf.Save(UserFileType.Net_0, "new")).success);
        Assert.Single(_shelf.Originals);
    }

    [Fact]
    public async Task Invalid_entry_among_the_saves_does_not_block_saving()
    {
        string document = $$"""{"userId":"Ayu","files":[7,null,{{FileOf(["Net_0", "a"])}}]}""";
        await Shelf.Insert("Data", document);

        await _shelf.Save(UserFileType.Net_0, "new");

        Assert.Equal("Net_0:new", await _shelf.Look());
        Assert.Equal(document, File.ReadAllText(Assert.Single(_shelf.Originals).FullName));
    }

    private static string Tell(JsonElement file) =>
        $"{file.GetProperty("fileType")}:{file.GetProperty("systemData").GetProperty("systemData")[0].GetProperty("data")}";

    private static string Document(string files) =>
        $$"""{"userId":"Ayu","files":[{{string.Join(',', files.Split(' ').Select(file => FileOf(file.Split(':'))))}}]}""";

    private static string FileOf(string[] placeAndNote) =>
        Record.Replace("{0}", Guid.NewGuid().ToString()).Replace("{1}", placeAndNote[0]).Replace("{2}", placeAndNote[1]);
}
