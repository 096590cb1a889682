using System.Text.Json;
using core;

namespace save;

/// <summary>All saved games of one player: the one document that the store keeps for her.</summary>
public sealed record UserData(string? userId, SerializeData? sharedData, UserFile[] files)
{
    /// <summary>What the store holds. A document of this run has none.</summary>
    internal JsonElement? Original { get; private init; }

    /// <summary>Whether each of its files is a save, and no two share a place.</summary>
    internal bool IsTidy { get; private init; } = true;

    public UserData WithoutEmptyFiles() => this with { files = [.. files.Where(static file => !file.isEmpty)] };

    /// <summary>Reads a document as far as it makes sense.</summary>
    internal static UserData Read(JsonElement document)
    {
        var record = new StoredRecord(document);
        UserFile[] saves = record.ReadAll(nameof(files), UserFile.Read);
        return new(record.Read<string>(nameof(userId)), record.ReadSystems(nameof(sharedData)), saves)
        {
            Original = document,
            IsTidy = CountOf(document) == saves.Length
                && saves.Where(static file => file.HasPlace).CountBy(static file => file.SlotType).All(static place => place.Value == 1),
        };
    }

    private static int? CountOf(JsonElement document)
    {
        if (!document.TryGetProperty(nameof(files), out JsonElement list)) return 0;
        return list.ValueKind == JsonValueKind.Array ? list.GetArrayLength() : null;
    }
}
