using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using save;

namespace online;

/// <summary>Saves of older versions, as the server keeps them: see <see cref="ServerDataApi"/>.</summary>
internal static class OldSaves
{
    private const int Places = 3;

    /// <summary>One record for each place, and one more for all numbers beyond them if there is any. Of two for one place the later day in the village stays.</summary>
    public static SaveFileRecord[] Sort(string userId, JsonNode?[] documents)
    {
        SaveFileRecord[] places = [.. Enumerable.Range(0, Places + 1).Select(static _ => SaveFileRecord.Empty())];
        foreach (JsonObject document in documents.OfType<JsonObject>())
        {
            if (!int.TryParse(document["slot"]?.ToString(), out int slot) || slot < 0 || Read(document) is not { } record) continue;

            ref SaveFileRecord place = ref places[Math.Min(slot, Places)];
            if (!place.isEmpty && slot < Places) GameLog.Record($"{userId} duplicate index Save file at slot {slot}");
            if (place.isEmpty || DayOf(record).CompareTo(DayOf(place)) > 0) place = record;
        }
        return places[Places].isEmpty ? places[..Places] : places;
    }

    private static SaveFileRecord? Read(JsonObject document)
    {
        try
        {
            return SaveFileCodec.Read(document["saveData"]?.ToString());
        }
        catch (JsonException error)
        {
            GameLog.Record($"A save of an older version cannot be read and stays on the server: {error.Message}");
            return null;
        }
    }

    private static (int, int, int) DayOf(SaveFileRecord record) => (record.global.date.year, (int)record.global.date.month, record.global.date.date);
}
