/*
 * Tests LocalService, which answers the game's online requests from a folder: documents in
 * saves.db with a backup in saves.copy.db, downloads, and bug reports. Each test sends requests
 * through _http, often changes the files between two of them, and checks how the next request
 * copes. Insert, Update, FindFirst and FindAll pass through SendDataAction and SendRequest to
 * SendRequestForBytes, which asserts the status. InsertForMessage and FindForMessage skip that
 * check and return the reason phrase, in which a repair is reported. Restart replaces the service
 * while the folder stays, so only what is on disk survives it.
 */
using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace online.tests;

public sealed class LocalServiceTests : IDisposable
{
    /// <summary>
    /// Net_0 has a version and Net_1 has none, so a test sees which of them an update has reached.
    /// The quotes and the angle bracket show whether text is stored unchanged.
    /// </summary>
    private const string Saves =
        """{"userId":"Ayu","files":[{"fileType":"Net_0","version":4},{"fileType":"Net_1","fileName":"\"Panen\" <3"}]}""";

    // Messages by number, since no texts are loaded here.
    private const string DamagedSavesMovedAside = "#Online.1";
    private const string BackupRestored = "#Online.5";

    // Position in an SQLite file of the byte that says whether the file is writable.
    private const int WritableFlagOffset = 18;

    /// <summary>
    /// xUnit creates an instance for each test case, so each row of a theory starts with an empty
    /// folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    /// <summary>
    /// Replaced during some tests. Whoever does so disposes of the old client first.
    /// </summary>
    private HttpClient _http;

    public LocalServiceTests() => _http = Start(_folder);

    public void Dispose()
    {
        // This also disposes of the LocalService inside the client. It comes before the deletion,
        // because Windows may refuse to delete a file that is still open.
        _http.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("""{"userId":"Ayu"}""", true)]
    [InlineData("""{"userId":"Ayu","files.fileType":"Net_1"}""", true)]
    [InlineData("""{"userId":"Ayu","files.fileType":"Net_2"}""", false)]
    [InlineData("""{"userId":"ayu"}""", false)] // upper and lower case differ
    [InlineData("{}", true)] // every document
    public async Task Documents_are_found_by_filter(string filter, bool isFound)
    {
        await Insert();
        // With a second document, the empty filter matches two and must return the one inserted
        // first.
        await Insert("""{"userId":"Sari"}""");

        JsonNode? found = JsonNode.Parse(await FindFirst(filter))!["document"];

        // The default encoder would escape the quotes and the angle bracket in another way than
        // Saves does, and equal documents would differ as text.
        Assert.Equal(isFound ? Saves : null,
            found?.ToJsonString(new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }));
    }

    /// <summary>
    /// An update may be an object or a list that holds one; both must have the same effect.
    /// </summary>
    [Theory]
    [InlineData("""{"$set":{"files.$.version":5,"sharedData":{"coins":[1.50]}}}""")]
    [InlineData("""[{"$set":{"files.$.version":5,"sharedData":{"coins":[1.50]}}}]""")]
    public async Task Update_changes_one_saved_game_and_keeps_the_others(string update)
    {
        await Insert();

        string response =
            await SendDataAction("updateOne", $$""" "filter":{"userId":"Ayu","files.fileType":"Net_1"},"update":{{update}} """);

        Assert.Equal("""{"matchedCount":1}""", response);
        // A new service has to read the file, which proves that the change has been written.
        Restart();
        // The filter has matched Net_1, so the $ in the update means that element: it gains
        // version 5, while Net_0 keeps 4. Cutting off the last brace of Saves makes room for
        // sharedData. 1.50 must keep its zero, so numbers are stored as they were written.
        Assert.Equal("""{"documents":[""" + Saves.Replace("<3\"", "<3\",\"version\":5")[..^1] + ""","sharedData":{"coins":[1.50]}}]}""",
            await FindAll());
    }

    [Fact]
    public async Task Update_that_matches_nothing_or_is_invalid_changes_nothing()
    {
        await Insert();

        Assert.Equal("""{"matchedCount":0}""", await Update("Sari", """{"files":[]}"""));
        // The first member alone would empty the list. If members were applied before all of them
        // were checked, the games would be lost.
        await Update("Ayu", """{"files":[],"files.$.version":5}""", HttpStatusCode.BadRequest);
        await Update("Ayu", """{"$.version":5}""", HttpStatusCode.BadRequest); // $ stands only for elements of a list
        await Update("Ayu", """{"diary":{"day":1,"day":2}}""", HttpStatusCode.BadRequest);

        // One comparison after all four updates shows whatever any of them has left behind.
        Assert.Equal($$"""{"document":{{Saves}}}""", await FindFirst());
    }

    /// <summary>
    /// The last row needs a file of at least 5000 + 4096 = 9096 bytes. The long diary in
    /// AssertReplacedByBackup provides it.
    /// </summary>
    [Theory]
    [InlineData(0, 4096)]               // no database at all
    [InlineData(WritableFlagOffset, 1)]
    [InlineData(5000, 4096)]            // in the middle
    public Task Overwritten_saves_are_set_aside_and_replaced_by_their_backup(int start, int length) =>
        AssertReplacedByBackup(() => Overwrite(start, length));

    [Theory]
    [InlineData(100)]
    [InlineData(9000)]
    public Task Truncated_saves_are_set_aside_and_replaced_by_their_backup(int missingBytes) =>
        AssertReplacedByBackup(() => Truncate(missingBytes));

    [Fact]
    public async Task Without_a_backup_damaged_saves_are_set_aside_and_saving_still_works()
    {
        // In the second round the name saves.damaged.db is taken, so the file must get a number
        // instead of replacing the first.
        for (int i = 0; i < 2; i++)
        {
            await Insert();
            byte[] damaged = Truncate(missingBytes: 100);
            // With the backup in place the service would restore it, and give the other message.
            File.Delete(PathOf("saves.copy.db"));

            Assert.Equal(DamagedSavesMovedAside, await FindForMessage());

            Assert.Equal(damaged, File.ReadAllBytes(PathOf(i == 0 ? "saves.damaged.db" : "saves.damaged 2.db")));
            Assert.Equal("""{"documents":[]}""", await FindAll());
        }
    }

    [Theory]
    [InlineData("PRIMARY KEY")]
    [InlineData("UserData")]    // database and collection of the saves
    [InlineData("files")]
    [InlineData("Net_0")]
    public async Task Single_flipped_bit_loses_no_data(string text)
    {
        await Insert();
        string saved = await FindAll();
        byte[] file = File.ReadAllBytes(PathOf("saves.db"));
        // Finds the first occurrence. If the text were missing, the offset of -1 would make the
        // first flip throw, so the test can't pass without damage.
        int offset = file.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text));
        for (int bit = 0; bit < 8 * text.Length; bit++)
        {
            byte[] damaged = [.. file];
            // bit / 8 selects the byte and bit % 8 the bit within it. For bit 10 that is the
            // second byte of the text, with the mask 1 << 2 = 4.
            damaged[offset + bit / 8] ^= (byte)(1 << bit % 8);
            // Both files are written anew in each round, so no round depends on the repair made in
            // the one before.
            File.WriteAllBytes(PathOf("saves.copy.db"), file);
            File.WriteAllBytes(PathOf("saves.db"), damaged);
            Restart();

            // A flip may do no harm, or be noticed and repaired from the backup. Either will do,
            // but saves set aside without a replacement will not, and the data must be the same in
            // both cases.
            Assert.Contains(await FindForMessage(), (string?[])["OK", BackupRestored]);
            Assert.Equal(saved, await FindAll());
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Backup_is_used_if_the_file_of_the_saves_is_missing_or_empty(bool isEmptyFileLeft)
    {
        await Insert();
        string saved = await FindAll();
        File.Delete(PathOf("saves.db"));
        // To SQLite an empty file is a valid database without tables, so it could pass for a
        // player who has not saved yet.
        if (isEmptyFileLeft) File.Create(PathOf("saves.db")).Dispose();
        Restart();

        Assert.Equal(BackupRestored, await FindForMessage());
        Assert.Equal(saved, await FindAll());
        await Insert();
    }

    [Fact]
    public async Task Saving_waits_while_another_program_reads_the_file()
    {
        await Insert();
        using SqliteConnection connection = Open();
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = "SELECT * FROM documents";
        Task<string> saving;
        // While the reader is open it holds a shared lock, and a write can't be completed until
        // this block ends.
        using (SqliteDataReader rows = command.ExecuteReader())
        {
            saving = Insert();
            await Task.WhenAny(saving, Task.Delay(300, TestContext.Current.CancellationToken)); // long enough for several attempts
        }
        // Insert asserts the status Created, so this fails if the service has given up instead of
        // waiting.
        await saving;
    }

    [Fact]
    public async Task Backup_is_replaced_only_by_a_file_that_was_just_written()
    {
        await Insert();
        File.Delete(PathOf("saves.copy.sum")); // older versions wrote none
        Overwrite(WritableFlagOffset, length: 1); // unnoticed until a write
        await Update("Sari", """{"day":2}"""); // finds no document, so it writes nothing, and the backup stays

        // Had the update copied the file, the backup would contain the overwritten byte as well,
        // and nothing could be restored.
        Assert.Equal(BackupRestored, await InsertForMessage());
        await Insert();
    }

    [Theory]
    [InlineData("Selamat pagi!", "saves.damaged 2.db")]
    [InlineData("", "saves.db")] // nothing to keep, so it is used again
    public async Task Damaged_saves_and_damaged_backup_are_both_kept_and_reported(string backup, string backupFile)
    {
        await Insert();
        byte[] damaged = Truncate(missingBytes: 100);
        File.WriteAllText(PathOf("saves.copy.db"), backup);

        Assert.Equal(DamagedSavesMovedAside, await FindForMessage());

        Assert.Equal(damaged, File.ReadAllBytes(PathOf("saves.damaged.db")));
        // Text gets the second number, because the damaged saves have taken the first name. The
        // empty file is still empty here, so a mere search writes nothing into it.
        Assert.Equal(backup, File.ReadAllText(PathOf(backupFile)));
        await Insert();
    }

    /// <summary>
    /// Half a pair becomes the replacement character, a whole pair and an escaped backslash stay as
    /// they were written, and of two members with the same name the last one counts.
    /// </summary>
    [Theory]
    [InlineData("""{"userId":"Ayu","name":"A\ud83d","day":1}""", """{"userId":"Ayu","name":"A�","day":2}""")] // half of a surrogate pair
    [InlineData("""{"userId":"Ayu","name":"\\ud83d \uD83D\uDE0A","day":1}""", """{"userId":"Ayu","name":"\\ud83d \uD83D\uDE0A","day":2}""")]
    [InlineData("""{"userId":"Ayu","files":[{"a":1,"a":2}],"day":1}""", """{"userId":"Ayu","files":[{"a":2}],"day":2}""")]
    public async Task Malformed_document_does_not_prevent_saving(string stored, string expected)
    {
        await Insert();
        // Goes past the service, which might not accept such a document. The insert before it
        // provides the row that is changed.
        ChangeFile("UPDATE documents SET document = $0", stored);

        await Update("Ayu", """{"day":2}""");

        Assert.Equal($$"""{"documents":[{{expected}}]}""", await FindAll());
    }

    [Fact]
    public async Task Unwritable_folder_has_no_saves_and_refuses_new_ones()
    {
        // A file stands where the folder should be, so nothing can be created below it, whatever
        // rights the user has.
        string file = Path.Combine(_folder, "file");
        File.WriteAllText(file, "");
        _http.Dispose();
        _http = Start(file);

        // Reading finds no document instead of failing; only saving is refused.
        Assert.Equal("""{"document":null}""", await FindFirst());
        await Insert(expected: HttpStatusCode.ServiceUnavailable);
    }

    /// <summary>Windows counts characters, including those of the journal file that exists while saving.</summary>
    [Theory]
    [InlineData(495, 242, true)]
    [InlineData(496, 243, false)]
    public async Task Longest_folder_path_for_saved_games_is_known_before_the_first_save(int length, int onWindows, bool canSave)
    {
        if (OperatingSystem.IsWindows()) length = onWindows;
        string folder = _folder;
        while (length - folder.Length > 200) folder = Path.Combine(folder, new string('a', 100));
        // Each step above adds 101 characters, a separator and 100 letters; this name fills the
        // rest. From 35 to 495: 136, 237, 338, then a separator and 156 letters. No name exceeds
        // 199 letters, since file systems limit single names too.
        folder = Path.Combine(folder, new string('b', length - folder.Length - 1));
        _http.Dispose();
        _http = Start(folder);

        Assert.Equal(!canSave, LocalService.IsDatabasePathTooLong(new Platform { DataFolder = folder }));
        // The folder must exist, so that a refused save is due to the length of its path and not
        // to a missing folder.
        Directory.CreateDirectory(folder);
        await Insert(expected: canSave ? HttpStatusCode.Created : HttpStatusCode.ServiceUnavailable);
    }

    [Theory]
    [InlineData("audiobundle/12.pln", "la la la")]
    [InlineData("audiobundle/13.pln", null)]
    [InlineData("..%2Faudiobundle/12.pln", null)]
    [InlineData("audiobundle/..%2F..%2Fsecret.pln", null)]
    [InlineData("%2E%2E/secret.pln", null)]
    [InlineData("audiobundle/%00.pln", null)]
    [InlineData("..%20/secret.pln", null)]
    public async Task Downloads_come_only_from_their_own_folder(string path, string? expected)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "downloads", "audiobundle"));
        // Stored as .ogg but requested as .pln: the service translates the ending.
        File.WriteAllText(Path.Combine(_folder, "downloads", "audiobundle", "12.ogg"), "la la la");
        // Lies beside the downloads folder, where a path that climbs out of it would find it.
        File.WriteAllText(Path.Combine(_folder, "secret.ogg"), "secret");

        byte[] response =
            await SendRequestForBytes("downloads/" + path, null, expected is null ? HttpStatusCode.NotFound : HttpStatusCode.OK);

        // A file that is found arrives enciphered. For the other rows Decipher must return null,
        // so one comparison serves both.
        Assert.Equal(expected, AssetCipher.Decipher(response) is { } plain ? Encoding.UTF8.GetString(plain) : null);
    }

    [Fact]
    public async Task Bug_report_is_stored_with_its_file()
    {
        using var report = new MultipartFormDataContent
        {
            { new StringContent("Eni is stuck"), "content" },
            { new ByteArrayContent([1, 2, 3]), "Document", "log.txt" },
        };

        await SendRequest("bug-reports", report, HttpStatusCode.OK);

        // GetFiles promises no order, so the names are sorted; the attached file then comes before
        // the text.
        string[] reports = [.. Directory.GetFiles(Path.Combine(_folder, "reports")).Order(StringComparer.Ordinal)];
        Assert.Equal(["\u0001\u0002\u0003", "Eni is stuck"], reports.Select(File.ReadAllText));
    }

    /// <summary>Files that this process has open. Known only on Linux.</summary>
    private static IEnumerable<string?> OpenFiles =>
        OperatingSystem.IsLinux() ? new DirectoryInfo("/proc/self/fd").GetFileSystemInfos().Select(static file => file.LinkTarget) : [];

    /// <summary>
    /// The service is the client's message handler, so requests reach it directly and need no port.
    /// Saves and content share one folder here.
    /// </summary>
    private static HttpClient Start(string folder) => new(new LocalService(new Platform { DataFolder = folder, ContentFolder = folder }));

    private string PathOf(string file) => Path.Combine(_folder, file);

    /// <summary>Overwrites a part of the saves. Returns the new content.</summary>
    private byte[] Overwrite(int start, int length)
    {
        byte[] bytes = File.ReadAllBytes(PathOf("saves.db"));
        // A range beyond the end of the file throws, so a test can't go on with less damage than
        // it asked for.
        bytes.AsSpan(start, length).Fill((byte)'x');
        File.WriteAllBytes(PathOf("saves.db"), bytes);
        return bytes;
    }

    /// <summary>Cuts off the end of the saves. Returns the remaining content.</summary>
    private byte[] Truncate(int missingBytes)
    {
        byte[] bytes = File.ReadAllBytes(PathOf("saves.db"))[..^missingBytes];
        File.WriteAllBytes(PathOf("saves.db"), bytes);
        return bytes;
    }

    /// <summary>Asserts that the next request restores the saves from their backup, and that saving then works.</summary>
    /// <param name="damage">Damages the file, and returns its new content.</param>
    private async Task AssertReplacedByBackup(Func<byte[]> damage)
    {
        // The long diary spreads the file over several pages, so that damage far from its start
        // still hits something.
        await Insert($$"""{"userId":"Ayu","diary":"{{new string('a', 20_000)}}"}""");
        string saved = await FindAll();
        byte[] damaged = damage();

        // An insert rather than a search, because some damage shows only when something is
        // written. This insert itself is not stored: the documents below equal those from before
        // the damage.
        Assert.Equal(BackupRestored, await InsertForMessage());

        // The damaged file is kept byte for byte.
        Assert.Equal(damaged, File.ReadAllBytes(PathOf("saves.damaged.db")));
        Assert.DoesNotContain(PathOf("saves.damaged.db"), OpenFiles); // Windows can't move an open file
        Assert.Equal(saved, await FindAll());
        await Insert();
    }

    private SqliteConnection Open()
    {
        // A pooled connection would keep the file open after it is disposed of, and get in the way
        // of moving or deleting it.
        var connection = new SqliteConnection($"Data Source={PathOf("saves.db")};Pooling=False");
        connection.Open();
        return connection;
    }

    /// <summary>Changes the database directly.</summary>
    private void ChangeFile(string sql, string value)
    {
        using SqliteConnection connection = Open();
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = sql;
        // As a parameter, the value reaches the file unchanged, whatever quotes or backslashes it
        // contains.
        command.Parameters.AddWithValue("$0", value);
        command.ExecuteNonQuery();
    }

    private void Restart()
    {
        // The old service goes first, so that two never work on the same files.
        _http.Dispose();
        _http = Start(_folder);
    }

    /// <summary>
    /// The document is pasted in as JSON text and not checked here.
    /// </summary>
    private Task<string> Insert(string document = Saves, HttpStatusCode expected = HttpStatusCode.Created) =>
        SendDataAction("insertOne", $"\"document\":{document}", expected);

    /// <summary>Sets members in the document of this user.</summary>
    private Task<string> Update(string userId, string members, HttpStatusCode expected = HttpStatusCode.OK) =>
        SendDataAction("updateOne", $$""" "filter":{"userId":"{{userId}}"},"update":{"$set":{{members}}} """, expected);

    private Task<string> FindFirst(string filter = "{}") => SendDataAction("findOne", $"\"filter\":{filter}");

    private Task<string> FindAll() => SendDataAction("find", "\"filter\":{}");

    private Task<string?> InsertForMessage() => SendForMessage("insertOne", $"\"document\":{Saves}");

    private Task<string?> FindForMessage() => SendForMessage("find", "\"filter\":{}");

    /// <summary>
    /// The members are raw JSON too, and may be several with commas between them, such as a filter
    /// and an update.
    /// </summary>
    private async Task<string> SendDataAction(string action, string members, HttpStatusCode expected = HttpStatusCode.OK)
    {
        // After $$, two braces enclose a value. Of the three at the end, the last closes the JSON
        // object.
        using var body = new StringContent(
            $$"""{"collection":"Data","database":"User","dataSource":"PelundiCluster",{{members}}}""", Encoding.UTF8, "application/json");
        return await SendRequest("endpoint/data/v1/action/" + action, body, expected);
    }

    /// <summary>Sends a request, and returns the message for the player, or OK if there is none.</summary>
    private async Task<string?> SendForMessage(string action, string members)
    {
        using var body = new StringContent($$"""{"collection":"Data","database":"User",{{members}}}""", Encoding.UTF8, "application/json");
        using HttpResponseMessage response = await _http.PostAsync(LocalService.DataAddress + "action/" + action, body);
        // The status is not asserted, so a test can read the message of a request that has failed.
        // Without a message of its own, a response has the standard phrase of its status.
        return response.ReasonPhrase;
    }

    private async Task<string> SendRequest(string path, HttpContent? body, HttpStatusCode expected) =>
        Encoding.UTF8.GetString(await SendRequestForBytes(path, body, expected));

    private async Task<byte[]> SendRequestForBytes(string path, HttpContent? body, HttpStatusCode expected)
    {
        // Without a body it is a download, otherwise a POST.
        HttpMethod method = body is null ? HttpMethod.Get : HttpMethod.Post;
        using var request = new HttpRequestMessage(method, LocalService.Address + path) { Content = body };
        using HttpResponseMessage response = await _http.SendAsync(request);
        // Checked before the content is read, so an unexpected status fails here and not in some
        // later comparison.
        Assert.Equal(expected, response.StatusCode);
        return await response.Content.ReadAsByteArrayAsync();
    }
}
