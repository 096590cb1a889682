using System.Numerics;

namespace actor;

/// <summary>
/// Animates the figure of a person in the world, who stands, walks, works, sits, sleeps or plays a clip. Other components move
/// the figure, and <see cref="IdleBehaviour"/> chooses its idle clips.
/// </summary>
public sealed class PersonFigure(PersonPictures personPictures, string id) : Component, IFigure
{
    private const float StepSeconds = 0.13f;

    // In world units per second. At AnimationSpeed, the feet don't slide over the ground.
    private const float AnimationSpeed = 2.4f, MinWalkSpeed = 0.1f;

    private const float WorkCycleSeconds = 0.5f;
    private const float BreathSeconds = 2, SleepBreathSeconds = 2.8f;

    // Height by which breathing lifts the head, in drawing units.
    private const float BreathHeight = 0.5f;

    // Height of a figure of usual size, in drawing units, and of a sleeping one, in world units.
    private const float AdultHeight = 100, ChildHeight = 80;
    private const float SleepingHeight = 2.6f;

    private static readonly Pose[] s_walk = [Pose.Step1, Pose.Pass1, Pose.Step2, Pose.Pass2];

    // Touch area of a sleeping figure, which covers the whole body.
    private static readonly Shape s_sleepTouchShape = new Shape.Box(4, 2.4f, Center: new Vector2(0, 1.4f));

    private readonly Figure _figure = new();
    private readonly Sprite _shadow = new() { Layer = Layer.Ground, Order = 1 };
    private PaperDoll _doll = null!;

    // The figure in new clothes, whose pictures aren't drawn yet. Null if there are none.
    private PaperDoll? _nextDoll;

    // Whether the player has seen the figure since it was last hidden.
    private bool _wasSeen;

    private PaperDollAnimator _dollAnimator = null!;
    private FaceAnimator _faceAnimator = null!;

    // First frame of the current animation.
    private PoseFrame? _firstFrame;
    private PoseFrame[] _clip = [];
    private float _clipSeconds;
    private float _height;
    private float _breathProgress;
    private float _walkPhase;
    private float _workProgress;

    public float WalkSpeed { get; set; }
    public bool LooksRight { get => _figure.IsMirrored; set => _figure.IsMirrored = value; }
    public bool IsWorking { get; set; }
    public Posture Posture { get; set; }
    public float Height => Posture == Posture.Sleep ? SleepingHeight : _height;

    public Person Person => _doll.Person;

    /// <summary>Whether it rains on the figure. The figure then opens its umbrella, if it has one.</summary>
    public bool IsInRain { get; set; }

    /// <summary>Key of the character whose umbrella the figure carries, or null if it isn't a borrowed one.</summary>
    public string? BorrowedUmbrella { get; set; }
    public bool IsUnderUmbrella => _dollAnimator.Doll != _doll;

    /// <summary>Position of the hand that holds hanging items, relative to the feet.</summary>
    public Vector2 HandPosition => _dollAnimator.HandPosition * new Vector2(LooksRight ? -1 : 1, 1) * Person.Size;

    /// <summary>Face to show unless the current animation needs another one.</summary>
    public Face Face { get; set; }

    /// <summary>
    /// Name of a clip in <c>moves.json</c>, which plays once. Null when it has ended; set null to stop it. It starts as soon as
    /// all its pictures are drawn. Walking and working end it.
    /// </summary>
    public string? Clip
    {
        get;
        set
        {
            field = value;
            _clip = value is null ? [] : _doll.Animations.Clips[value];
            _clipSeconds = 0;
        }
    }

    /// <summary>Whether the figure just stands there, with nothing in its hands.</summary>
    public bool IsIdle => IsRunning && WalkSpeed <= MinWalkSpeed && !IsWorking && Posture == Posture.Stand && Clip is null
        && !IsUnderUmbrella && BorrowedUmbrella is null;

    /// <summary>Height above the ground.</summary>
    public float Lift { set => _figure.Lift = value; }

    public event Action? Stepped;

    // A faster figure takes both quicker and longer steps.
    private float StepRate => MathF.Max(1, MathF.Sqrt(WalkSpeed / AnimationSpeed));

    /// <summary>Shows this person from now on. The id can include another look, as in <c>azril:libur</c>.</summary>
    public void Show(string id)
    {
        IsEnabled = personPictures.Find(id) is not null;
        if (personPictures.Doll(id) is { } doll) Wear(doll);
        else
        {
            _figure.Limbs.Clear();
            _shadow.Picture = personPictures.Icon(id); // shown in place of a missing figure
        }
    }

    /// <summary>
    /// Shows the figure in these clothes. If the person is visible and only changes clothes, the old ones stay until the new ones
    /// are drawn. Otherwise the figure would vanish for a moment.
    /// </summary>
    public void Wear(PaperDoll doll)
    {
        bool canWait = _wasSeen && doll.Person.Id == Person.Id;
        if (canWait && !_dollAnimator.CanShow(_firstFrame!, doll)) _nextDoll = doll;
        else SetDoll(doll);
    }

    /// <summary>Moves the mouth. Called for each new letter of the character's text.</summary>
    public void Speak() => _faceAnimator.Speak();

    protected override void OnCreate()
    {
        SceneObject body = Object.AddChild("figure");
        body.Add(_shadow);
        body.Add(_figure);
        _faceAnimator = new FaceAnimator(Stage);
        _breathProgress = Stage.CosmeticRandom.Range(0f, 1); // so that a crowd isn't in step
        Show(id);
    }

    protected override void OnUpdate()
    {
        float seconds = Stage.DeltaSeconds;
        _breathProgress = (_breathProgress + seconds / (Posture == Posture.Sleep ? SleepBreathSeconds : BreathSeconds)) % 1;
        if (_nextDoll is { } next && (!_wasSeen || _dollAnimator.CanShow(_firstFrame!, next))) SetDoll(next);
        _wasSeen = true;
        UpdateUmbrella();
        if (WalkSpeed > MinWalkSpeed) Walk(seconds);
        else
        {
            FinishStep();
            if (IsWorking) Work(seconds);
            else if (Clip is null || !PlayClip(seconds)) ShowPosture();
        }
    }

    // The body is pooled: reset it for its next borrower. AnimationHandler resets speed, work and posture.
    protected override void OnDisable()
    {
        Clip = null;
        Face = Face.Normal;
        IsInRain = false;
        Lift = 0;
        _wasSeen = false;
    }

    private void SetDoll(PaperDoll doll)
    {
        _nextDoll = null;
        _doll = doll;
        _dollAnimator = new PaperDollAnimator(_figure) { Doll = doll };
        _firstFrame = null;
        _figure.Object.LocalScale = new Vector2(doll.Person.Size);
        _height = (doll.Person.IsChild ? ChildHeight : AdultHeight) * doll.Person.Size / WorldDrawable.DrawingUnits;
        ShowPosture();
    }

    /// <summary>Opens or closes the umbrella as soon as its pictures are drawn.</summary>
    private void UpdateUmbrella()
    {
        PaperDoll? dollWithUmbrella = FindDollWithUmbrella();
        PaperDoll targetDoll = dollWithUmbrella ?? _doll;
        if (targetDoll == _dollAnimator.Doll) return;

        PoseFrame standing = _doll.Animations.FrameOf(Pose.Stand, hasUmbrella: dollWithUmbrella is not null);
        if (_dollAnimator.CanShow(standing, targetDoll)) _dollAnimator.Doll = targetDoll;
    }

    /// <summary>The figure with an open umbrella, or null if it needs none or has none.</summary>
    private PaperDoll? FindDollWithUmbrella()
    {
        if (!IsInRain || Posture == Posture.Sleep) return null;

        return BorrowedUmbrella is { } owner ? _doll.WithUmbrellaOf(owner) : _doll.WithOwnUmbrella;
    }

    private void Walk(float seconds)
    {
        Clip = null;
        int previousStep = (int)_walkPhase;
        _walkPhase = (_walkPhase + seconds / StepSeconds * StepRate) % s_walk.Length;
        int step = (int)_walkPhase;
        BeginAnimation(FrameOf(Pose.Step1));
        Animate(FrameOf(s_walk[step]), FrameOf(s_walk[(step + 1) % s_walk.Length]), _walkPhase - step);
        if (step != previousStep && step % 2 == 0) Stepped.RaiseSafely(Stage.Log); // in every second pose a foot lands
    }

    /// <summary>Puts a raised foot down with a footstep when the figure stops.</summary>
    private void FinishStep()
    {
        bool isFootRaised = (int)_walkPhase % 2 == 1; // in the poses between two footsteps
        _walkPhase = 0;
        if (isFootRaised) Stepped.RaiseSafely(Stage.Log);
    }

    private void Work(float seconds)
    {
        Clip = null;
        _workProgress = (_workProgress + seconds / WorkCycleSeconds) % 1;
        BeginAnimation(FrameOf(Pose.Busy1));
        Animate(FrameOf(Pose.Busy1), FrameOf(Pose.Busy2), Swing(_workProgress));
    }

    /// <summary>Advances the clip. Returns false if it has ended, or is still being drawn.</summary>
    private bool PlayClip(float seconds)
    {
        if (_firstFrame != _clip[0] && !CanShow(_clip)) return false;

        BeginAnimation(_clip[0]);
        _clipSeconds += seconds;
        float secondsIntoFrame = _clipSeconds;
        PoseFrame from = FrameOf(Pose.Stand);
        foreach (PoseFrame frame in _clip)
        {
            if (secondsIntoFrame < frame.Move + frame.Stay)
            {
                Animate(from, frame, Swing(MathF.Min(1, secondsIntoFrame / frame.Move) / 2));
                return true;
            }
            secondsIntoFrame -= frame.Move + frame.Stay;
            from = frame;
        }
        Clip = null;
        return false;
    }

    private void ShowPosture()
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
        if (_firstFrame != FrameOf(pose) && !CanShow(FrameOf(pose))) pose = Pose.Stand;

        float breath = Swing(_breathProgress);
        BeginAnimation(FrameOf(pose), isOnFurniture: pose != Pose.Stand);
        if (pose == Pose.Sleep1) Animate(FrameOf(Pose.Sleep1), FrameOf(Pose.Sleep2), breath);
        else Animate(FrameOf(pose), FrameOf(pose), progress: 1, BreathHeight * breath);
    }

    private void BeginAnimation(PoseFrame poseFrame, bool isOnFurniture = false)
    {
        if (poseFrame == _firstFrame) return;

        _firstFrame = poseFrame;
        _dollAnimator.BeginTransition();
        _shadow.Picture = isOnFurniture ? null : Stage.Pictures.Get("people/shadow");
        _figure.TouchShape = isOnFurniture && Posture == Posture.Sleep ? s_sleepTouchShape : null;
    }

    private void Animate(PoseFrame from, PoseFrame to, float progress, float breath = 0)
    {
        _dollAnimator.Face = _faceAnimator.Animate(to.Face != Face.Normal ? to.Face : Face);
        _dollAnimator.Interpolate(from, to, progress, breath);
    }

    private bool CanShow(params ReadOnlySpan<PoseFrame> poseFrames)
    {
        bool canShow = true;
        // No early exit: each call requests the pictures of its frame.
        foreach (PoseFrame poseFrame in poseFrames) canShow &= _dollAnimator.CanShow(poseFrame, _dollAnimator.Doll);
        return canShow;
    }

    private PoseFrame FrameOf(Pose pose) => _doll.Animations.FrameOf(pose, IsUnderUmbrella);

    /// <summary>Eases from 0 to 1 and back while <paramref name="progress"/> goes from 0 to 1.</summary>
    private static float Swing(float progress) => 0.5f - 0.5f * MathF.Cos(progress * MathF.Tau);
}
