using System.Numerics;

namespace minigame;

/// <summary>What her hands do at work, over a pan or on the pier, with what they hold. It is drawn in <c>minigames/her</c>.</summary>
public sealed class Gesture
{
    public required string name { get; init; }

    /// <summary>The face that she usually makes with it.</summary>
    public required Mood mood { get; init; }

    // The corners of all that her arms reach, in her picture.
    public required Vector2 from { get; init; }
    public required Vector2 to { get; init; }

    /// <summary>Her legs hang down, and her feet are bare.</summary>
    public bool sits { get; init; }

    /// <summary>How many degrees she leans back.</summary>
    public float lean { get; init; }

    /// <summary>Where the line of her rod begins, on the screen of the fishing game.</summary>
    public Vector2 rodTip { get; init; }

    public override string ToString() => name;
}
