using System.Text.Json;
using System.Text.Json.Nodes;
using core;

namespace save;

/// <summary>Sorts the saves of an older version into its slots.</summary>
internal static class OldSaves
{
    private const int Places = 3;

    /// <summary>
    /// Returns one record per slot, and an additional one if there are saves with higher slot numbers. If several saves have the
    /// same slot, the one with the latest in-game date is used.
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
