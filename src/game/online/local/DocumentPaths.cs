using System.Text.Json.Nodes;

namespace online;

/// <summary>
/// Finds and changes members of a document by their paths, such as <c>userId</c>. A path goes through all elements of a list:
/// <c>files.fileType</c> matches if any file has the value. <c>files.$.version</c> means the element that the filter has
/// selected.
/// </summary>
internal static class DocumentPaths
{
    private const string Chosen = "$";

    public static bool Matches(JsonObject document, JsonObject filter) =>
        filter.All(wanted => Holds(document, wanted.Key.Split('.'), wanted.Value));

    /// <exception cref="FormatException">A path doesn't lead to a member.</exception>
    public static void Set(JsonObject document, JsonObject changes, JsonObject filter)
    {
        foreach ((string path, JsonNode? value) in changes)
        {
            string[] names = path.Split('.');
            JsonNode? owner = document;
            for (int i = 0; i < names.Length - 1; i++) owner = Step(owner, names, i, filter);
            if (owner is not JsonObject members || names[^1] == Chosen) throw new FormatException($"The path '{path}' leads to no member.");
            members[names[^1]] = value?.DeepClone();
        }
    }

    private static bool Holds(JsonNode? node, ArraySegment<string> path, JsonNode? value) => node switch
    {
        _ when path.Count == 0 && JsonNode.DeepEquals(node, value) => true,
        JsonArray items => items.Any(item => Holds(item, path, value)),
        JsonObject members when path.Count > 0 => Holds(members[path[0]], path[1..], value),
        _ => false,
    };

    private static JsonNode? Step(JsonNode? owner, string[] names, int i, JsonObject filter) => owner switch
    {
        JsonArray items when names[i] == Chosen => FindChosen(items, string.Join('.', names[..i]) + ".", filter),
        JsonObject members => members[names[i]] ??= new JsonObject(),
        _ => throw new FormatException($"The path '{string.Join('.', names)}' leads to no member."),
    };

    private static JsonNode? FindChosen(JsonArray items, string path, JsonObject filter)
    {
        var wanted = filter.Where(part => part.Key.StartsWith(path, StringComparison.Ordinal)).ToList();
        JsonNode? chosen = items.FirstOrDefault(item => wanted.All(part => Holds(item, part.Key[path.Length..].Split('.'), part.Value)));
        return wanted.Count > 0 && chosen is not null ? chosen : throw new FormatException($"The filter matches no element of '{path}'.");
    }
}
