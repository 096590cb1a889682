using System.Numerics;

namespace minigame;

/// <summary>A place to fish, as authored in <c>content/places</c>. Lengths are in drawing units.</summary>
public sealed class FishingSpot
{
    /// <summary>Where the player character stands.</summary>
    public required Vector2 at { get; init; }

    /// <summary>Center of the water that reacts to taps.</summary>
    public required Vector2 water { get; init; }

    /// <summary>Size of the water that reacts to taps.</summary>
    public required Vector2 size { get; init; }

    /// <summary>Center of the larger area on which a fishing rod can be dropped.</summary>
    public required Vector2 pool { get; init; }

    /// <summary>Size of the larger area on which a fishing rod can be dropped.</summary>
    public required Vector2 poolSize { get; init; }

    public required FishListContainer fishListContainer { get; init; }
}
