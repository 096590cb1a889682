using System.Numerics;

namespace actor;

/// <summary>How somebody holds himself: a pose, or one frame of a clip.</summary>
public sealed record Stance
{
    /// <summary>Seconds until he has got there.</summary>
    public float Move { get; init; }

    /// <summary>Seconds that he then stays like this.</summary>
    public float Stay { get; init; }
    public Face Face { get; init; }

    /// <summary>
    /// Middle and angle of each part that is seen: in drawing units from the ground between the feet, y up, and in degrees
    /// counter-clockwise.
    /// </summary>
    public required Dictionary<BodyPart, float[]> Parts { get; init; }

    /// <summary>What is seen as these parts: something that he holds, or a sign over his head.</summary>
    public Dictionary<BodyPart, string> Things { get; init; } = [];

    /// <summary>Where a part is, if it is there at all.</summary>
    internal Vector3? Find(BodyPart part) => Parts.TryGetValue(part, out float[]? place) ? new Vector3(place) : null;
}
