using System.Numerics;

namespace actor;

/// <summary>All poses and clips for one size of body: adult or child.</summary>
public sealed class AnimationSet
{
    private readonly Dictionary<Pose, PoseFrame> _poses;
    private readonly Dictionary<Pose, PoseFrame> _posesWithUmbrella;

    internal AnimationSet(PeopleTable table, bool isChild)
    {
        MoveTable moves = table.Moves;
        PoseFrame umbrella = isChild ? moves.UmbrellaChild : moves.Umbrella;
        Dictionary<Pose, Dictionary<BodyPart, float[]>> simplePoses = isChild ? table.PosesChild : table.Poses;
        _poses = new Dictionary<Pose, PoseFrame>(isChild ? moves.PosesChild : moves.Poses);
        foreach ((Pose pose, Dictionary<BodyPart, float[]> parts) in simplePoses) _poses.Add(pose, new PoseFrame { Parts = parts });
        _posesWithUmbrella = _poses.ToDictionary(pose => pose.Key, pose => AddUmbrella(umbrella, pose.Value, _poses[Pose.Stand]));
        Clips = isChild ? moves.ClipsChild : moves.Clips;
    }

    public IReadOnlyDictionary<string, PoseFrame[]> Clips { get; }

    /// <summary>The frame for a pose, with or without an umbrella.</summary>
    public PoseFrame FrameOf(Pose pose, bool hasUmbrella) => (hasUmbrella ? _posesWithUmbrella : _poses)[pose];

    /// <summary>All poses, and each frame of these clips.</summary>
    public IEnumerable<PoseFrame> AllFrames(IEnumerable<string> clips) => _poses.Values.Concat(clips.SelectMany(clip => Clips[clip]));

    /// <summary>Replaces the straight arm by the one with the umbrella, and moves that with the body.</summary>
    private static PoseFrame AddUmbrella(PoseFrame umbrella, PoseFrame pose, PoseFrame standing)
    {
        var parts = new Dictionary<BodyPart, float[]>(pose.Parts);
        parts.Remove(BodyPart.FrontArm);
        Vector3 shift = (pose.Find(BodyPart.Body) - standing.Find(BodyPart.Body)) ?? default;
        foreach ((BodyPart part, float[] placement) in umbrella.Parts)
        {
            (float x, float y, float angle) = (placement[0], placement[1], placement[2]);
            parts[part] = [x + shift.X, y + shift.Y, angle];
        }
        return pose with { Parts = parts, Things = umbrella.Things };
    }
}
