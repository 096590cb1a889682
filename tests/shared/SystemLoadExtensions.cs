using System.Text.Json.Nodes;
using core;

namespace shared;

/// <summary>Loads a single system from a part of a save that a test has written.</summary>
public static class SystemLoadExtensions
{
    /// <summary>Returns the parts that could not be restored.</summary>
    public static SkippedSaveData Load(this IGameSystem system, JsonNode part)
    {
        var skipped = new SkippedSaveData();
        system.Load(new SavedPart(part, system.SavedPartName, skipped));
        return skipped;
    }

    /// <inheritdoc cref="Load(IGameSystem, JsonNode)"/>
    public static SkippedSaveData Load(this IGameSystem system, string part) => system.Load(JsonNode.Parse(part)!);
}
