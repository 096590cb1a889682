using actor;

namespace minigame;

/// <summary>What her face shows while her hands are busy.</summary>
public sealed class Mood
{
    public required string name { get; init; }

    /// <summary>In talks she makes the same face.</summary>
    public Expression like { get; init; }

    /// <summary>Or else it has parts of its own.</summary>
    public IReadOnlyList<string>? parts { get; init; }

    public override string ToString() => name;
}
