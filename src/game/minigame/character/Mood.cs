using actor;

namespace minigame;

/// <summary>Facial expression of the player character in mini-games, as authored in <c>content/moods</c>.</summary>
public sealed class Mood
{
    public required string name { get; init; }

    /// <summary>The same expression in dialogues. Its face is used if <see cref="parts"/> is null.</summary>
    public Expression like { get; init; }

    /// <summary>Names of the parts of the face, or null.</summary>
    public IReadOnlyList<string>? parts { get; init; }

    public override string ToString() => name;
}
