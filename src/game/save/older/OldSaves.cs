using System.Text.Json;
using System.Text.Json.Nodes;
using core;

namespace save;

/// <summary>Assigns the saves of an older version to its slots. Not used by the game.</summary>
internal static class OldSaves
{
    private const int SlotCount = 3;

    /// <summary>
    /// Returns one record per slot, and an additional one if there are saves with higher slot numbers. If several saves have the
    /// same slot, the one with the latest in-game date is used.
    /// </summary>
    public static SaveFileRecord[] AssignToSlots(string userId, JsonNode?[] documents)
    {
        SaveFileRecord[] slots = [.. Enumerable.Range(0, SlotCount + 1).Select(static _ => SaveFileRecord.Empty())];
        IEnumerable<JsonElement> saves = documents.Select(static document => JsonSerializer.SerializeToElement(document));
        var records = SaveDataDocument.ReadAll(saves, static document => (document.Slot, SaveFileCodec.Read(document.SaveData)));
        foreach ((int slot, SaveFileRecord record) in records)
        {
            ref SaveFileRecord current = ref slots[Math.Min(slot, SlotCount)];
            if (!current.isEmpty && slot < SlotCount) GameLog.Record($"{userId} duplicate index Save file at slot {slot}");
            if (current.isEmpty || DayOf(record).CompareTo(DayOf(current)) > 0) current = record;
        }
        return slots[SlotCount].isEmpty ? slots[..SlotCount] : slots;
    }

    private static (int, int, int) DayOf(SaveFileRecord record) =>
        (record.global.date.year, (int)record.global.date.month, record.global.date.date);
}
