using System.Text.Json;

namespace save;

/// <summary>Where older versions kept a saved game: each in a document of its own, under its number.</summary>
internal static class SaveDataDocument
{
    /// <summary>What can be read of them. Of two for one place the later day in the village comes last.</summary>
    /// <exception cref="JsonException">It is no list.</exception>
    public static UserFile[] ReadAll(JsonElement documents)
    {
        if (documents.ValueKind != JsonValueKind.Array) throw new JsonException("The documents are no list.");
        return [.. documents.EnumerateArray().Select(ReadOrSkip).OfType<UserFile>().OrderBy(static file => DayOf(file.oldGlobalSerialize.date))];
    }

    private static UserFile? ReadOrSkip(JsonElement document, int index)
    {
        try
        {
            return Read(document);
        }
        catch (JsonException error)
        {
            Stage.Current.Log.Warning($"Save {index} of an older version cannot be read and stays in the store: {error.Message}");
            return null;
        }
    }

    private static UserFile Read(JsonElement document)
    {
        if (document.ValueKind != JsonValueKind.Object
            || !document.TryGetProperty("slot", out JsonElement slot)
            || !document.TryGetProperty("saveData", out JsonElement saveData)
            || !int.TryParse(OldSaveFileData.TextOf(slot), out int number) || number < 0)
        {
            throw new JsonException("It has no number or no save.");
        }
        UserFileType place = number > 2 ? UserFileType.Paid_0 : UserFileType.Net_0 + number;
        return UserFileService.ConvertOldEnvelope(OldSaveFileData.TextOf(saveData)) with { fileType = place.ToString() };
    }

    private static (int, int, int) DayOf(TempDate date) => (date.year, date.month, date.date);
}
