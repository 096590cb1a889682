using System.Text.Json;
using System.Text.Json.Nodes;
using core;

namespace save;

/// <summary>Puts the saves of an older version into the places that it had for them.</summary>
internal static class OldSaves
{
    private const int Places = 3;

    /// <summary>
    /// One record for each place, and one more for all numbers beyond them if there is any. Of two for one
    /// place the later day in the village stays.
    /// </summary>
    public static SaveFileRecord[] Sort(string userId, JsonNode?[] documents)
    {
        SaveFileRecord[] places = [.. Enumerable.Range(0, Places + 1).Select(static _ => SaveFileRecord.Empty())];
        IEnumerable<JsonElement> saves = documents.Select(static document => JsonSerializer.SerializeToElement(document));
        var records = SaveDataDocument.ReadAll(saves, static document => (document.Slot, SaveFileCodec.Read(document.SaveData)));
        foreach ((int slot, SaveFileRecord record) in records)
        {
            ref SaveFileRecord place = ref places[Math.Min(slot, Places)];
            if (!place.isEmpty && slot < Places) GameLog.Record($"{userId} duplicate index Save file at slot {slot}");
            if (place.isEmpty || DayOf(record).CompareTo(DayOf(place)) > 0) place = record;
        }
        return places[Places].isEmpty ? places[..Places] : places;
    }

    private static (int, int, int) DayOf(SaveFileRecord record) =>
        (record.global.date.year, (int)record.global.date.month, record.global.date.date);
}
