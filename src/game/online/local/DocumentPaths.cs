using System.Text.Json.Nodes;

namespace online;

/// <summary>
/// Finds and changes members of a document by their paths, such as <c>userId</c>. A path goes through all elements of a list:
/// <c>files.fileType</c> matches if any file has the value. <c>files.$.version</c> means the element that the filter has
/// selected.
/// </summary>
internal static class DocumentPaths
{
    private const string MatchedElement = "$";

    public static bool Matches(JsonObject document, JsonObject filter) =>
        filter.All(condition => HasValueAt(document, condition.Key.Split('.'), condition.Value));

    /// <exception cref="FormatException">A path doesn't lead to a member.</exception>
    public static void Set(JsonObject document, JsonObject changes, JsonObject filter)
    {
        foreach ((string path, JsonNode? value) in changes)
        {
            string[] names = path.Split('.');
            JsonNode? owner = document;
            for (int i = 0; i < names.Length - 1; i++) owner = GetOrCreateMember(owner, names, i, filter);
            if (owner is not JsonObject members || names[^1] == MatchedElement)
            {
                throw new FormatException($"The path '{path}' leads to no member.");
            }
            members[names[^1]] = value?.DeepClone();
        }
    }

    private static bool HasValueAt(JsonNode? node, ArraySegment<string> path, JsonNode? value) => node switch
    {
        _ when path.Count == 0 && JsonNode.DeepEquals(node, value) => true,
        JsonArray items => items.Any(item => HasValueAt(item, path, value)),
        JsonObject members when path.Count > 0 => HasValueAt(members[path[0]], path[1..], value),
        _ => false,
    };

    private static JsonNode? GetOrCreateMember(JsonNode? owner, string[] names, int i, JsonObject filter) => owner switch
    {
        JsonArray items when names[i] == MatchedElement => FindMatchedElement(items, string.Join('.', names[..i]) + ".", filter),
        JsonObject members => members[names[i]] ??= new JsonObject(),
        _ => throw new FormatException($"The path '{string.Join('.', names)}' leads to no member."),
    };

    private static JsonNode? FindMatchedElement(JsonArray items, string path, JsonObject filter)
    {
        var conditions = filter.Where(condition => condition.Key.StartsWith(path, StringComparison.Ordinal)).ToList();
        JsonNode? element = items.FirstOrDefault(item =>
            conditions.All(condition => HasValueAt(item, condition.Key[path.Length..].Split('.'), condition.Value)));
        return conditions.Count > 0 && element is not null
            ? element
            : throw new FormatException($"The filter matches no element of '{path}'.");
    }
}
