using tovarine.util;

namespace save;

/// <summary>A row of places for saved games of older versions. The game itself saves through <see cref="UserFileService"/>.</summary>
public interface ISaveStorage
{
    /// <summary>What stands in each place. It changes with every operation that goes well.</summary>
    IReadOnlyList<SaveFileRecord> Records { get; }

    Task<Result> Save(int slot, string name, SaveFileRecord record);
    Task<Result> Delete(int slot);

    /// <summary>Fetches all places into <see cref="Records"/>.</summary>
    Task<Result> Load();
}
