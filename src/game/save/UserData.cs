using System.Text.Json;
using core;

namespace save;

/// <summary>All saved games of a user, as the store keeps them in one document.</summary>
public sealed record UserData(string? userId, SerializeData? sharedData, UserFile[] files)
{
    /// <summary>The JSON from the store; null for a document created in this run.</summary>
    internal JsonElement? Original { get; private init; }

    /// <summary>Whether all its files could be read as saves, and no two have the same slot.</summary>
    internal bool HasValidFiles { get; private init; } = true;

    public UserData WithoutEmptyFiles() => this with { files = [.. files.Where(static file => !file.isEmpty)] };

    /// <summary>Reads a document as far as possible.</summary>
    internal static UserData Read(JsonElement document)
    {
        var record = new StoredRecord(document);
        UserFile[] saves = record.ReadAll(nameof(files), UserFile.Read);
        bool hasUniqueSlots = saves.Where(static file => file.HasKnownSlot)
            .CountBy(static file => file.SlotType).All(static slot => slot.Value == 1);
        return new(record.Read<string>(nameof(userId)), record.ReadSystems(nameof(sharedData)), saves)
        {
            Original = document,
            HasValidFiles = CountFiles(document) == saves.Length && hasUniqueSlots,
        };
    }

    private static int? CountFiles(JsonElement document)
    {
        if (!document.TryGetProperty(nameof(files), out JsonElement list)) return 0;
        return list.ValueKind == JsonValueKind.Array ? list.GetArrayLength() : null;
    }
}
