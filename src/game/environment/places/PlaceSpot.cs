using System.Numerics;
using actor;

namespace environment;

/// <summary>Position of a person in a place, with direction and posture.</summary>
public sealed class PlaceSpot
{
    /// <summary>The position in drawing units.</summary>
    public required Vector2 at { get; init; }

    /// <summary>The position in world units.</summary>
    internal Vector2 Foot => at / WorldDrawable.DrawingUnits;

    /// <summary>Whether people can't walk there. Cutscenes use such positions, for example to throw something into the river.</summary>
    public bool isOutOfReach { get; init; }

    /// <summary>Direction in which the person looks.</summary>
    public FaceDirection looks { get; init; }

    /// <summary>Most postures need an object right behind the person: a chair, a bench or a bed.</summary>
    public Posture posture { get; init; }

    /// <summary>Height at which a cutscene puts an object there, such as on a table. In drawing units.</summary>
    public float lift { get; init; }
}
