using System.Numerics;
using actor;

namespace environment;

/// <summary>Where somebody stands, and which way he looks.</summary>
public sealed class PlaceSpot
{
    public required Vector2 at { get; init; }
    public FaceDirection looks { get; init; }

    /// <summary>There is a chair behind him.</summary>
    public bool isSeated { get; init; }
}
