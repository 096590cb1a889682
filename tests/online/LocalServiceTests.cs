using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace online.tests;

public sealed class LocalServiceTests : IDisposable
{
    private const string Saves =
        """{"userId":"Ayu","files":[{"fileType":"Net_0","version":4},{"fileType":"Net_1","fileName":"\"Panen\" <3"}]}""";

    // What she is told, by its number: no texts are loaded here.
    private const string SetAside = "#Online.1";
    private const string CopyTaken = "#Online.5";

    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    private HttpClient _http;

    public LocalServiceTests() => _http = Start(_folder);

    public void Dispose()
    {
        _http.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("""{"userId":"Ayu"}""", true)]
    [InlineData("""{"userId":"Ayu","files.fileType":"Net_1"}""", true)]
    [InlineData("""{"userId":"Ayu","files.fileType":"Net_2"}""", false)]
    [InlineData("""{"userId":"ayu"}""", false)]
    [InlineData("{}", true)]
    public async Task Documents_are_found_by_what_they_hold(string filter, bool isFound)
    {
        await Send("insertOne", $"\"document\":{Saves}");
        await Send("insertOne", """ "document":{"userId":"Sari"} """);

        JsonNode? found = JsonNode.Parse(await Send("findOne", $"\"filter\":{filter}"))!["document"];

        Assert.Equal(isFound ? Saves : null,
            found?.ToJsonString(new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }));
    }

    [Theory]
    [InlineData("""{"$set":{"files.$.version":5,"sharedData":{"coins":[1.50]}}}""")]
    [InlineData("""[{"$set":{"files.$.version":5,"sharedData":{"coins":[1.50]}}}]""")]
    public async Task One_saved_game_is_changed_and_the_others_stay(string update)
    {
        await Send("insertOne", $"\"document\":{Saves}");

        string answer = await Send("updateOne", $$""" "filter":{"userId":"Ayu","files.fileType":"Net_1"},"update":{{update}} """);

        Assert.Equal("""{"matchedCount":1}""", answer);
        Restart();
        Assert.Equal("""{"documents":[""" + Saves.Replace("<3\"", "<3\",\"version\":5")[..^1] + ""","sharedData":{"coins":[1.50]}}]}""",
            await Send("find"));
    }

    [Fact]
    public async Task A_change_that_has_no_place_changes_nothing()
    {
        await Send("insertOne", $"\"document\":{Saves}");

        Assert.Equal("""{"matchedCount":0}""", await Send("updateOne", """ "filter":{"userId":"Sari"},"update":{"$set":{"files":[]}} """));
        await Send("updateOne", """ "filter":{"userId":"Ayu"},"update":{"$set":{"files":[],"files.$.version":5}} """,
            HttpStatusCode.BadRequest);
        await Send("updateOne", """ "filter":{"userId":"Ayu"},"update":{"$set":{"diary":{"day":1,"day":2}}} """, HttpStatusCode.BadRequest);

        Assert.Equal($$"""{"document":{{Saves}}}""", await Send("findOne"));
    }

    [Theory]
    [InlineData(0, 4096)]       // it is no database at all
    [InlineData(18, 1)]         // it says that nobody may write in it
    [InlineData(5000, 4096)]    // its middle is gone
    [InlineData(-100, 100)]     // its end is gone
    [InlineData(-9000, 9000)]
    public async Task Damaged_saves_are_put_aside_whole_and_their_last_copy_takes_their_place(int start, int length)
    {
        await Send("insertOne", $$""" "document":{"userId":"Ayu","diary":"{{new string('a', 20_000)}}"} """);
        string saved = await Send("find");
        byte[] damaged = Damage(start, length);

        Assert.Equal(CopyTaken, await Refusal("insertOne", $"\"document\":{Saves}"));

        Assert.Equal(damaged, File.ReadAllBytes(PathOf("saves.damaged.db")));
        Assert.DoesNotContain(PathOf("saves.damaged.db"), OpenFiles); // Windows could not have moved it
        Assert.Equal(saved, await Send("find"));
        await Send("insertOne", $"\"document\":{Saves}");
    }

    [Fact]
    public async Task Without_a_copy_she_begins_anew_and_can_save_all_the_same()
    {
        for (int i = 0; i < 2; i++)
        {
            await Send("insertOne", $"\"document\":{Saves}");
            byte[] damaged = Damage(-100, 100);
            File.Delete(PathOf("saves.copy.db"));

            Assert.Equal(SetAside, await Refusal("find", "\"filter\":{}"));

            Assert.Equal(damaged, File.ReadAllBytes(PathOf(i == 0 ? "saves.damaged.db" : "saves.damaged 2.db")));
            Assert.Equal("""{"documents":[]}""", await Send("find"));
        }
    }

    [Theory]
    [InlineData("PRIMARY KEY")]
    [InlineData("UserData")]    // where to look for her saves
    [InlineData("files")]
    [InlineData("Net_0")]
    public async Task One_flipped_bit_costs_her_nothing(string where)
    {
        await Send("insertOne", $"\"document\":{Saves}");
        string saved = await Send("find");
        byte[] file = File.ReadAllBytes(PathOf("saves.db"));
        int word = file.AsSpan().IndexOf(Encoding.UTF8.GetBytes(where));
        for (int bit = 0; bit < 8 * where.Length; bit++)
        {
            File.WriteAllBytes(PathOf("saves.copy.db"), file);
            file[word + bit / 8] ^= (byte)(1 << bit % 8);
            File.WriteAllBytes(PathOf("saves.db"), file);
            file[word + bit / 8] ^= (byte)(1 << bit % 8);
            Restart();

            Assert.Contains(await Refusal("find", "\"filter\":{}"), (string?[])["OK", CopyTaken]);
            Assert.Equal(saved, await Send("find"));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task When_only_the_copy_is_left_it_takes_the_place_of_her_saves(bool isEmptyFileLeft)
    {
        await Send("insertOne", $"\"document\":{Saves}");
        string saved = await Send("find");
        File.Delete(PathOf("saves.db"));
        if (isEmptyFileLeft) File.Create(PathOf("saves.db")).Dispose();
        Restart();

        Assert.Equal(CopyTaken, await Refusal("find", "\"filter\":{}"));
        Assert.Equal(saved, await Send("find"));
        await Send("insertOne", $"\"document\":{Saves}");
    }

    [Fact]
    public async Task Another_program_that_looks_into_her_saves_for_a_moment_is_waited_for()
    {
        await Send("insertOne", $"\"document\":{Saves}");
        using SqliteConnection other = Open();
        using SqliteCommand look = other.CreateCommand();
        look.CommandText = "SELECT * FROM documents";
        Task<string> saving;
        using (SqliteDataReader rows = look.ExecuteReader())
        {
            saving = Send("insertOne", $"\"document\":{Saves}");
            await Task.WhenAny(saving, Task.Delay(300, TestContext.Current.CancellationToken)); // it has tried more than once
        }
        await saving;
    }

    [Fact]
    public async Task Only_a_file_that_has_just_been_written_takes_the_place_of_its_copy()
    {
        await Send("insertOne", $"\"document\":{Saves}");
        File.Delete(PathOf("saves.copy.sum")); // older versions have made none
        Damage(18, 1); // nobody may write in it, which a change of nothing does not notice
        await Send("updateOne", """ "filter":{"userId":"Sari"},"update":{"$set":{"day":2}} """);

        Assert.Equal(CopyTaken, await Refusal("insertOne", $"\"document\":{Saves}"));
        await Send("insertOne", $"\"document\":{Saves}");
    }

    [Theory]
    [InlineData("Selamat pagi!", "saves.damaged 2.db")]
    [InlineData("", "saves.db")] // there is nothing to keep: she begins anew in it
    public async Task When_the_copy_is_damaged_as_well_she_hears_so_and_both_are_kept(string copy, string kept)
    {
        await Send("insertOne", $"\"document\":{Saves}");
        byte[] damaged = Damage(-100, 100);
        File.WriteAllText(PathOf("saves.copy.db"), copy);

        Assert.Equal(SetAside, await Refusal("find", "\"filter\":{}"));

        Assert.Equal(damaged, File.ReadAllBytes(PathOf("saves.damaged.db")));
        Assert.Equal(copy, File.ReadAllText(PathOf(kept)));
        await Send("insertOne", $"\"document\":{Saves}");
    }

    [Theory]
    [InlineData("""{"userId":"Ayu","name":"A\ud83d","day":1}""", """{"userId":"Ayu","name":"A�","day":2}""")] // half a letter
    [InlineData("""{"userId":"Ayu","name":"\\ud83d \uD83D\uDE0A","day":1}""", """{"userId":"Ayu","name":"\\ud83d \uD83D\uDE0A","day":2}""")]
    [InlineData("""{"userId":"Ayu","files":[{"a":1,"a":2}],"day":1}""", """{"userId":"Ayu","files":[{"a":2}],"day":2}""")]
    public async Task One_strange_document_keeps_nobody_from_saving(string stored, string expected)
    {
        await Send("insertOne", $"\"document\":{Saves}");
        ChangeFile("UPDATE documents SET document = $0", stored);

        await Send("updateOne", """ "filter":{"userId":"Ayu"},"update":{"$set":{"day":2}} """);

        Assert.Equal($$"""{"documents":[{{expected}}]}""", await Send("find"));
    }

    [Fact]
    public async Task Where_nothing_can_be_kept_there_are_no_saves_and_a_new_one_is_refused()
    {
        string file = Path.Combine(_folder, "file");
        File.WriteAllText(file, "");
        _http.Dispose();
        _http = Start(file);

        Assert.Equal("""{"document":null}""", await Send("findOne"));
        await Send("insertOne", $"\"document\":{Saves}", HttpStatusCode.ServiceUnavailable);
    }

    /// <summary>Windows counts letters, and also those of the journal that is there during a save.</summary>
    [Theory]
    [InlineData(495, 242, true)]
    [InlineData(496, 243, false)]
    public async Task The_machine_knows_in_how_deep_a_folder_saves_can_be_kept(int length, int onWindows, bool canBeKept)
    {
        if (OperatingSystem.IsWindows()) length = onWindows;
        string folder = _folder;
        while (length - folder.Length > 200) folder = Path.Combine(folder, new string('a', 100));
        folder = Path.Combine(folder, new string('b', length - folder.Length - 1));
        _http.Dispose();
        _http = Start(folder);

        Assert.Equal(canBeKept, new Machine { DataFolder = folder }.CanKeepFiles());
        Directory.CreateDirectory(folder);
        await Send("insertOne", $"\"document\":{Saves}", canBeKept ? HttpStatusCode.Created : HttpStatusCode.ServiceUnavailable);
    }

    [Theory]
    [InlineData("audiobundle/12.pln", "la la la")]
    [InlineData("audiobundle/13.pln", null)]
    [InlineData("..%2Faudiobundle/12.pln", null)]
    [InlineData("audiobundle/..%2F..%2Fsecret.pln", null)]
    [InlineData("%2E%2E/secret.pln", null)]
    [InlineData("audiobundle/%00.pln", null)]
    [InlineData("..%20/secret.pln", null)]
    public async Task Downloads_come_from_their_own_folder_only(string path, string? expected)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "downloads", "audiobundle"));
        File.WriteAllText(Path.Combine(_folder, "downloads", "audiobundle", "12.ogg"), "la la la");
        File.WriteAllText(Path.Combine(_folder, "secret.ogg"), "secret");

        byte[] answer = await AskBytes("downloads/" + path, null, expected is null ? HttpStatusCode.NotFound : HttpStatusCode.OK);

        Assert.Equal(expected, AssetCipher.Decipher(answer) is { } plain ? Encoding.UTF8.GetString(plain) : null);
    }

    [Fact]
    public async Task A_bug_report_is_kept_with_its_file()
    {
        using var report = new MultipartFormDataContent
        {
            { new StringContent("Eni is stuck"), "content" },
            { new ByteArrayContent([1, 2, 3]), "Document", "log.txt" },
        };

        await Ask("bug-reports", report, HttpStatusCode.OK);

        string[] kept = [.. Directory.GetFiles(Path.Combine(_folder, "reports")).Order(StringComparer.Ordinal)];
        Assert.Equal(["\u0001\u0002\u0003", "Eni is stuck"], kept.Select(File.ReadAllText));
    }

    /// <summary>Of this program. Only Linux tells.</summary>
    private static IEnumerable<string?> OpenFiles =>
        OperatingSystem.IsLinux() ? new DirectoryInfo("/proc/self/fd").GetFileSystemInfos().Select(static file => file.LinkTarget) : [];

    private static HttpClient Start(string folder) => new(new LocalService(new Machine { DataFolder = folder, ContentFolder = folder }));

    private string PathOf(string file) => Path.Combine(_folder, file);

    /// <summary>Below zero it starts from the end, and cuts that off. Returns what is left.</summary>
    private byte[] Damage(int start, int length)
    {
        string path = PathOf("saves.db");
        byte[] bytes = File.ReadAllBytes(path);
        if (start < 0) bytes = bytes[..^length];
        else bytes.AsSpan(start, length).Fill((byte)'x');
        File.WriteAllBytes(path, bytes);
        return bytes;
    }

    private SqliteConnection Open()
    {
        var file = new SqliteConnection($"Data Source={PathOf("saves.db")};Pooling=False");
        file.Open();
        return file;
    }

    /// <summary>Somebody meddles with the file.</summary>
    private void ChangeFile(string sql, string value)
    {
        using SqliteConnection file = Open();
        using SqliteCommand change = file.CreateCommand();
        change.CommandText = sql;
        change.Parameters.AddWithValue("$0", value);
        change.ExecuteNonQuery();
    }

    private void Restart()
    {
        _http.Dispose();
        _http = Start(_folder);
    }

    private async Task<string> Send(
        string action, string members = "\"filter\":{}", HttpStatusCode? expected = null, string collection = "Data")
    {
        using var body = new StringContent(
            $$"""{"collection":"{{collection}}","database":"User","dataSource":"PelundiCluster",{{members}}}""", Encoding.UTF8, "application/json");
        expected ??= action == "insertOne" ? HttpStatusCode.Created : HttpStatusCode.OK;
        return await Ask("endpoint/data/v1/action/" + action, body, expected.Value);
    }

    /// <summary>The sentence that she reads.</summary>
    private async Task<string?> Refusal(string action, string members)
    {
        using var body = new StringContent($$"""{"collection":"Data","database":"User",{{members}}}""", Encoding.UTF8, "application/json");
        using HttpResponseMessage answer = await _http.PostAsync(LocalService.DataAddress + "action/" + action, body);
        return answer.ReasonPhrase;
    }

    private async Task<string> Ask(string path, HttpContent? body, HttpStatusCode expected) =>
        Encoding.UTF8.GetString(await AskBytes(path, body, expected));

    private async Task<byte[]> AskBytes(string path, HttpContent? body, HttpStatusCode expected)
    {
        HttpMethod method = body is null ? HttpMethod.Get : HttpMethod.Post;
        using var request = new HttpRequestMessage(method, LocalService.Address + path) { Content = body };
        using HttpResponseMessage answer = await _http.SendAsync(request);
        Assert.Equal(expected, answer.StatusCode);
        return await answer.Content.ReadAsByteArrayAsync();
    }
}
