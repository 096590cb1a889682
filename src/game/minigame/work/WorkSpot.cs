using System.Numerics;
using actor;

namespace minigame;

/// <summary>Work that is available at an object in a place.</summary>
public sealed class WorkSpot
{
    public required WorkShop workShop { get; init; }

    /// <summary>Where the player character stands to ask for work, in drawing units.</summary>
    public required Vector2 front { get; init; }

    /// <summary>The employers for this work. An employer who is there offers the work himself.</summary>
    internal ActorData[] Keepers => field ??= [.. workShop.works.Select(static work => work.keeper).Distinct()];
}
