using System.Numerics;
using actor;
using core;
using rules;
using userInterface;

namespace environment;

/// <summary>
/// Makes something in a place usable: a bed, a door. Its object says by its touch shape where it is tapped. A small sign
/// bobs over it while she is near or points at it, so that she finds her way and the place keeps its looks. While she reads
/// or answers there is none.
/// </summary>
/// <param name="kit">Draws the sign.</param>
/// <param name="icon">What the sign shows.</param>
public sealed class WorldButton(Kit kit, string icon) : Component, ITouchable, IInvitation
{
    private const float NearDistance = 5;
    private const float FadeSeconds = 0.2f;
    private const float BobSeconds = 1.6f;
    private const float BobHeight = 6;
    private const float SignScale = 0.5f;

    // How clear the sign becomes over her face.
    private const float OverFace = 0.4f;

    private static readonly Vector2 s_middle = new(0, 0.5f);
    private static readonly Shape s_signShape = new Shape.Circle(0.6f, s_middle);

    private readonly Image _sign = new(kit.Piece("button-round"))
    {
        Opacity = 0,
        Pivot = Anchor.Bottom,
        IsTouchable = false,
        Children = [kit.IconOn("button-round", icon)],
    };

    // Beside the sign, which may hang at the edge of the screen, and as large as on a bubble.
    private readonly KeyCap _key = new(kit, $"{Keys.Act}")
    {
        Anchor = Anchor.BottomRight,
        X = 84,
        Y = -24,
        Scale = new Vector2(1 / SignScale),
        IsVisible = false,
    };

    private readonly Sprite _touchable = new() { Layer = Layer.Front, TouchShape = s_signShape };
    private readonly Clearing _clearing = new(kit.Stage);
    private readonly Sidestep _aside = new();
    private SceneObject _place = null!;
    private Trigger _surroundings = null!;
    private bool _isPointedAt;

    /// <summary>Where the sign floats, from the foot of the thing.</summary>
    public Vector2 SignPlace { get; init; }

    /// <summary>Whether she sees its sign from afar, too: she is told to use it.</summary>
    public bool IsSeenFromAfar { get; init; }

    /// <summary>Whether it invites her at all. Who taps a door that a scene keeps shut is told so, but no arrow sends her there.</summary>
    public bool HasSign { get; set; } = true;

    /// <summary>Degrees, clockwise: for an arrow that shows the way.</summary>
    public float IconAngle { init => _sign.Children[0].Angle = value; }

    /// <summary>
    /// Whether it sleeps while a scene of her story plays, also when she has her hands free in it: a bed does. A door may
    /// be her way on.
    /// </summary>
    public bool HideWhenCutscenePlay { get; init; }

    /// <summary>While this holds the action key is for somebody who stands right behind it.</summary>
    public Func<bool>? LeavesKey { get; init; }

    /// <summary>It sleeps until her story has written this down: Ibu's stove is out of gas at first.</summary>
    public FactValue? UnlockedBy { get; init; }

    /// <summary>What she reads when she taps it until then.</summary>
    public string WhileLocked { get; init; } = "";

    private bool IsLocked => UnlockedBy is { } fact && fact.Get() is not { Encounter: > 0 };

    // Nothing is under way in a picture of a single place.
    private bool IsAsleep => IsLocked || (HideWhenCutscenePlay
        ? GLOBAL.IsScenePlaying : GLOBAL.App?.IsBusy == true);

    // With a key to read on it, it hangs beside her.
    private bool IsOverFace =>
        !_key.IsVisible && GLOBAL.Player is { } she && Faces.Over(she.Position).Contains(_place.Foot + s_middle);

    private bool IsInviting => HasSign && !Stage.Canvases.TakeFocus && !IsAsleep;

    bool IInvitation.IsOpen => IsRunning && IsInviting && LeavesKey?.Invoke() != true && _surroundings.Inside.Count > 0;
    Vector2 IInvitation.Foot => Object.Foot;
    bool IInvitation.ShowsKey { set => _key.IsVisible = value; }

    /// <summary>She has tapped it.</summary>
    public event Action? OnClick;

    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isPointedAt = touch.Kind == TouchKind.Enter;
        if (touch.Kind != TouchKind.Click) return false;
        if (IsAsleep) return IsLocked && TellWhy();

        Click();
        return true;
    }

    void IInvitation.Accept() => Click();

    protected override void OnCreate()
    {
        _sign.Add(_key);
        _place = Object.AddChild("Sign");
        _place.LocalPosition = new Vector3(SignPlace, 0);
        _place.Add(new WorldCanvas { Children = [_sign] });
        _place.AddChild("Touch").Add(_touchable);
        _surroundings = _place.Add(new Trigger(new Shape.Circle(NearDistance, Middle: -SignPlace)) { Notices = BodyLayers.Player });
        _surroundings.Entered += InviteHer;
        _surroundings.Left += LetHerGo;
    }

    protected override void OnUpdate()
    {
        bool isWanted = (IsSeenFromAfar || _isPointedAt || _surroundings.Inside.Count > 0) && IsInviting;
        if (_sign.Opacity == 0) _aside.Forget();
        _sign.FadeTo(!isWanted ? 0 : IsOverFace ? OverFace : 1, FadeSeconds);
        _touchable.IsEnabled = _sign.Opacity > 0;
        _sign.Scale = new Vector2(SignScale * MathF.Min(1, _sign.Opacity / OverFace));
        if (_sign.Opacity == 0) return;

        Vector2 way = WayIntoView();
        float bob = BobHeight * MathF.Sin((float)(Stage.Now % BobSeconds / BobSeconds) * MathF.Tau);
        _sign.Shift = new Vector2(0, bob) + way;
        float scale = Stage.Canvases.PixelsPerUnit / Stage.World.View.PixelsPerUnit;
        _touchable.Object.LocalPosition = new Vector3(way.X, -way.Y, 0) * scale; // she taps what she sees
    }

    /// <summary>At the upper edge of the screen lie the clock, what she can do and her purse: it hangs beside them.</summary>
    private Vector2 WayIntoView()
    {
        if (SystemLocator.Get<UISystem>() is not { Signs: [_, ..] }) return Vector2.Zero;

        Vector2 size = _sign.Size * SignScale, foot = Stage.Canvases.PointOver(_place.Foot);
        var wished = new Rect(foot - Anchor.Bottom.Point * size, size);
        _clearing.Clear();
        _clearing.KeepClearOfSigns();
        Vector2 way = _clearing.WayFrom(wished), goal = way == Vector2.Zero && !_key.IsVisible ? way : WayPastHer(wished) - way;
        return way + _aside.Towards(goal, Stage.DeltaSeconds);
    }

    /// <summary>Below them it may hang before her face.</summary>
    private Vector2 WayPastHer(Rect wished)
    {
        _clearing.KeepClearOf(Faces.Over(GLOBAL.Player.Position));
        return _clearing.WayFrom(_key.IsVisible ? wished with { Width = wished.Width + _key.X * SignScale } : wished);
    }

    protected override void OnDisable()
    {
        _sign.Opacity = 0;
        _isPointedAt = false;
    }

    private bool TellWhy()
    {
        if (WhileLocked.Length == 0 || Approach.IsPlayerBusy || GLOBAL.IsScenePlaying) return false;

        Run(TalkingThing.Say(WhileLocked));
        return true;
    }

    private void Click() => OnClick.Tell(Stage.Log);
    private void InviteHer(Body her) => her.Object.Get<ActionKey>()?.Notice(this);
    private void LetHerGo(Body her) => her.Object.Get<ActionKey>()?.Forget(this);
}
