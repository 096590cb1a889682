using System.Text;
using core;
using tovarine.util;

namespace save;

/// <summary>
/// Stores each save in a file of the data folder. The first digit of the file name is the slot, the rest is the id of the save.
/// This is the format of older versions. Not used by the game.
/// </summary>
public sealed class LocalSaveStorage : ISaveStorage
{
    private const int MaxSlots = 10;
    private const string Extension = ".sd";

    private readonly string _folder = Stage.Current.Platform.DataFolder;
    private readonly SaveFileRecord[] _records;

    public LocalSaveStorage(int count)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, MaxSlots);
        _records = [.. Enumerable.Range(0, count).Select(static _ => SaveFileRecord.Empty())];
    }

    public IReadOnlyList<SaveFileRecord> Records => _records;

    public Task<Result> Save(int slot, string name, SaveFileRecord record)
    {
        if (IsOutOfRange(slot)) return Task.FromResult(LogAndFail("Try to save data with index out of range."));

        // Validated, since it comes from a file that anyone can edit, and becomes part of a path.
        string id = Guid.TryParse(record.id, out Guid guid) ? guid.ToString() : Guid.NewGuid().ToString();
        SaveFileRecord saved = record with { id = id, name = name, isEmpty = false };
        string path = Path.Combine(_folder, $"{slot}{id}{Extension}");
        AtomicFile.Write(path, Encoding.UTF8.GetBytes(SaveFileCodec.Write(saved)));
        DeleteFiles(slot, except: path);
        _records[slot] = saved;
        return Task.FromResult(Result.Success());
    }

    public Task<Result> Delete(int slot)
    {
        if (IsOutOfRange(slot)) return Task.FromResult(LogAndFail("Try to delete save data with index out of range."));

        DeleteFiles(slot);
        _records[slot] = SaveFileRecord.Empty();
        return Task.FromResult(Result.Success());
    }

    public Task<Result> Load()
    {
        for (int slot = 0; slot < _records.Length; slot++)
        {
            foreach (string path in FindFiles(slot)) _records[slot] = SaveFileCodec.Read(File.ReadAllText(path));
        }
        return Task.FromResult(Result.Success());
    }

    private bool IsOutOfRange(int slot) => slot < 0 || slot >= _records.Length;

    private static Result LogAndFail(string reason)
    {
        GameLog.Log($"-- <b>Serialize System</b> -- {reason}");
        return Result.Fail(reason);
    }

    private void DeleteFiles(int slot, string? except = null)
    {
        foreach (string path in FindFiles(slot).Where(path => path != except)) File.Delete(path);
    }

    private string[] FindFiles(int slot) => Directory.Exists(_folder) ? Directory.GetFiles(_folder, $"{slot}*{Extension}") : [];
}
