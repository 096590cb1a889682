using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace online;

/// <summary>A stored document as text. A failing disk, or a helping hand, leaves things in it over which the game would stumble.</summary>
internal static partial class DocumentText
{
    // A save holds much JSON as text: with the usual six characters for each quotation mark it would be twice as long.
    private static readonly JsonSerializerOptions s_compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private static readonly JsonDocumentOptions s_strict = new() { AllowDuplicateProperties = false };

    // One escape at a time, or the end of \\ could be taken for the beginning of the next. Two halves of a letter are one.
    [GeneratedRegex(@"\\u[Dd][89ABab]..\\u[Dd][C-Fc-f]..|\\u[Dd][89A-Fa-f]..|\\.")]
    private static partial Regex Escape { get; }

    public static string Write(JsonObject document) => document.ToJsonString(s_compact);

    /// <summary>Of two members with one name the last one stays, half a letter becomes a �. A sound text comes back as it is.</summary>
    /// <exception cref="JsonException">It is no document.</exception>
    public static string Mend(string json)
    {
        bool hasHalves = json.Contains(@"\ud", StringComparison.OrdinalIgnoreCase);
        if (hasHalves) json = Escape.Replace(json, static escape => escape.Length == 6 ? @"\uFFFD" : escape.Value);
        using JsonDocument document = JsonDocument.Parse(json);
        if (document.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("A document holds no names and values.");
        return HasTwins(json) ? Write((JsonObject)WithoutTwins(document.RootElement)!) : json;
    }

    private static bool HasTwins(string json)
    {
        try
        {
            JsonDocument.Parse(json, s_strict).Dispose();
            return false;
        }
        catch (JsonException)
        {
            return true;
        }
    }

    private static JsonNode? WithoutTwins(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Object => new JsonObject(json.EnumerateObject().GroupBy(static member => member.Name)
            .Select(static twins => KeyValuePair.Create(twins.Key, WithoutTwins(twins.Last().Value)))),
        JsonValueKind.Array => new JsonArray([.. json.EnumerateArray().Select(WithoutTwins)]),
        _ => JsonValue.Create(json),
    };
}
