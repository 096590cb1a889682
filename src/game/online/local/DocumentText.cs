using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace online;

/// <summary>
/// Converts documents to JSON text, and repairs small faults in stored ones, which a failing disk or manual edits can cause.
/// </summary>
internal static partial class DocumentText
{
    // Saves contain JSON in strings. The default encoder would double their size: it writes 6 characters for a quotation mark.
    private static readonly JsonSerializerOptions s_jsonOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private static readonly JsonDocumentOptions s_strict = new() { AllowDuplicateProperties = false };

    // Matches whole escape sequences, so that the end of \\ isn't taken for the start of another. A surrogate pair is one match.
    [GeneratedRegex(@"\\u[Dd][89ABab]..\\u[Dd][C-Fc-f]..|\\u[Dd][89A-Fa-f]..|\\.")]
    private static partial Regex Escape { get; }

    public static string Write(JsonObject document) => document.ToJsonString(s_jsonOptions);

    /// <summary>
    /// Keeps the last of several members with the same name, and replaces unpaired surrogates by �. A valid text is returned
    /// unchanged.
    /// </summary>
    /// <exception cref="JsonException">The text isn't a JSON object.</exception>
    public static string Repair(string json)
    {
        bool hasSurrogates = json.Contains(@"\ud", StringComparison.OrdinalIgnoreCase);
        if (hasSurrogates) json = Escape.Replace(json, static escape => escape.Length == 6 ? @"\uFFFD" : escape.Value);
        using JsonDocument document = JsonDocument.Parse(json);
        if (document.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("A document is not a JSON object.");
        return HasDuplicates(json) ? Write((JsonObject)WithoutDuplicates(document.RootElement)!) : json;
    }

    private static bool HasDuplicates(string json)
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

    private static JsonNode? WithoutDuplicates(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Object => new JsonObject(json.EnumerateObject().GroupBy(static member => member.Name)
            .Select(static duplicates => KeyValuePair.Create(duplicates.Key, WithoutDuplicates(duplicates.Last().Value)))),
        JsonValueKind.Array => new JsonArray([.. json.EnumerateArray().Select(WithoutDuplicates)]),
        _ => JsonValue.Create(json),
    };
}
