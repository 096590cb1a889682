using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using engine.tests;

namespace online.tests;

public sealed class LocalServiceTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly HttpClient _http;

    public LocalServiceTests() => _http = new HttpClient(new LocalService(_quiet.Stage.Machine));

    public void Dispose()
    {
        _http.Dispose();
        _quiet.Dispose();
    }

    [Fact]
    public async Task One_saved_game_is_changed_and_the_others_stay()
    {
        await Insert("""{"userId":"Ayu","files":[{"fileType":"Net_0","version":4},{"fileType":"Net_1","version":4,"fileName":"Panen"}]}""");
        await Insert("""{"userId":"Sari","files":[]}""");

        JsonNode answer = await Ask("updateOne", """
            "filter":{"userId":"Ayu","files.fileType":"Net_1"},"update":{"$set":{"files.$.version":5,"files.$.systemData":{"a":[1.50]},"sharedData":{"b":null}}}
            """);

        Assert.Equal(1, (int)answer["matchedCount"]!);
        Assert.Equal("""
            {"documents":[{"userId":"Ayu","files":[{"fileType":"Net_0","version":4},{"fileType":"Net_1","version":5,"fileName":"Panen","systemData":{"a":[1.50]}}],"sharedData":{"b":null}}]}
            """, await Send("find", """ "filter":{"userId":"Ayu"} """));
    }

    private Task<JsonNode> Insert(string document) => Ask("insertOne", $"\"document\":{document}");

    private async Task<JsonNode> Ask(string action, string members) => JsonNode.Parse(await Send(action, members))!;

    private async Task<string> Send(string action, string members, HttpStatusCode? expected = null)
    {
        using var body = new StringContent($$"""{"collection":"Data","database":"User","dataSource":"PelundiCluster",{{members}}}""", Encoding.UTF8, "application/json");
        using HttpResponseMessage answer = await _http.PostAsync($"{LocalService.DataAddress}action/{action}", body);
        Assert.Equal(expected ?? (action == "insertOne" ? HttpStatusCode.Created : HttpStatusCode.OK), answer.StatusCode);
        return await answer.Content.ReadAsStringAsync();
    }
}
