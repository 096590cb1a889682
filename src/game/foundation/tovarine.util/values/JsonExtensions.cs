using System.Text.Json;
using System.Text.Json.Nodes;

namespace tovarine.util;

/// <summary>Reads JSON in which members may be missing.</summary>
public static class JsonExtensions
{
    /// <summary>Returns the value of a key, or the fallback if there is none.</summary>
    public static T ValueOrDefault<T>(this JsonNode? token, string key, T fallback) =>
        token is JsonObject members && members[key] is { } value ? value.Deserialize<T>() ?? fallback : fallback;
}
