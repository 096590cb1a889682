using System.Text.Json.Nodes;

namespace core;

/// <summary>Loads a single system from a part of a save that a test has written.</summary>
public static class PartsOfSaves
{
    /// <summary>Returns the parts that could not be restored.</summary>
    public static LeftOut Load(this IGameSystem system, JsonNode part)
    {
        var leftOut = new LeftOut();
        system.Load(new SavedPart(part, system.Keeps, leftOut));
        return leftOut;
    }

    /// <inheritdoc cref="Load(IGameSystem, JsonNode)"/>
    public static LeftOut Load(this IGameSystem system, string part) => system.Load(JsonNode.Parse(part)!);
}
