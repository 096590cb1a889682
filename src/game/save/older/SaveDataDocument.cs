using System.Text.Json;

namespace save;

/// <summary>Document in which older versions stored a single game: a slot number, and the save as an envelope.</summary>
internal sealed record SaveDataDocument(int Slot, string SaveData)
{
    /// <summary>Reads all saves, ordered by in-game date. If two have the same slot, the later one comes last and is used.</summary>
    /// <exception cref="JsonException">Not a list.</exception>
    public static UserFile[] ReadFiles(JsonElement documents)
    {
        if (documents.ValueKind != JsonValueKind.Array) throw new JsonException("The documents are not a list.");
        return [.. ReadAll(documents.EnumerateArray(), static document => document.ToUserFile())
            .OrderBy(static file => DayOf(file.oldGlobalSerialize.date))];
    }

    /// <summary>Reads all documents. Skips those for which <paramref name="read"/> throws a <see cref="JsonException"/>.</summary>
    public static IEnumerable<T> ReadAll<T>(IEnumerable<JsonElement> documents, Func<SaveDataDocument, T> read) =>
        documents.SelectMany((document, index) => ReadOrSkip(document, index, read));

    private static T[] ReadOrSkip<T>(JsonElement document, int index, Func<SaveDataDocument, T> read)
    {
        try
        {
            return [read(Read(document))];
        }
        catch (JsonException error)
        {
            Stage.Current.Log.Warning($"Save {index} of an older version cannot be read and stays in the store: {error.Message}");
            return [];
        }
    }

    private static SaveDataDocument Read(JsonElement document)
    {
        if (document.ValueKind != JsonValueKind.Object
            || !document.TryGetProperty("slot", out JsonElement slot)
            || !document.TryGetProperty("saveData", out JsonElement saveData)
            || !int.TryParse(OldSaveFileData.TextOf(slot), out int number) || number < 0)
        {
            throw new JsonException("It has no valid slot number, or no save.");
        }
        return new SaveDataDocument(number, OldSaveFileData.TextOf(saveData));
    }

    private UserFile ToUserFile()
    {
        // All saves with a higher number share the last slot, and the latest of them is used.
        UserFileType slotType = Slot > 2 ? UserFileType.Paid_0 : UserFileType.Net_0 + Slot;
        return UserFileService.ConvertOldEnvelope(SaveData) with { fileType = slotType.ToString() };
    }

    private static (int, int, int) DayOf(TempDate date) => (date.year, date.month, date.date);
}
