using System.Numerics;

namespace actor;

/// <summary>Positions of a figure's parts: a pose, or one frame of a clip.</summary>
public sealed record PoseFrame
{
    /// <summary>Seconds to move into these positions.</summary>
    public float Move { get; init; }

    /// <summary>Seconds to stay in them.</summary>
    public float Stay { get; init; }
    public Face Face { get; init; }

    /// <summary>
    /// Position and angle of each visible part. The position is that of its center, in drawing units from the ground between the
    /// feet, y up. The angle is in degrees counter-clockwise.
    /// </summary>
    public required Dictionary<BodyPart, float[]> Parts { get; init; }

    /// <summary>Props that are shown as these parts: a held object, or a symbol over the head.</summary>
    public Dictionary<BodyPart, string> Things { get; init; } = [];

    /// <summary>Position and angle of a part, or null if it isn't visible.</summary>
    internal Vector3? Find(BodyPart part) => Parts.TryGetValue(part, out float[]? placement) ? new Vector3(placement) : null;
}
