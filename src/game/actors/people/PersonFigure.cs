using System.Numerics;

namespace actor;

/// <summary>
/// Shows one of the village in the world: he stands and breathes, walks, works, sits or sleeps, or plays a clip. Where he goes
/// is for others to say, and what he does with himself when nobody wants anything for his <see cref="Pastime"/>.
/// </summary>
public sealed class PersonFigure(People people, string id) : Component, IFigure
{
    private const float StepSeconds = 0.13f;

    // At this pace a foot on the ground moves back just as fast as he goes on.
    private const float UsualPace = 2.4f;
    private const float SlowestPace = 0.1f;

    private const float BusySeconds = 0.5f;
    private const float BreathSeconds = 2, SleepersBreathSeconds = 2.8f;
    private const float BreathHeight = 0.5f;
    private const float LyingHeight = 2.6f;

    private static readonly Pose[] s_walk = [Pose.Step1, Pose.Pass1, Pose.Step2, Pose.Pass2];

    // Whoever sleeps is tapped wherever he lies.
    private static readonly Shape s_bed = new Shape.Box(4, 2.4f, Middle: new Vector2(0, 1.4f));

    private readonly Figure _figure = new();
    private readonly Sprite _shadow = new() { Layer = Layer.Ground, Order = 1 };
    private PaperDoll _clothes = null!;
    private PaperDoll? _nextClothes;
    private bool _isSeen;
    private Puppet _puppet = null!;
    private Mimic _mimic = null!;
    private Stance? _doing;
    private Stance[] _clip = [];
    private float _clipSeconds;
    private float _height;
    private float _breath;
    private float _steps;
    private float _busy;

    public float Pace { get; set; }
    public bool LooksRight { get => _figure.IsMirrored; set => _figure.IsMirrored = value; }
    public bool IsActing { get; set; }
    public Posture Posture { get; set; }
    public float Height => Posture == Posture.Sleep ? LyingHeight : _height;

    public Person Person => _clothes.Person;

    /// <summary>Whether it rains on him. Nearly everybody has an umbrella.</summary>
    public bool IsInRain { get; set; }

    /// <summary>Whose umbrella he has with him, if it is not his own.</summary>
    public string? BorrowedUmbrella { get; set; }
    public bool IsUnderUmbrella => _puppet.Doll != _clothes;

    /// <summary>Where he carries something that hangs down, from his feet.</summary>
    public Vector2 Hand => _puppet.Hand * new Vector2(LooksRight ? -1 : 1, 1) * Person.Size;

    /// <summary>What his face shows as long as he has no other use for it.</summary>
    public Face Face { get; set; }

    /// <summary>
    /// A clip of <c>moves.json</c> that he plays once: null when it is over, or to break it off. It begins as soon as all of it
    /// can be seen. Whoever walks or works has no time for it.
    /// </summary>
    public string? Clip
    {
        get;
        set => (field, _clip, _clipSeconds) = (value, value is null ? [] : _clothes.Moves.Clips[value], 0);
    }

    /// <summary>He only stands there, with nothing in his hands.</summary>
    public bool IsIdle => IsRunning && Pace <= SlowestPace && !IsActing && Posture == Posture.Stand && Clip is null
        && !IsUnderUmbrella && BorrowedUmbrella is null;

    /// <summary>He is so high in the air.</summary>
    public float Lift { set => _figure.Lift = value; }

    public event Action? Stepped;

    // Who hurries takes quicker steps, and longer ones.
    private float Haste => MathF.Max(1, MathF.Sqrt(Pace / UsualPace));

    /// <summary>Shows this person from now on, in his usual clothes or in one of his looks.</summary>
    public void Show(string id)
    {
        IsEnabled = people.Find(id) is not null;
        if (people.Doll(id) is { } doll) Wear(doll);
        else
        {
            _figure.Limbs.Clear();
            _shadow.Picture = people.Icon(id); // a flower stands in for him
        }
    }

    /// <summary>
    /// Shows whoever this is, dressed like this. Who changes before all eyes keeps his old clothes until the new ones are drawn: he
    /// would be gone for a moment.
    /// </summary>
    public void Wear(PaperDoll doll)
    {
        bool canWait = _isSeen && doll.Person.Id == Person.Id;
        if (canWait && !_puppet.CanShow(_doing!, doll)) _nextClothes = doll;
        else Become(doll);
    }

    /// <summary>Another letter of what he says has been written: his mouth moves.</summary>
    public void Speak() => _mimic.Speak();

    protected override void OnCreate()
    {
        SceneObject body = Object.AddChild("figure");
        body.Add(_shadow);
        body.Add(_figure);
        _mimic = new Mimic(Stage);
        _breath = Stage.Whims.Range(0f, 1); // a crowd that breathes as one looks eerie
        Show(id);
    }

    protected override void OnUpdate()
    {
        float seconds = Stage.DeltaSeconds;
        _breath = (_breath + seconds / (Posture == Posture.Sleep ? SleepersBreathSeconds : BreathSeconds)) % 1;
        if (_nextClothes is { } next && (!_isSeen || _puppet.CanShow(_doing!, next))) Become(next);
        _isSeen = true;
        TakeUmbrella();
        if (Pace > SlowestPace) Walk(seconds);
        else
        {
            SetFootDown();
            if (IsActing) Work(seconds);
            else if (Clip is null || !Play(seconds)) Rest();
        }
    }

    // Bodies are lent to one after the other.
    protected override void OnDisable() => (Clip, Face, IsInRain, Lift, _isSeen) = (null, Face.Normal, false, 0, false);

    private void Become(PaperDoll doll)
    {
        _nextClothes = null;
        (_clothes, _puppet, _doing) = (doll, new Puppet(_figure) { Doll = doll }, null);
        _figure.Object.LocalScale = new Vector2(doll.Person.Size);
        _height = (doll.Person.IsChild ? 80 : 100) * doll.Person.Size / Thing.DrawingUnits;
        Rest();
    }

    /// <summary>He opens it as soon as it can be seen, and has no hand for it when he sleeps.</summary>
    private void TakeUmbrella()
    {
        PaperDoll? umbrella = !IsInRain || Posture == Posture.Sleep ? null
            : BorrowedUmbrella is { } owner ? _clothes.UnderUmbrellaOf(owner)
            : _clothes.UnderUmbrella;
        PaperDoll wanted = umbrella ?? _clothes;
        if (wanted == _puppet.Doll) return;

        Stance standing = _clothes.Moves.In(Pose.Stand, hasUmbrella: umbrella is not null);
        if (_puppet.CanShow(standing, wanted)) _puppet.Doll = wanted;
    }

    private void Walk(float seconds)
    {
        Clip = null;
        int before = (int)_steps;
        _steps = (_steps + seconds / StepSeconds * Haste) % s_walk.Length;
        int step = (int)_steps;
        Begin(In(Pose.Step1));
        Hold(In(s_walk[step]), In(s_walk[(step + 1) % s_walk.Length]), _steps - step);
        if (step != before && step % 2 == 0) Stepped.Tell(Stage.Log); // in every second pose a foot comes down
    }

    /// <summary>And once more when he comes to rest.</summary>
    private void SetFootDown()
    {
        bool isInTheAir = _steps >= 1;
        _steps = 0;
        if (isInTheAir) Stepped.Tell(Stage.Log);
    }

    private void Work(float seconds)
    {
        Clip = null;
        _busy = (_busy + seconds / BusySeconds) % 1;
        Begin(In(Pose.Busy1));
        Hold(In(Pose.Busy1), In(Pose.Busy2), Swing(_busy));
    }

    /// <summary>False when it is over, and as long as it is being drawn.</summary>
    private bool Play(float seconds)
    {
        if (_doing != _clip[0] && !CanShow(_clip)) return false;

        Begin(_clip[0]);
        _clipSeconds += seconds;
        float left = _clipSeconds;
        Stance from = In(Pose.Stand);
        foreach (Stance frame in _clip)
        {
            if (left < frame.Move + frame.Stay)
            {
                Hold(from, frame, Swing(MathF.Min(1, left / frame.Move) / 2));
                return true;
            }
            left -= frame.Move + frame.Stay;
            from = frame;
        }
        Clip = null;
        return false;
    }

    private void Rest()
    {
        Pose pose = Posture switch
        {
            Posture.Stand => Pose.Stand,
            Posture.SitFront => Pose.SitFront,
            Posture.SitSide => Pose.SitSide,
            Posture.SitTable => Pose.SitTable,
            Posture.Sleep => Pose.Sleep1,
            _ => throw new ArgumentOutOfRangeException(nameof(Posture), Posture, null),
        };
        if (_doing != In(pose) && !CanShow(In(pose))) pose = Pose.Stand;

        bool sleeps = pose == Pose.Sleep1;
        Begin(In(pose), isOnFurniture: pose != Pose.Stand);
        Hold(In(pose), In(sleeps ? Pose.Sleep2 : pose), Swing(_breath), sleeps ? 0 : BreathHeight * Swing(_breath));
    }

    private void Begin(Stance doing, bool isOnFurniture = false)
    {
        if (doing == _doing) return;

        _doing = doing;
        _puppet.Glide();
        _shadow.Picture = isOnFurniture ? null : Stage.Pictures.Get("people/shadow");
        _figure.TouchShape = isOnFurniture && Posture == Posture.Sleep ? s_bed : null;
    }

    private void Hold(Stance from, Stance to, float share, float breath = 0)
    {
        _puppet.Face = _mimic.Enliven(to.Face != Face.Normal ? to.Face : Face);
        _puppet.Hold(from, to, share, breath);
    }

    private bool CanShow(params ReadOnlySpan<Stance> stances)
    {
        bool canShow = true;
        foreach (Stance stance in stances) canShow &= _puppet.CanShow(stance, _puppet.Doll); // also after a no: all are to be drawn
        return canShow;
    }

    private Stance In(Pose pose) => _clothes.Moves.In(pose, IsUnderUmbrella);

    /// <summary>From 0 to 1 and softly back again.</summary>
    private static float Swing(float share) => 0.5f - 0.5f * MathF.Cos(share * MathF.Tau);
}
