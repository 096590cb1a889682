using System.Numerics;

namespace actor;

/// <summary>All poses and clips for one size of body: adult or child.</summary>
public sealed class Repertoire
{
    private readonly Dictionary<Pose, Stance> _poses;
    private readonly Dictionary<Pose, Stance> _underUmbrella;

    internal Repertoire(PeopleTable table, bool isChild)
    {
        MoveTable moves = table.Moves;
        Stance umbrella = isChild ? moves.UmbrellaChild : moves.Umbrella;
        Dictionary<Pose, Dictionary<BodyPart, float[]>> simple = isChild ? table.PosesChild : table.Poses;
        _poses = new Dictionary<Pose, Stance>(isChild ? moves.PosesChild : moves.Poses);
        foreach ((Pose pose, Dictionary<BodyPart, float[]> parts) in simple) _poses.Add(pose, new Stance { Parts = parts });
        _underUmbrella = _poses.ToDictionary(pose => pose.Key, pose => Hold(umbrella, pose.Value, _poses[Pose.Stand]));
        Clips = isChild ? moves.ClipsChild : moves.Clips;
    }

    public IReadOnlyDictionary<string, Stance[]> Clips { get; }

    /// <summary>The stance for a pose, with or without an umbrella.</summary>
    public Stance In(Pose pose, bool hasUmbrella) => (hasUmbrella ? _underUmbrella : _poses)[pose];

    /// <summary>All poses, and each frame of these clips.</summary>
    public IEnumerable<Stance> AllWith(IEnumerable<string> clips) => _poses.Values.Concat(clips.SelectMany(clip => Clips[clip]));

    /// <summary>Replaces the straight arm by the one with the umbrella, and moves that with the body.</summary>
    private static Stance Hold(Stance umbrella, Stance pose, Stance standing)
    {
        var parts = new Dictionary<BodyPart, float[]>(pose.Parts);
        parts.Remove(BodyPart.FrontArm);
        Vector3 shift = (pose.Find(BodyPart.Body) - standing.Find(BodyPart.Body)) ?? default;
        foreach ((BodyPart part, float[] place) in umbrella.Parts) parts[part] = [place[0] + shift.X, place[1] + shift.Y, place[2]];
        return pose with { Parts = parts, Things = umbrella.Things };
    }
}
