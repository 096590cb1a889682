namespace actor;

/// <summary>Validates poses and clips: finds those that refer to missing parts, objects or characters.</summary>
internal sealed class MoveTableValidator(PeopleTable table, PartBox parts)
{
    private static readonly BodyPart[] s_straight =
        [BodyPart.BackArm, BodyPart.BackLeg, BodyPart.FrontLeg, BodyPart.Body, BodyPart.FrontArm, BodyPart.Head];

    private readonly MoveTable _moves = table.Moves;
    private readonly List<string> _mistakes = [];
    private string _file = "moves.json";

    public IReadOnlyList<string> Mistakes()
    {
        CheckPoses("poses", table.Poses, _moves.Poses);
        CheckPoses("posesChild", table.PosesChild, _moves.PosesChild);
        CheckStance("umbrella", _moves.Umbrella);
        CheckStance("umbrellaChild", _moves.UmbrellaChild);
        CheckClips("clips", _moves.Clips);
        CheckClips("clipsChild", _moves.ClipsChild);
        foreach ((BodyPart part, float[] place) in _moves.CutOuts) CheckSquare($"cutOuts.{part}", place);
        foreach ((string thing, float[] place) in _moves.Things)
        {
            CheckSquare($"things.{thing}", place);
            if (!parts.Has(thing, "things")) Add($"things.{thing}", $"there is no part '{thing}'");
        }
        foreach (string clip in _moves.Everybody)
        {
            bool isForAll = _moves.Clips.ContainsKey(clip) && _moves.ClipsChild.ContainsKey(clip);
            if (!isForAll) Add("everybody", $"clip '{clip}' is missing for adults or children");
        }
        foreach ((string id, string clip) in _moves.Own) CheckOwn(id, clip);
        foreach ((string id, string colour) in _moves.Umbrellas)
        {
            if (table.Find(id) is null) Add($"umbrellas.{id}", "there is no person with this id");
            if (!table.Colours.ContainsKey(colour)) Add($"umbrellas.{id}", $"there is no colour '{colour}'");
        }
        return _mistakes;
    }

    private void CheckPoses(string where, Dictionary<Pose, Dictionary<BodyPart, float[]>> simple, Dictionary<Pose, PoseFrame> others)
    {
        foreach (Pose pose in Enum.GetValues<Pose>())
        {
            if (simple.ContainsKey(pose) == others.ContainsKey(pose)) Add($"{where}.{pose}", "must be in exactly one of the two files");
        }
        _file = "people.json"; // this file has the simple poses
        foreach ((Pose pose, Dictionary<BodyPart, float[]> places) in simple)
        {
            foreach (BodyPart part in s_straight)
            {
                if (!places.ContainsKey(part)) Add($"{where}.{pose}.{part}", "is missing");
            }
            CheckStance($"{where}.{pose}", new PoseFrame { Parts = places });
        }
        _file = "moves.json";
        foreach ((Pose pose, PoseFrame poseFrame) in others) CheckStance($"{where}.{pose}", poseFrame);
    }

    private void CheckClips(string where, Dictionary<string, PoseFrame[]> clips)
    {
        foreach ((string name, PoseFrame[] frames) in clips)
        {
            if (frames.Length == 0) Add($"{where}.{name}", "has no frames");
            for (int i = 0; i < frames.Length; i++) CheckStance($"{where}.{name}[{i}]", frames[i]);
        }
    }

    private void CheckStance(string where, PoseFrame poseFrame)
    {
        foreach ((BodyPart part, float[] place) in poseFrame.Parts)
        {
            if (place.Length != 3) Add($"{where}.{part}", "needs three numbers: x, y, angle");
            bool isDrawn = s_straight.Contains(part) || part == BodyPart.HeadTurned || _moves.CutOuts.ContainsKey(part);
            if (!isDrawn && !poseFrame.Things.ContainsKey(part)) Add($"{where}.{part}", "has no picture");
        }
        foreach ((BodyPart part, string thing) in poseFrame.Things)
        {
            if (!poseFrame.Parts.ContainsKey(part)) Add($"{where}.things.{part}", "has no position");
            if (!_moves.Things.ContainsKey(thing)) Add($"{where}.things.{part}", $"there is no thing '{thing}'");
        }
    }

    private void CheckOwn(string id, string clip)
    {
        if (table.Find(id) is not { } person) Add($"own.{id}", "there is no person with this id");
        else if (!(person.IsChild ? _moves.ClipsChild : _moves.Clips).ContainsKey(clip)) Add($"own.{id}", $"there is no clip '{clip}'");
    }

    private void CheckSquare(string where, float[] place)
    {
        if (place.Length != 4) Add(where, "needs four numbers: x, y, width, height");
    }

    private void Add(string where, string mistake) => _mistakes.Add($"{_file}, {where}: {mistake}");
}
