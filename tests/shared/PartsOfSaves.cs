using System.Text.Json.Nodes;

namespace core;

/// <summary>Gives a system its part of a save, written out by a test.</summary>
public static class PartsOfSaves
{
    /// <summary>Returns what of it is lost.</summary>
    public static LeftOut Load(this IGameSystem system, JsonNode part)
    {
        var leftOut = new LeftOut();
        system.Load(new SavedPart(part, system.Keeps, leftOut));
        return leftOut;
    }

    /// <inheritdoc cref="Load(IGameSystem, JsonNode)"/>
    public static LeftOut Load(this IGameSystem system, string part) => system.Load(JsonNode.Parse(part)!);
}
