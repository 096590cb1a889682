/*
 * Checks the tables of poses, clips, props and umbrellas against each other, and returns a
 * readable message for each fault instead of stopping at the first. FindFaults runs all checks.
 * Poses and clips both end in CheckPoseFrame, which tests one frame at a time. The checks share
 * the list of faults and the name of the current file, which AddFault puts before each message.
 * The list isn't cleared, so each instance is good for one run.
 */
namespace actor;

/// <summary>Validates poses and clips: finds those that refer to missing parts, objects or characters.</summary>
internal sealed class MoveTableValidator(PeopleTable table, PartBox parts)
{
    /// <summary>
    /// Parts that each simple pose must place. PaperDoll cuts them from its sheet of straight
    /// limbs, so they need no entry in CutOuts.
    /// </summary>
    private static readonly BodyPart[] s_basicParts =
        [BodyPart.BackArm, BodyPart.BackLeg, BodyPart.FrontLeg, BodyPart.Body, BodyPart.FrontArm, BodyPart.Head];

    private readonly MoveTable _moves = table.Moves;
    private readonly List<string> _faults = [];
    /// <summary>
    /// CheckPoses switches this while it checks simple poses and then sets it back, because the
    /// checks after it report on moves.json.
    /// </summary>
    private string _file = "moves.json";

    public IReadOnlyList<string> FindFaults()
    {
        CheckPoses("poses", table.Poses, _moves.Poses);
        CheckPoses("posesChild", table.PosesChild, _moves.PosesChild);
        CheckPoseFrame("umbrella", _moves.Umbrella);
        CheckPoseFrame("umbrellaChild", _moves.UmbrellaChild);
        CheckClips("clips", _moves.Clips);
        CheckClips("clipsChild", _moves.ClipsChild);
        foreach ((BodyPart part, float[] bounds) in _moves.CutOuts) CheckBounds($"cutOuts.{part}", bounds);
        foreach ((string prop, float[] bounds) in _moves.Things)
        {
            CheckBounds($"things.{prop}", bounds);
            if (!parts.Has(prop, "things")) AddFault($"things.{prop}", $"there is no part '{prop}'");
        }
        foreach (string clip in _moves.Everybody)
        {
            // Both adults and children play these clips, so each name must be in both tables.
            bool isComplete = _moves.Clips.ContainsKey(clip) && _moves.ClipsChild.ContainsKey(clip);
            if (!isComplete) AddFault("everybody", $"clip '{clip}' is missing for adults or children");
        }
        foreach ((string id, string clip) in _moves.Own) CheckOwnClip(id, clip);
        foreach ((string id, string color) in _moves.Umbrellas)
        {
            if (table.Find(id) is null) AddFault($"umbrellas.{id}", "there is no person with this id");
            if (!table.Colours.ContainsKey(color)) AddFault($"umbrellas.{id}", $"there is no colour '{color}'");
        }
        return _faults;
    }

    private void CheckPoses(
        string field, Dictionary<Pose, Dictionary<BodyPart, float[]>> simplePoses, Dictionary<Pose, PoseFrame> otherPoses)
    {
        foreach (Pose pose in Enum.GetValues<Pose>())
        {
            // False if the pose is in both tables or in neither: true != true and false != false
            // both give a fault.
            bool isInOneFile = simplePoses.ContainsKey(pose) != otherPoses.ContainsKey(pose);
            if (!isInOneFile) AddFault($"{field}.{pose}", "must be in exactly one of the two files");
        }
        _file = "people.json"; // contains the simple poses
        foreach ((Pose pose, Dictionary<BodyPart, float[]> placements) in simplePoses)
        {
            foreach (BodyPart part in s_basicParts)
            {
                if (!placements.ContainsKey(part)) AddFault($"{field}.{pose}.{part}", "is missing");
            }
            CheckPoseFrame($"{field}.{pose}", new PoseFrame { Parts = placements });
        }
        _file = "moves.json";
        foreach ((Pose pose, PoseFrame poseFrame) in otherPoses) CheckPoseFrame($"{field}.{pose}", poseFrame);
    }

    private void CheckClips(string field, Dictionary<string, PoseFrame[]> clips)
    {
        foreach ((string name, PoseFrame[] frames) in clips)
        {
            // Needs its own check, since the loop below passes over an empty clip without a fault.
            if (frames.Length == 0) AddFault($"{field}.{name}", "has no frames");
            for (int i = 0; i < frames.Length; i++) CheckPoseFrame($"{field}.{name}[{i}]", frames[i]);
        }
    }

    private void CheckPoseFrame(string field, PoseFrame poseFrame)
    {
        foreach ((BodyPart part, float[] placement) in poseFrame.Parts)
        {
            if (placement.Length != 3) AddFault($"{field}.{part}", "needs three numbers: x, y, angle");
            // A turned head reuses the pictures of the head. Any other part needs a section in
            // CutOuts or a prop in the same frame: ThingOver without either is a fault, as
            // PaperDoll would look it up in CutOuts and throw.
            bool isBodyPart = s_basicParts.Contains(part) || part == BodyPart.HeadTurned || _moves.CutOuts.ContainsKey(part);
            if (!isBodyPart && !poseFrame.Things.ContainsKey(part)) AddFault($"{field}.{part}", "has no picture");
        }
        foreach ((BodyPart part, string prop) in poseFrame.Things)
        {
            // The reverse check: PaperDollAnimator goes by Parts, so a prop without a placement
            // would never appear.
            if (!poseFrame.Parts.ContainsKey(part)) AddFault($"{field}.things.{part}", "has no position");
            if (!_moves.Things.ContainsKey(prop)) AddFault($"{field}.things.{part}", $"there is no thing '{prop}'");
        }
    }

    private void CheckOwnClip(string id, string clip)
    {
        if (table.Find(id) is not { } person)
        {
            AddFault($"own.{id}", "there is no person with this id");
            return;
        }
        // Only one person plays this clip, so it has to exist just for his own size.
        Dictionary<string, PoseFrame[]> clips = person.IsChild ? _moves.ClipsChild : _moves.Clips;
        if (!clips.ContainsKey(clip)) AddFault($"own.{id}", $"there is no clip '{clip}'");
    }

    private void CheckBounds(string field, float[] bounds)
    {
        if (bounds.Length != 4) AddFault(field, "needs four numbers: x, y, width, height");
    }

    private void AddFault(string field, string fault) => _faults.Add($"{_file}, {field}: {fault}");
}
