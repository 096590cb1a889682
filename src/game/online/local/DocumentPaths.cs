using System.Text.Json.Nodes;

namespace online;

/// <summary>
/// Finds and changes members of a document by their paths, such as <c>userId</c>. In a filter, a path goes through all elements of
/// a list. In a change, <c>$</c> stands for the element that the filter has selected.
/// </summary>
/// <example>
/// Given the document <c>{ "files": [{ "fileType": "Net_0", "version": 4 }, { "fileType": "Net_1", "version": 4 }] }</c>, the
/// filter <c>{ "files.fileType": "Net_1" }</c> matches it, and with this filter the change <c>{ "files.$.version": 5 }</c> sets
/// the version of the second file.
/// </example>
internal static class DocumentPaths
{
    private const string MatchedElement = "$";

    public static bool Matches(JsonObject document, JsonObject filter) =>
        filter.All(condition => HasValueAt(document, condition.Key.Split('.'), condition.Value));

    /// <summary>Sets the members at the paths in <paramref name="changes"/>. Creates missing objects on the way.</summary>
    /// <exception cref="FormatException">A path doesn't lead to a member.</exception>
    public static void Set(JsonObject document, JsonObject changes, JsonObject filter)
    {
        foreach ((string path, JsonNode? value) in changes)
        {
            string[] names = path.Split('.');
            JsonNode? parent = document;
            for (int i = 0; i < names.Length - 1; i++) parent = GetOrCreateMember(parent, names, i, filter);
            if (parent is not JsonObject members || names[^1] == MatchedElement)
            {
                throw new FormatException($"The path '{path}' leads to no member.");
            }
            members[names[^1]] = value?.DeepClone();
        }
    }

    /// <summary>Whether the path leads to the value; in a list, from any of its elements.</summary>
    private static bool HasValueAt(JsonNode? node, ArraySegment<string> path, JsonNode? value) => node switch
    {
        _ when path.Count == 0 && JsonNode.DeepEquals(node, value) => true,
        JsonArray items => items.Any(item => HasValueAt(item, path, value)),
        JsonObject members when path.Count > 0 => HasValueAt(members[path[0]], path[1..], value),
        _ => false,
    };

    /// <summary>Takes one step on a path: from the parent to its member <c>names[index]</c>.</summary>
    private static JsonNode? GetOrCreateMember(JsonNode? parent, string[] names, int index, JsonObject filter) => parent switch
    {
        JsonArray items when names[index] == MatchedElement =>
            FindMatchedElement(items, listPath: string.Join('.', names[..index]) + ".", filter),
        JsonObject members when names[index] != MatchedElement => members[names[index]] ??= new JsonObject(),
        _ => throw new FormatException($"The path '{string.Join('.', names)}' leads to no member."),
    };

    /// <summary>Finds the first element that meets all conditions of the filter for this list.</summary>
    private static JsonNode? FindMatchedElement(JsonArray items, string listPath, JsonObject filter)
    {
        var conditions = filter.Where(condition => condition.Key.StartsWith(listPath, StringComparison.Ordinal)).ToList();
        JsonNode? element = items.FirstOrDefault(item =>
            conditions.All(condition => HasValueAt(item, condition.Key[listPath.Length..].Split('.'), condition.Value)));
        return conditions.Count > 0 && element is not null
            ? element
            : throw new FormatException($"The filter matches no element of '{listPath}'.");
    }
}
