using System.Text.Json;
using System.Text.Json.Nodes;

namespace tovarine.util;

public static class JsonExtensions
{
    /// <summary>What stands under the key, or the default when there is nothing.</summary>
    public static T ValueOrDefault<T>(this JsonNode? token, string key, T fallback) =>
        token is JsonObject members && members[key] is { } value ? value.Deserialize<T>() ?? fallback : fallback;
}
