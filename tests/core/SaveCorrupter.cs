using System.Text.Json.Nodes;

namespace core.tests;

/// <summary>Damages one random value of a save, as a failing disk, another version or an edited file might.</summary>
public sealed class Damage(Random chance)
{
    private static readonly string[] s_values =
        [
            "null", "true", "\"\"", "\"NaN\"", "[]", "[null]", "{}",
            "0", "-1", "7", "0.5", "1000000", "2000000000", "-2147483648", "99999999999", "1e30", "1e999",
        ];

    public Random Chance { get; } = chance;

    /// <summary>Path of the last damaged value, and what has happened to it.</summary>
    public string What { get; private set; } = "";

    public string Do(string text)
    {
        JsonNode save = JsonNode.Parse(text)!;
        var members = new List<JsonNode>();
        Collect(save, members);
        JsonNode victim = members[Chance.Next(members.Count)];
        What = victim.GetPath();

        // Some values are strings that contain a JSON document.
        if (victim is JsonValue value && value.TryGetValue(out string? inner) && inner.StartsWith('{') && Chance.Next(8) > 0)
        {
            victim.ReplaceWith(Do(inner));
            return save.ToJsonString();
        }
        Break(victim);
        return save.ToJsonString();
    }

    private void Break(JsonNode victim)
    {
        string name = victim.Parent is JsonObject ? victim.GetPropertyName() : "";
        switch (Chance.Next(4))
        {
            case 0 when victim.Parent is JsonObject members:
                members.Remove(name);
                What += " dropped";
                break;
            case 1 when victim is JsonValue value && value.TryGetValue(out string? text) && text.Length > 0:
                victim.ReplaceWith(text[..Chance.Next(text.Length)]);
                What += " cut";
                break;
            case 2 when victim.Parent is JsonArray entries:
                entries.Add(victim.DeepClone());
                What += " doubled";
                break;
            default:
                string other = s_values[Chance.Next(s_values.Length)];
                victim.ReplaceWith(JsonNode.Parse(other));
                What += $" is {other}";
                break;
        }
    }

    private static void Collect(JsonNode? node, List<JsonNode> members)
    {
        IEnumerable<JsonNode?> children = node switch
        {
            JsonObject own => own.Select(static member => member.Value),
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
