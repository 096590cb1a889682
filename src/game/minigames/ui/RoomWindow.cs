using System.Numerics;

namespace minigame;

/// <summary>A window in the picture of a room, as authors wrote it down: through it one sees the night, and the rain.</summary>
public sealed class RoomWindow
{
    /// <summary>The pictures that it is in.</summary>
    public required Picture[] rooms { get; init; }

    /// <summary>The thing of the village that it looks like. Both show the same.</summary>
    public required Picture window { get; init; }

    /// <summary>Where that one's 0,0 lies in the room.</summary>
    public required Vector2 at { get; init; }

    /// <summary>How much larger it is than in the village.</summary>
    public required float size { get; init; }
}
