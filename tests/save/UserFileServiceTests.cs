/*
 * Tests how UserFileService keeps a user's saves in one document with a list of files, and in
 * memory. A typical test inserts a document built by CreateDocument or CreateFile, saves through
 * the fixture, then compares the raw stored JSON or the slots after a restart. A TestServer with a
 * fixed response stands in for the store where requests must fail or be counted. Throughout, a
 * save must not lose what it can't read: other entries are kept as raw text, and a broken one is
 * copied to a backup before it is replaced.
 */
using System.Text.Json;
using tovarine.util;

namespace save.tests;

/// <summary>
/// Saves are described by slot and note: <c>Net_0:a</c> is a save with the note a in the slot Net_0. See
/// <see cref="SaveStoreFixture"/>.
/// </summary>
public sealed class UserFileServiceTests : IDisposable
{
    // What this build can't read in a save: the JSON that is replaced, and its replacement.
    private static readonly Dictionary<string, (string Original, string Replacement)> s_unreadableParts = new()
    {
        ["newer version"] = ($"\"version\":{UserFile.CurrentVersion}", "\"version\":6,\"pets\":[\"Kucing\"]"),
        ["list as a name"] = ("\"fileName\":\"Panen\"", "\"fileName\":[7]"),
        ["missing note"] = ("\"data\":\"a\"", "\"value\":\"a\""),
        ["number as a flag"] = ("\"isEmpty\":false", "\"isEmpty\":0"),
    };

    private readonly SaveStoreFixture _saves = new();

    /// <summary>
    /// Gives the theory just the keys; CreatePartlyReadableFile looks up the JSON that belongs to
    /// them.
    /// </summary>
    public static TheoryData<string> UnreadableParts => [.. s_unreadableParts.Keys];

    public void Dispose() => _saves.Dispose();

    /// <summary>
    /// The first row starts without a document, so Save must create it. The others find one and
    /// must leave the remaining slots in it, including Net_7 and Net_8.
    /// </summary>
    [Theory]
    [InlineData("", UserFileType.Local_0, "Local_0:new")]
    [InlineData("Net_0:a", UserFileType.Net_0, "Net_0:new")]
    [InlineData("Net_0:a", UserFileType.Local_0, "Local_0:new Net_0:a")]
    [InlineData("Local_0:a Net_1:b", UserFileType.Paid_0, "Local_0:a Net_1:b Paid_0:new")]
    [InlineData("Net_1:a Net_1:b Net_2:c", UserFileType.Net_1, "Net_1:new Net_2:c")] // duplicate slots are merged
    [InlineData("Net_7:a Net_1:b Net_8:c", UserFileType.Net_0, "Net_0:new Net_1:b Net_7:a Net_8:c")] // slots of a newer version
    public async Task Save_replaces_only_the_record_in_its_slot(string stored, UserFileType slot, string expected)
    {
        // Splitting an empty text gives one entry without a colon, which CreateDocument can't take
        // apart, so nothing is inserted for it.
        if (stored != "") await SaveStoreFixture.InsertDocument("Data", CreateDocument(stored));

        Assert.Equal(RequestResult.Success(0), await _saves.Save(slot, "new"));

        // There must be exactly one document, whether Save had to create it or found one.
        JsonElement document = Assert.Single((await SaveStoreFixture.GetDocuments()).EnumerateArray());
        Assert.Equal(expected, string.Join(' ', document.GetProperty("files").EnumerateArray().Select(Describe).Order()));
        // Taken before the restart, so this compares the slots in memory with those read back from
        // the store.
        string cachedSlots = SaveStoreFixture.DescribeSlots();
        Assert.Equal(cachedSlots, await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Saves_copied_from_another_computer_are_adopted()
    {
        // The document belongs to Sari, while the fixture plays as Ayu, and its saves must show up
        // all the same.
        await SaveStoreFixture.InsertDocument("Data", CreateDocument("Local_0:a Local_1:b", userId: "Sari"));
        Assert.Equal("Local_0:a Local_1:b", await _saves.RestartAndDescribeSlots());

        await _saves.Save(UserFileType.Local_1, "new");
        // Local_0:a has to come along when an adopted document is saved to, not just the slot that
        // was written.
        Assert.Equal("Local_0:a Local_1:new", await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Stored_save_keeps_the_field_names_of_all_versions()
    {
        await _saves.Save(UserFileType.Net_1, "panen", "Hari pertama");
        // A JsonElement turns into its raw text, so the comparisons below also cover the order of
        // the fields.
        string first = $"{(await SaveStoreFixture.GetDocuments())[0]}";
        string guid = UserFileService.GetFile(UserFileType.Net_1).guid!;
        // No file name is given this time. The expected text has the old name and the old GUID, so
        // a second save must keep both.
        await _saves.Save(UserFileType.Net_1, "menikah");

        Assert.Equal(CreateStoredDocument("panen"), first);
        Assert.Equal(CreateStoredDocument("menikah"), $"{(await SaveStoreFixture.GetDocuments())[0]}");

        // This text is the stored format: renaming or reordering a field of UserFile makes the
        // test fail. The version is written out as 5, so a change of UserFile.CurrentVersion shows
        // up here as well.
        string CreateStoredDocument(string note) => $$$"""
            {"userId":"Ayu","sharedData":{"systemData":[]},"files":[{"version":5,"fileName":"Hari pertama","playerName":"Ayu","timeLastSave":"12/04/2026 18:05:00","guid":"{{{guid}}}","fileType":"Net_1","isEmpty":false,"oldGlobalSerialize":{"isValid":false,"time":{"minutes":0,"hour":0},"date":{"date":0,"month":0,"year":0},"perpusMember":false,"haveHouse":false,"weddingCutsceneID":0,"husbandId":0,"playerPosX":0,"playerPosY":0},"systemData":{"systemData":[{"name":"Notebook","data":"{{{note}}}"}]}}]}
            """;
    }

    /// <summary>
    /// A status of 200 is not enough to count as saved. The answer must also be JSON with a number
    /// in matchedCount that is not 0.
    /// </summary>
    [Theory]
    [InlineData("500 Internal Server Error", "")]
    [InlineData("200 OK", """{"matchedCount":0}""")] // the document was deleted elsewhere
    [InlineData("200 OK", """{"matchedCount":"many"}""")]
    [InlineData("200 OK", "<html>Please log in</html>")]
    public async Task Failed_save_changes_nothing_and_can_be_repeated(string status, string response)
    {
        await _saves.Save(UserFileType.Net_0, "a");
        using (var testServer = new TestServer(TestServer.CreateResponse(response, status)))
        {
            _saves.Connect(testServer.Address);
            // The second attempt must fail like the first: a failed save may not leave anything in
            // memory that lets the next one pass.
            for (int attempts = 0; attempts < 2; attempts++) Assert.True((await _saves.Save(UserFileType.Net_1, "b")).IsFail);
        }
        // This reads the slots in memory, where the failed save must not appear.
        Assert.Equal("Net_0:a", SaveStoreFixture.DescribeSlots());

        _saves.Connect(null);
        Assert.True((await _saves.Save(UserFileType.Net_1, "b")).success);
        Assert.Equal("Net_0:a Net_1:b", await _saves.RestartAndDescribeSlots());
    }

    [Fact]
    public async Task Saves_are_fetched_from_the_server_only_once()
    {
        // The document has no files, and even so the first load counts as done: the next two calls
        // are answered without a request.
        using var testServer = new TestServer(TestServer.CreateResponse("""{"document":{"userId":"Ayu"}}"""));
        _saves.RestartGame(testServer.Address);

        for (int i = 0; i < 3; i++) await UserFileService.LoadAll("Ayu");

        Assert.Single(testServer.Requests);
    }

    [Fact]
    public async Task Unreachable_server_is_not_taken_for_an_empty_store()
    {
        await _saves.Save(UserFileType.Net_0, "a");
        using (var testServer = new TestServer(TestServer.CreateResponse("", "503 Service Unavailable")))
        {
            _saves.RestartGame(testServer.Address);
            // If the error were taken for an empty store, the next save would start a second
            // document and the save in Net_0 would be out of sight.
            Assert.True((await UserFileService.LoadAll("Ayu")).IsFail);
        }
        _saves.Connect(null);
        // Nothing is loaded at this point, so Save has to fetch the document itself before it adds
        // Net_1; otherwise Net_0:a would be missing below.
        await _saves.Save(UserFileType.Net_1, "b");

        Assert.Equal("Net_0:a Net_1:b", await _saves.RestartAndDescribeSlots());
        Assert.Equal(1, (await SaveStoreFixture.GetDocuments()).GetArrayLength());
    }

    [Fact]
    public async Task First_save_with_a_lost_response_is_found_before_the_next_save()
    {
        // This load finds no document, so the save that follows is the user's first.
        await UserFileService.LoadAll("Ayu");
        using (var testServer = new TestServer(TestServer.CreateResponse("", "502 Bad Gateway")))
        {
            _saves.Connect(testServer.Address);
            Assert.True((await _saves.Save(UserFileType.Net_0, "a")).IsFail);
        }
        _saves.Connect(null);
        await SaveStoreFixture.InsertDocument("Data", CreateDocument("Net_0:a")); // the server has stored it all the same

        // The service still knows of no document. It must look again before writing, or it would
        // insert a second one beside the document that is there by now.
        await _saves.Save(UserFileType.Net_1, "b");

        Assert.Equal("Net_0:a Net_1:b", await _saves.RestartAndDescribeSlots());
        Assert.Equal(1, (await SaveStoreFixture.GetDocuments()).GetArrayLength());
    }

    [Fact]
    public async Task Saves_in_memory_are_restored_after_the_store_is_damaged()
    {
        // The newer version adds the field pets, which UserFile doesn't know.
        string newer = CreatePartlyReadableFile("newer version");
        await SaveStoreFixture.InsertDocument("Data", $$"""{"userId":"Ayu","files":[{{newer}}]}""");
        await _saves.RestartAndDescribeSlots();
        _saves.DamageStore();

        Assert.True((await _saves.Save(UserFileType.Net_1, "b")).IsFail); // finds the damage, and moves the store aside
        Assert.True((await _saves.Save(UserFileType.Net_1, "b")).success);
        Assert.Equal("Net_0:a Net_1:b", await _saves.RestartAndDescribeSlots());
        // The restored entry equals the inserted text, so the raw JSON has to be kept in memory.
        // Writing it from the parsed fields would lose pets.
        Assert.Equal(newer, $"{(await SaveStoreFixture.GetDocuments())[0].GetProperty("files")[0]}");
    }

    [Fact]
    public async Task Simultaneous_saves_are_stored_in_order()
    {
        // The three saves start without waiting for one another. The one with c starts last and
        // must win Net_0 over a, and no two of them may create a document each.
        await Task.WhenAll(_saves.Save(UserFileType.Net_0, "a"),
            _saves.Save(UserFileType.Net_1, "b"), _saves.Save(UserFileType.Net_0, "c"));

        Assert.Equal("Net_0:c Net_1:b", await _saves.RestartAndDescribeSlots());
        Assert.Equal(1, (await SaveStoreFixture.GetDocuments()).GetArrayLength());
    }

    /// <summary>
    /// A missing note is read as an empty one, hence Net_0: with nothing after it. The other kinds
    /// of damage leave the note a readable.
    /// </summary>
    [Theory]
    [InlineData("newer version", "Net_0:a Net_2:a")]
    [InlineData("list as a name", "Net_0:a Net_2:a")]
    [InlineData("missing note", "Net_0: Net_2:a")]
    [InlineData("number as a flag", "Net_0:a Net_2:a")]
    public async Task Partly_readable_save_is_loaded_and_stays_as_it_is(string unreadablePart, string expectedSlots)
    {
        string broken = await InsertPartlyReadableSave(unreadablePart);

        Assert.Equal(expectedSlots, await _saves.RestartAndDescribeSlots());
        // Net_1 is not stored yet, so this save writes the whole document, and the broken entry
        // must pass through it unchanged.
        await _saves.Save(UserFileType.Net_1, "new");

        // The broken save was inserted first, so it is entry 0.
        Assert.Equal(broken, $"{(await SaveStoreFixture.GetDocuments())[0].GetProperty("files")[0]}");
    }

    [Theory]
    [MemberData(nameof(UnreadableParts))]
    public async Task Partly_readable_save_is_copied_before_it_is_replaced(string unreadablePart)
    {
        string broken = await InsertPartlyReadableSave(unreadablePart);

        await _saves.Save(UserFileType.Net_0, "new");

        Assert.Equal("Net_0:new Net_2:a", await _saves.RestartAndDescribeSlots());
        // The backup holds the raw text of the replaced entry alone, not of the whole document.
        Assert.Equal(broken, File.ReadAllText(Assert.Single(_saves.Backups).FullName));
    }

    [Theory]
    [InlineData(UserFileType.Net_0)] // updates one file
    [InlineData(UserFileType.Net_1)] // writes the whole document
    public async Task Save_keeps_shared_data_of_a_newer_version(UserFileType slot)
    {
        const string shared = """{"systemData":[{"name":"Pets","data":["Kucing"]}]}""";
        await SaveStoreFixture.InsertDocument("Data", CreateDocument("Net_0:a", sharedData: shared));

        await _saves.Save(slot, "b");

        // The shared data must survive both ways of writing, though the save itself has nothing to
        // do with it.
        Assert.Equal(shared, $"{(await SaveStoreFixture.GetDocuments())[0].GetProperty("sharedData")}");
    }

    [Fact]
    public async Task Broken_save_is_replaced_only_after_its_copy_is_written()
    {
        // A version above the current one makes the save count as partly readable, so it needs a
        // backup before it is replaced.
        await SaveStoreFixture.InsertDocument("Data", CreateDocument("Net_0:a", version: UserFile.CurrentVersion + 1));
        File.WriteAllText(_saves.BackupFolder, ""); // a file in its place: nothing can be copied there
        Assert.True((await _saves.Save(UserFileType.Net_0, "new")).IsFail);
        // With no backup possible, the old save must stay in the store.
        Assert.Equal("Net_0:a", await _saves.RestartAndDescribeSlots());

        File.Delete(_saves.BackupFolder);
        Assert.True((await _saves.Save(UserFileType.Net_0, "new")).success);
        Assert.Single(_saves.Backups);
    }

    [Fact]
    public async Task Invalid_entry_among_the_saves_does_not_block_saving()
    {
        // 7 and null are no saves and have no slot, so they can't be kept as entries of their own.
        // The backup below is therefore the whole document, not a single entry.
        string document = $$"""{"userId":"Ayu","files":[7,null,{{CreateFile("Net_0", "a")}}]}""";
        await SaveStoreFixture.InsertDocument("Data", document);

        await _saves.Save(UserFileType.Net_0, "new");

        Assert.Equal("Net_0:new", await _saves.RestartAndDescribeSlots());
        Assert.Equal(document, File.ReadAllText(Assert.Single(_saves.Backups).FullName));
    }

    /// <summary>Stores a partly readable save in Net_0, and an intact one in Net_2. Returns the JSON of the first.</summary>
    private static async Task<string> InsertPartlyReadableSave(string unreadablePart)
    {
        // The text is inserted as it stands and returned, so that callers can compare it with the
        // stored entry character by character.
        string broken = CreatePartlyReadableFile(unreadablePart);
        await SaveStoreFixture.InsertDocument("Data", $$"""{"userId":"Ayu","files":[{{broken}},{{CreateFile("Net_2", "a")}}]}""");
        return broken;
    }

    /// <summary>
    /// Reads the stored JSON directly, without UserFile, so that slots such as Net_7 can be
    /// described too. The note is the data of the first system.
    /// </summary>
    private static string Describe(JsonElement file) =>
        $"{file.GetProperty("fileType")}:{file.GetProperty("systemData").GetProperty("systemData")[0].GetProperty("data")}";

    private static string CreatePartlyReadableFile(string unreadablePart)
    {
        (string original, string replacement) = s_unreadableParts[unreadablePart];
        // Replace does nothing if the original isn't found, so the pairs must match the text of
        // CreateFile exactly, without added spaces. The row for a newer version writes 6, which is
        // newer only while UserFile.CurrentVersion is below that.
        return CreateFile("Net_0", "a").Replace(original, replacement);
    }

    /// <summary>Creates a user's document from a description of its saves, such as <c>Net_0:a Net_1:b</c>.</summary>
    private static string CreateDocument(
        string saves, string userId = "Ayu", string sharedData = "null", int version = UserFile.CurrentVersion)
    {
        // The query runs when it is enumerated, and another pass would create other GUIDs;
        // string.Join goes through it once. Net_0:a Net_1:b gives two files with the notes a and
        // b.
        IEnumerable<string> files =
            from save in saves.Split(' ')
            let slotAndNote = save.Split(':')
            select CreateFile(slotAndNote[0], slotAndNote[1], version);
        return $$"""{"userId":"{{userId}}","sharedData":{{sharedData}},"files":[{{string.Join(',', files)}}]}""";
    }

    /// <summary>
    /// Two calls give different texts because of the new GUID, so a test that compares the JSON
    /// later must keep the string. The note is pasted unescaped and must not contain quotes.
    /// </summary>
    private static string CreateFile(string slot, string note, int version = UserFile.CurrentVersion) =>
        $$$"""{"version":{{{version}}},"fileName":"Panen","playerName":"Ayu","guid":"{{{Guid.NewGuid()}}}","fileType":"{{{slot}}}","isEmpty":false,"systemData":{"systemData":[{"name":"Notebook","data":"{{{note}}}"}]}}""";
}
