namespace actor;

/// <summary>Figure of Eni the goose in the world: stands, waddles, honks or sleeps. On a chair, she stands.</summary>
public sealed class GooseFigure : Component, IFigure
{
    private const float StepSeconds = 0.16f;

    // In world units.
    private const float StandingHeight = 34 / WorldDrawable.DrawingUnits;
    private const float SeatHeight = 17 / WorldDrawable.DrawingUnits;

    private readonly Sprite _sprite = new();
    private Picture[] _walk = [];
    private Picture? _standing;
    private Picture? _honking;
    private Picture? _sleeping;
    private float _walkPhase;

    public float WalkSpeed { get; set; }
    public bool LooksRight { get => _sprite.IsMirrored; set => _sprite.IsMirrored = value; }
    public bool IsWorking { get; set; }
    public Posture Posture { get; set { field = value; UpdateLift(); } }
    public float Height => StandingHeight;

    /// <summary>Height above the ground, for example on a lap.</summary>
    public float Lift { get; set { field = value; UpdateLift(); } }

    public event Action? Stepped;

    protected override void OnCreate()
    {
        _standing = Stage.Pictures.Get("places/outdoor/eni-stand");
        _honking = Stage.Pictures.Get("places/outdoor/eni-honk");
        _sleeping = Stage.Pictures.Get("places/outdoor/eni-sleep");
        _walk = [Stage.Pictures.Get("places/outdoor/eni-walk-1"), Stage.Pictures.Get("places/outdoor/eni-walk-2")];
        Object.Add(_sprite);
    }

    protected override void OnUpdate()
    {
        if (WalkSpeed > 0) Waddle();
        else if (IsWorking) _sprite.Picture = _honking;
        else _sprite.Picture = Posture == Posture.Sleep ? _sleeping : _standing;
    }

    // The body is pooled: reset it for its next borrower.
    protected override void OnDisable() => Lift = 0;

    // Called at once, or the goose would be on the ground for a frame.
    private void UpdateLift() => _sprite.Lift = Lift + (Posture is Posture.Stand or Posture.Sleep ? 0 : SeatHeight);

    private void Waddle()
    {
        int previousStep = (int)_walkPhase;
        _walkPhase = (_walkPhase + Stage.DeltaSeconds / StepSeconds) % _walk.Length;
        int step = (int)_walkPhase;
        _sprite.Picture = _walk[step];
        if (step != previousStep) Stepped.RaiseSafely(Stage.Log);
    }
}
