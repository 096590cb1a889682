using System.Net;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace online;

/// <summary>
/// Answers the game's online requests inside the program, as the real servers would: documents from the
/// <see cref="DocumentStore"/> in the player's data folder, the time from her computer.
/// </summary>
public sealed class LocalService(Machine machine) : HttpMessageHandler
{
    /// <summary>No such computer exists: what is sent there never leaves the program.</summary>
    public const string Address = "http://pelundi.invalid/";
    public const string DataAddress = Address + "endpoint/data/v1/";
    public const string TimeAddress = Address + "endpoint/getservertime";

    private readonly DocumentStore _documents = new(Path.Combine(machine.DataFolder, "saves.db"));

    // Reading and writing whole games takes longer than a frame has.
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        Task.Run(() => Answer(request, cancellationToken), cancellationToken);

    private async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken cancellation)
    {
        string path = request.RequestUri!.AbsolutePath;
        if (request.Method == HttpMethod.Get) return path == "/endpoint/getservertime" ? Json(Now()) : new(HttpStatusCode.NotFound);
        if (request.Method != HttpMethod.Post || request.Content is null) return new(HttpStatusCode.MethodNotAllowed);

        try
        {
            return AnswerDocuments(path, await DocumentRequest.Read(request.Content, cancellation));
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            return new(HttpStatusCode.BadRequest);
        }
    }

    private HttpResponseMessage AnswerDocuments(string path, DocumentRequest asked) => path switch
    {
        "/endpoint/data/v1/action/find" => Json($$"""{"documents":[{{string.Join(',', _documents.Find(asked))}}]}"""),
        "/endpoint/data/v1/action/findOne" => Json($$"""{"document":{{_documents.Find(asked).FirstOrDefault("null")}}}"""),
        "/endpoint/data/v1/action/insertOne" => Json($$"""{"insertedId":"{{_documents.Insert(asked)}}"}""", HttpStatusCode.Created),
        "/endpoint/data/v1/action/updateOne" => Json($$"""{"matchedCount":{{(_documents.Update(asked) ? 1 : 0)}}}"""),
        _ => new(HttpStatusCode.NotFound),
    };

    private string Now()
    {
        DateTimeOffset now = machine.Clock.GetLocalNow();
        return new JsonObject
        {
            ["Year"] = now.Year,
            ["Month"] = now.Month,
            ["Day"] = now.Day,
            ["Hour"] = now.Hour,
            ["Minute"] = now.Minute,
            ["Second"] = now.Second,
        }.ToJsonString();
    }

    private static HttpResponseMessage Json(string text, HttpStatusCode status = HttpStatusCode.OK) =>
        new(status) { Content = new StringContent(text, Encoding.UTF8, "application/json") };
}
