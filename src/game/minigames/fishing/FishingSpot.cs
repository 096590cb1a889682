using System.Numerics;

namespace minigame;

/// <summary>Where one can fish in a place, as authors wrote it down. Lengths are in drawing units.</summary>
public sealed class FishingSpot
{
    /// <summary>Where she stands.</summary>
    public required Vector2 at { get; init; }

    /// <summary>The middle of the water that she can tap, and how much of it there is.</summary>
    public required Vector2 water { get; init; }
    public required Vector2 size { get; init; }

    /// <summary>The same for all the water around it: wherever she drops a rod there, she fishes.</summary>
    public required Vector2 pool { get; init; }
    public required Vector2 poolSize { get; init; }

    public required FishListContainer fishListContainer { get; init; }
}
