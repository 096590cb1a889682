namespace core;

/// <summary>What a saved game holds and this build cannot use: it comes from a newer one, or was damaged. The rest is played.</summary>
public sealed class LeftOut
{
    private readonly List<string> _parts = [];

    /// <summary>Which parts of her game are not whole, in her words and each once: <c>isi tas</c>.</summary>
    public IReadOnlyList<string> Parts => _parts;

    /// <param name="part">What she calls it.</param>
    /// <param name="detail">For the log: what exactly, and why.</param>
    public void Add(string part, string detail)
    {
        Stage.Current.Log.Warning($"A save holds something that is left out ({part}): {detail}");
        if (!_parts.Contains(part)) _parts.Add(part);
    }
}
