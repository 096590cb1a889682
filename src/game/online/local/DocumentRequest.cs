using System.Text.Json;
using System.Text.Json.Nodes;

namespace online;

/// <summary>A parsed request to the data API. Which of the last three members it needs depends on the action.</summary>
internal sealed record DocumentRequest(string Database, string Collection, JsonObject Filter, JsonObject Changes, JsonObject? Document)
{
    // Rejects duplicate names here, so that they never get into a stored document.
    private static readonly JsonDocumentOptions s_strict = new() { AllowDuplicateProperties = false };

    /// <exception cref="JsonException">The request is invalid.</exception>
    public static async Task<DocumentRequest> Read(HttpContent content, CancellationToken cancellation)
    {
        JsonNode? body = await JsonNode.ParseAsync(await content.ReadAsStreamAsync(cancellation), null, s_strict, cancellation);
        return new(
            Text(body, "database"),
            Text(body, "collection"),
            Member(body, "filter") as JsonObject ?? [],
            ReadChanges(Member(body, "update")),
            Member(body, "document") as JsonObject);
    }

    /// <summary>Reads the update. Clients send it as an object, or as a list with a single stage.</summary>
    private static JsonObject ReadChanges(JsonNode? update) =>
        Member(update is JsonArray { Count: 1 } stages ? stages[0] : update, "$set") as JsonObject ?? [];

    private static string Text(JsonNode? body, string name) =>
        Member(body, name) is JsonValue value && value.TryGetValue(out string? text)
            ? text
            : throw new JsonException($"'{name}' is missing.");

    private static JsonNode? Member(JsonNode? node, string name) => (node as JsonObject)?[name];
}
