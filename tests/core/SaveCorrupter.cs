/*
 * Parses a save, picks one value at any depth and drops, cuts, doubles or replaces it. `Corrupt`
 * goes into strings that hold JSON themselves, so damage also reaches nested documents. All
 * choices come from one `Random`, so a seed repeats the same series.
 */
using System.Text.Json.Nodes;

namespace core.tests;

/// <summary>Damages one random value of a save, as a failing disk, another version or an edited file might.</summary>
public sealed class SaveCorrupter(Random random)
{
    private static readonly string[] s_values =
        [
            "null", "true", "\"\"", "\"NaN\"", "[]", "[null]", "{}",
            "0", "-1", "7", "0.5", "1000000", "2000000000", "-2147483648", "99999999999", "1e30", "1e999",
        ];

    /// <summary>
    /// Public so that a caller can draw from the same series.
    /// </summary>
    public Random Random { get; } = random;

    /// <summary>Path of the last damaged value, and what has happened to it.</summary>
    public string Description { get; private set; } = "";

    public string Corrupt(string text)
    {
        JsonNode save = JsonNode.Parse(text)!;
        var members = new List<JsonNode>();
        Collect(save, members);
        // The root is not in the list, so the chosen node has a parent in which it can be
        // replaced. The text must contain at least one value other than null below its root.
        JsonNode node = members[Random.Next(members.Count)];
        Description = node.GetPath();

        // Some values are strings that contain a JSON document.
        if (node is JsonValue value && value.TryGetValue(out string? inner) && inner.StartsWith('{') && Random.Next(8) > 0)
        {
            // In seven of eight cases the damage goes inside the string. The inner call then sets
            // `Description` to a path within that document.
            node.ReplaceWith(Corrupt(inner));
            return save.ToJsonString();
        }
        CorruptNode(node);
        return save.ToJsonString();
    }

    private void CorruptNode(JsonNode node)
    {
        string name = node.Parent is JsonObject ? node.GetPropertyName() : "";
        // A case whose condition fails falls to the default: drawing 0 for an array entry replaces
        // it.
        switch (Random.Next(4))
        {
            case 0 when node.Parent is JsonObject members:
                members.Remove(name);
                Description += " dropped";
                break;
            case 1 when node is JsonValue value && value.TryGetValue(out string? text) && text.Length > 0:
                // The new length is at most one less than the old, so something is always lost.
                node.ReplaceWith(text[..Random.Next(text.Length)]);
                Description += " cut";
                break;
            case 2 when node.Parent is JsonArray entries:
                // Cloned because a node can have only one parent.
                entries.Add(node.DeepClone());
                Description += " doubled";
                break;
            default:
                string replacement = s_values[Random.Next(s_values.Length)];
                node.ReplaceWith(JsonNode.Parse(replacement));
                Description += $" is {replacement}";
                break;
        }
    }

    private static void Collect(JsonNode? node, List<JsonNode> members)
    {
        IEnumerable<JsonNode?> children = node switch
        {
            JsonObject jsonObject => jsonObject.Select(static member => member.Value),
            JsonArray entries => entries,
            _ => [],
        };
        foreach (JsonNode child in children.OfType<JsonNode>())
        {
            members.Add(child);
            Collect(child, members);
        }
    }
}
