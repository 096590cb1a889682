using System.Net;
using System.Text;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace online;

/// <summary>
/// Answers the game's online requests inside the program, like a real server: documents from a <see cref="DocumentStore"/> in the
/// player's data folder, the time of this computer, downloads from the content. If saving fails, the reason phrase of the
/// response is a sentence for the player.
/// </summary>
public sealed class LocalService(Platform platform) : HttpMessageHandler
{
    /// <summary>The domain ".invalid" never exists, so these requests can't leave the program.</summary>
    public const string Address = "http://pelundi.invalid/";
    public const string DataAddress = Address + "endpoint/data/v1/";
    public const string TimeAddress = Address + TimePath;

    private const string TimePath = "endpoint/getservertime";

    private readonly DocumentStore _documents = new(DatabasePath(platform), platform.Log);
    private readonly LocalDownloads _downloads = new(platform.ContentFolder);

    /// <summary>Folder of the player's bug reports.</summary>
    public static string ReportFolder(Platform platform) => Path.Combine(platform.DataFolder, "reports");

    /// <summary>
    /// Whether the path of the data folder is too long for SQLite to open the saved games in it. Other files may still work.
    /// </summary>
    public static bool IsDatabasePathTooLong(Platform platform)
    {
        const int maxWindowsCharacters = 259, maxUnixBytes = 504;
        string path = Path.GetFullPath(DatabasePath(platform));
        // Windows limits the path of every file, also of the journal that SQLite needs briefly during each save. Elsewhere SQLite
        // itself limits the path of the database, not counting the journal.
        return OperatingSystem.IsWindows()
            ? path.Length + "-journal".Length > maxWindowsCharacters
            : Encoding.UTF8.GetByteCount(path) > maxUnixBytes;
    }

    // In the background, since reading or writing a whole saved game takes longer than a frame.
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        BackgroundWork.Run(() => HandleRequest(request, cancellationToken)).Unwrap();

    private static string DatabasePath(Platform platform) => Path.Combine(platform.DataFolder, "saves.db");

    private async Task<HttpResponseMessage> HandleRequest(HttpRequestMessage request, CancellationToken cancellation)
    {
        try
        {
            string path = Uri.UnescapeDataString(request.RequestUri!.AbsolutePath);
            return request.Method == HttpMethod.Get ? HandleGet(path) : await HandlePost(path, request.Content!, cancellation);
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            return new(HttpStatusCode.BadRequest);
        }
        catch (DamagedFileException damage)
        {
            string message = damage.HasBackup ? OnlineTexts.BackupRestored : OnlineTexts.DamagedSavesMovedAside;
            return new(HttpStatusCode.InternalServerError) { ReasonPhrase = message };
        }
        catch (SqliteException error) when (error.SqliteErrorCode == raw.SQLITE_FULL)
        {
            return new(HttpStatusCode.InsufficientStorage) { ReasonPhrase = OnlineTexts.DiskFull };
        }
        catch (SqliteException error) when (error.SqliteErrorCode == raw.SQLITE_BUSY)
        {
            return new(HttpStatusCode.Locked) { ReasonPhrase = OnlineTexts.SavesInUse };
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            platform.Log.Warning($"Cannot access the save folder: {error.Message}");
            return new(HttpStatusCode.ServiceUnavailable) { ReasonPhrase = OnlineTexts.SaveFolderNotWritable };
        }
    }

    private HttpResponseMessage HandleGet(string path) => path switch
    {
        "/" + TimePath => Json(ServerTimeJson()),
        _ when _downloads.Read(path) is { } file => new(HttpStatusCode.OK) { Content = new ByteArrayContent(file) },
        _ => new(HttpStatusCode.NotFound),
    };

    private async Task<HttpResponseMessage> HandlePost(string path, HttpContent body, CancellationToken cancellation) =>
        path.Split('/') switch
        {
            [_, "endpoint", "data", "v1", "action", var action] => HandleDataAction(action, await DocumentRequest.Read(body, cancellation)),
            [_, "bug-reports"] when body is MultipartFormDataContent form => await SaveBugReport(form, cancellation),
            _ => new(HttpStatusCode.NotFound),
        };

    // First the documents that a server offers to all players: the lists of downloads and of daily rewards. They come from the
    // content. All others are in the document store.
    private HttpResponseMessage HandleDataAction(string action, DocumentRequest request) => action switch
    {
        "findOne" when request.Collection == "AssetVersion" => Json(VersionsDocument($"{request.Filter["label"]}")),
        "findOne" when request.Database == "BundleVersions" => Json($$"""{"document":{{_downloads.ListFiles(request.Collection)}}}"""),
        "find" when request.Database == "DailyRewards" => Json($$"""{"documents":{{_downloads.ReadRewards(request.Collection)}}}"""),
        "find" => Json($$"""{"documents":[{{string.Join(',', _documents.Find(request))}}]}"""),
        "findOne" => Json($$"""{"document":{{_documents.Find(request).FirstOrDefault("null")}}}"""),
        "insertOne" => Json($$"""{"insertedId":"{{_documents.Insert(request)}}"}""", HttpStatusCode.Created),
        "updateOne" => Json($$"""{"matchedCount":{{(_documents.Update(request) ? 1 : 0)}}}"""),
        "deleteOne" => Json($$"""{"deletedCount":{{(_documents.Delete(request) ? 1 : 0)}}}"""),
        _ => new(HttpStatusCode.NotFound),
    };

    private string VersionsDocument(string label) => $$"""{"document":{{_downloads.ListVersions(label)}}}""";

    private string ServerTimeJson()
    {
        DateTimeOffset now = platform.Clock.GetLocalNow();
        return JsonSerializer.Serialize(new { now.Year, now.Month, now.Day, now.Hour, now.Minute, now.Second });
    }

    /// <summary>
    /// Stores a bug report in the data folder, from where the player can pass it on: a text file, and a file for each attachment.
    /// </summary>
    private async Task<HttpResponseMessage> SaveBugReport(MultipartFormDataContent form, CancellationToken cancellation)
    {
        string path = NewReportPath();
        foreach (HttpContent part in form)
        {
            // Without special characters, the name can't lead to another folder.
            string? file = part.Headers.ContentDisposition?.FileName;
            string suffix = file is null ? ".txt" : " " + string.Concat(file.Where(IsFileNameCharacter));
            await AtomicFile.WriteAsync(path + suffix, await part.ReadAsByteArrayAsync(cancellation));
        }
        return new(HttpStatusCode.OK);
    }

    private static bool IsFileNameCharacter(char character) => char.IsLetterOrDigit(character) || character == '.';

    /// <summary>File name for a new report: the current time, with a number if there are several in one second.</summary>
    private string NewReportPath()
    {
        string basePath = Path.Combine(ReportFolder(platform), $"{platform.Clock.GetLocalNow():yyyy-MM-dd HH.mm.ss}");
        string path = basePath;
        for (int number = 2; File.Exists(path + ".txt"); number++) path = $"{basePath} {number}";
        return path;
    }

    private static HttpResponseMessage Json(string text, HttpStatusCode status = HttpStatusCode.OK) =>
        new(status) { Content = new StringContent(text, Encoding.UTF8, "application/json") };
}
