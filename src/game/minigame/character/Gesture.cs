using System.Numerics;

namespace minigame;

/// <summary>
/// A pose of the player character in mini-games, as authored in <c>content/gestures</c>. The drawings are in
/// <c>content/minigames/character</c>.
/// </summary>
public sealed class Gesture
{
    public required string name { get; init; }

    /// <summary>Default facial expression.</summary>
    public required Mood mood { get; init; }

    // Corners of the area that the arms cover, in the picture of the figure.
    public required Vector2 from { get; init; }
    public required Vector2 to { get; init; }

    /// <summary>Whether the figure sits, with bare feet and hanging legs.</summary>
    public bool sits { get; init; }

    /// <summary>How far the figure leans back, in degrees.</summary>
    public float lean { get; init; }

    /// <summary>Tip of the fishing rod, where the line starts, on the screen of the fishing game.</summary>
    public Vector2 rodTip { get; init; }

    public override string ToString() => name;
}
