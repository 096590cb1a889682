namespace core;

/// <summary>
/// Collects what couldn't be loaded from a save, because it is damaged or from a newer version. The rest of the game is loaded.
/// </summary>
public sealed class SkippedSaveData
{
    private readonly List<string> _parts = [];

    /// <summary>Names of the affected parts for the player, such as <c>isi tas</c>. No duplicates.</summary>
    public IReadOnlyList<string> Parts => _parts;

    /// <param name="part">Name for the player.</param>
    /// <param name="detail">What exactly and why, for the log.</param>
    public void Add(string part, string detail)
    {
        Stage.Current.Log.Warning($"A part of a save was skipped ({part}): {detail}");
        if (!_parts.Contains(part)) _parts.Add(part);
    }
}
