using core;
using online;
using tovarine.util;

namespace save;

/// <summary>
/// Stores each save in a document of its own. This is the format of older versions, which <see cref="UserFileService"/> reads if the
/// player has no newer saves. Not used by the game.
/// </summary>
public sealed class ServerCloudSaveStorage(int count) : ISaveStorage
{
    private readonly List<SaveFileRecord> _records = [.. Enumerable.Range(0, count).Select(static _ => SaveFileRecord.Empty())];

    public IReadOnlyList<SaveFileRecord> Records => _records;

    /// <summary>The record keeps its own name; <paramref name="name"/> is ignored.</summary>
    public async Task<Result> Save(int slot, string name, SaveFileRecord record)
    {
        if (!GLOBAL.IsOnline) return Result.Fail("No internet connection");

        RequestResult saved = await ServerDataApi.UploadSave(GLOBAL.UserId, slot, SaveFileCodec.Write(record));
        if (saved.IsFail) return Result.Fail(saved.message);
        _records[slot] = record;
        GLOBAL.ReportSlotIndex = slot;
        return Result.Success();
    }

    public async Task<Result> Delete(int slot)
    {
        RequestResult deleted = await ServerDataApi.DeleteSave(GLOBAL.UserId, slot);
        if (deleted.IsFail) return Result.Fail(deleted.message);
        _records[slot] = SaveFileRecord.Empty();
        return Result.Success();
    }

    /// <summary>Loads the first three slots, and a fourth one if there are saves with higher slot numbers.</summary>
    public async Task<Result> Load()
    {
        if (!GLOBAL.IsOnline) return Result.Fail("No internet connection");

        ValueRequestResult<SaveFileRecord[]> saves = await WebServices.GetOldSaves(GLOBAL.UserId);
        if (saves.IsFail) return Result.Fail(saves.message);
        for (int slot = 0; slot < saves.value.Length; slot++)
        {
            if (slot < _records.Count) _records[slot] = saves.value[slot];
            else _records.Add(saves.value[slot]);
        }
        return Result.Success();
    }
}
