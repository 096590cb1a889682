using tovarine.util;

namespace save;

/// <summary>
/// Storage with numbered slots for saves of older versions, now replaced by <see cref="UserFileService"/>. Not used by the game.
/// </summary>
public interface ISaveStorage
{
    /// <summary>Contents of all slots. Updated by each operation that succeeds.</summary>
    IReadOnlyList<SaveFileRecord> Records { get; }

    Task<Result> Save(int slot, string name, SaveFileRecord record);
    Task<Result> Delete(int slot);

    /// <summary>Loads all slots into <see cref="Records"/>.</summary>
    Task<Result> Load();
}
