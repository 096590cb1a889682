using System.Numerics;

namespace minigame;

/// <summary>
/// A window in the background of a mini-game, as authored in <c>content/minigames/windows</c>. It shows the night and the rain.
/// </summary>
public sealed class RoomWindow
{
    /// <summary>The backgrounds with this window.</summary>
    public required Picture[] rooms { get; init; }

    /// <summary>The same window in the village. Its pictures of the night and the rain are drawn over this one, too.</summary>
    public required Picture window { get; init; }

    /// <summary>Position in the background at which the origin of <see cref="window"/> lies.</summary>
    public required Vector2 at { get; init; }

    /// <summary>Scale compared to the village.</summary>
    public required float size { get; init; }
}
