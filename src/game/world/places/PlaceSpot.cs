using System.Numerics;
using actor;

namespace environment;

/// <summary>Where somebody stands, and which way he looks.</summary>
public sealed class PlaceSpot
{
    public required Vector2 at { get; init; }

    /// <summary>The same in the world.</summary>
    internal Vector2 Foot => at / Thing.DrawingUnits;

    /// <summary>Nobody can go there. Scenes throw things there: into the river, say.</summary>
    public bool isOutOfReach { get; init; }
    public FaceDirection looks { get; init; }

    /// <summary>What he does there. For most of it something has to stand right behind him: a chair, a bench, a bed.</summary>
    public Posture posture { get; init; }

    /// <summary>What a scene puts there stands so high above it, in drawing units: on a table.</summary>
    public float lift { get; init; }
}
