using System.Numerics;

namespace actor;

/// <summary>Shows one of the village in the world: she stands and breathes, walks, or is busy. Where she goes is for others to say.</summary>
public sealed class PersonFigure(People people, string id) : Component, IFigure
{
    private const float StepSeconds = 0.13f;

    // At this pace a foot on the ground moves back just as fast as she goes on.
    private const float UsualPace = 2.4f;
    private const float SlowestPace = 0.1f;

    private const float BusySeconds = 0.5f;
    private const float BreathSeconds = 2;
    private const float BreathHeight = 0.5f;

    private static readonly Pose[] Walk = [Pose.Step1, Pose.Pass1, Pose.Step2, Pose.Pass2];

    // Where each part lies on the sheet.
    private static readonly Dictionary<BodyPart, Rect> CutOuts = new()
    {
        [BodyPart.Head] = new(6, 8, 41, 49),
        [BodyPart.Body] = new(54, 13, 23, 39),
        [BodyPart.FrontArm] = new(87, 3, 15, 28),
        [BodyPart.BackArm] = new(107, 3, 15, 28),
        [BodyPart.FrontLeg] = new(87, 34, 15, 27),
        [BodyPart.BackLeg] = new(107, 34, 15, 27),
    };

    private readonly Figure _figure = new();
    private readonly Sprite _shadow = new() { Layer = Layer.Ground, Order = 1 };
    private Dictionary<Pose, Dictionary<BodyPart, float[]>> _poses = [];
    private float _breath;
    private float _steps;
    private float _walkShare;
    private float _busy;
    private float _busyShare;
    private float _seatShare;

    public float Pace { get; set; }
    public bool LooksRight { get => _figure.IsMirrored; set => _figure.IsMirrored = value; }
    public bool IsActing { get; set; }
    public bool IsSeated { get; set; }
    public float Height { get; private set; }

    public event Action? Stepped;

    // Who hurries takes quicker steps, and longer ones.
    private float Haste => MathF.Max(1, MathF.Sqrt(Pace / UsualPace));

    /// <summary>Shows this person from now on, in her usual clothes.</summary>
    public void Show(string id)
    {
        _figure.Limbs.Clear();
        if (people.Find(id) is not { } person)
        {
            _shadow.Picture = people.Sheet(id); // a flower stands in for her
            return;
        }
        _shadow.Picture = Stage.Pictures.Get("people/shadow");
        _figure.Object.LocalScale = new Vector2(person.Size);
        Height = (person.IsChild ? 80 : 100) * person.Size / Thing.DrawingUnits;
        _poses = person.IsChild ? people.Table.PosesChild : people.Table.Poses;
        Wear(people.Sheet(id));
    }

    /// <summary>Dresses her in what is drawn on this sheet.</summary>
    public void Wear(Picture sheet)
    {
        _figure.Limbs.Clear();
        foreach (BodyPart part in people.Table.DrawOrder) _figure.Limbs.Add(new Limb(sheet.Part(CutOuts[part])));
        PlaceLimbs();
    }

    protected override void OnCreate()
    {
        SceneObject body = Object.AddChild("figure");
        body.Add(_shadow);
        body.Add(_figure);
        _breath = Stage.Chance.Range(0, BreathSeconds); // a crowd that breathes as one looks eerie
        Show(id);
    }

    protected override void OnUpdate()
    {
        float seconds = Stage.DeltaSeconds;
        _breath = (_breath + seconds) % BreathSeconds;
        _busy = _busyShare > 0 ? (_busy + seconds) % BusySeconds : 0;
        Step(seconds);
        _walkShare = Blend(_walkShare, Pace > SlowestPace, seconds);
        _busyShare = Blend(_busyShare, IsActing, seconds);
        _seatShare = Blend(_seatShare, IsSeated, seconds);
        PlaceLimbs();
    }

    /// <summary>From one way to hold herself into another she needs as long as for a step.</summary>
    private static float Blend(float share, bool isWanted, float seconds) =>
        Math.Clamp(share + (isWanted ? seconds : -seconds) / StepSeconds, 0, 1);

    /// <summary>A foot comes down in every second pose, and when she comes to rest.</summary>
    private void Step(float seconds)
    {
        int before = (int)_steps;
        _steps = _walkShare > 0 ? (_steps + seconds / StepSeconds * Haste) % Walk.Length : 0;
        if ((int)_steps != before && (int)_steps % 2 == 0) Stepped.Tell(Stage.Log);
    }

    private void PlaceLimbs()
    {
        for (int i = 0; i < _figure.Limbs.Count; i++) Place(_figure.Limbs[i], people.Table.DrawOrder[i]);
    }

    private void Place(Limb limb, BodyPart part)
    {
        Vector3 place = Vector3.Lerp(Resting(part), Walking(part), _walkShare);
        if (_busyShare > 0) place = Vector3.Lerp(place, Busy(part), _busyShare);
        limb.Position = new Vector2(place.X, place.Y) / Thing.DrawingUnits;
        limb.Angle = place.Z;
    }

    private Vector3 Resting(BodyPart part)
    {
        bool isMovedByBreath = part is BodyPart.Head or BodyPart.FrontArm or BodyPart.BackArm;
        return Vector3.Lerp(In(Pose.Stand, part), In(Pose.Sit, part), _seatShare) + new Vector3(0, isMovedByBreath ? BreathHeight * Swing(_breath / BreathSeconds) : 0, 0);
    }

    private Vector3 Walking(BodyPart part)
    {
        int step = (int)_steps;
        return Vector3.Lerp(In(Walk[step], part), In(Walk[(step + 1) % Walk.Length], part), _steps - step);
    }

    private Vector3 Busy(BodyPart part) => Vector3.Lerp(In(Pose.Busy1, part), In(Pose.Busy2, part), Swing(_busy / BusySeconds));

    /// <summary>From 0 to 1 and softly back again.</summary>
    private static float Swing(float share) => 0.5f - 0.5f * MathF.Cos(share * MathF.Tau);

    /// <summary>Middle and angle of a part, in drawing units and degrees.</summary>
    private Vector3 In(Pose pose, BodyPart part) => new(_poses[pose][part]);
}
