using System.Numerics;

namespace minigame;

/// <summary>A place to fish, as authored in <c>content/places</c>. Lengths are in drawing units.</summary>
public sealed class FishingSpot
{
    /// <summary>Where the player character stands.</summary>
    public required Vector2 at { get; init; }

    // Center and size of the water that reacts to taps.
    public required Vector2 water { get; init; }
    public required Vector2 size { get; init; }

    // Center and size of the larger area on which a fishing rod can be dropped.
    public required Vector2 pool { get; init; }
    public required Vector2 poolSize { get; init; }

    public required FishListContainer fishListContainer { get; init; }
}
