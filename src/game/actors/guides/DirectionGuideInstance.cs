using System.Numerics;
using core;
using cutscene;
using environment;
using time;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// Leads her to a place, from door to door, and then perhaps to a point in it. What she is to find next has a pin over it;
/// as long as it lies beyond the edge of the screen, the pin waits there and points at it.
/// </summary>
public sealed class DirectionGuideInstance(Kit kit) : PooledComponent, ITouchable
{
    // How far from the edges of the screen the pin waits: over her things at hand, and so near the sides that she finds
    // the way out of a street when she goes to it.
    private static readonly Edges s_margins = new(100, -100, 100, 232);

    // Over somebody's head, and over the bubble with which he calls her.
    private static readonly Vector2 s_overHead = new(0, 5.2f);

    // So near to what she is to find she can use it.
    private const float StopDistance = 1;

    // In the world, around the middle of the pin: where it is tapped, and where it would hide a bubble or words.
    private const float TouchRadius = 0.8f, HidingRadius = 0.5f;

    // On the screen, from the middle of her face to the pin or its label.
    private const float FaceRadius = 54;

    // How clear it becomes over the face of somebody else: she may need it as long as he stands there.
    private const float OverFace = 0.5f;

    private const float FadeSeconds = 0.2f;

    private readonly List<SceneData> _route = [];
    private readonly GuidePin _pin = new(kit);
    private readonly Clearing _clearing = new(kit.Stage);
    private IActor? _whom;
    private SceneData? _destinationScene;
    private Vector2? _destinationPoint;
    private Vector2 _aimPoint;
    private Vector2 _overGate;
    private bool _releaseOnArrival;
    private float _arrivalDistance;
    private Action? _arrivalAction;
    private string _label = "";

    /// <summary>The next place on her way.</summary>
    public SceneData? Current { get; private set; }

    /// <summary>The place to which it leads, or null when no way leads there now.</summary>
    public SceneData? Goal => _destinationScene is { } place && (place == GLOBAL.CurrentScene || Current is not null) ? place : null;

    /// <summary>What the sign on its door says when no way leads there now, or null.</summary>
    public string? Refusal => Goal is null && _destinationScene is { } place ? SceneGate.SignOf(place) : null;

    /// <summary>The foot of what it points at, where she is, or null.</summary>
    public Vector2? Marked => !Object.IsActive || !CanBeSeen ? null
        : _whom is { } he && he.Scene == GLOBAL.CurrentScene ? he.Position
        : _aimPoint;

    /// <summary>Where it is seen, in the world, or null.</summary>
    public Rect? Pin => Object.IsActive && _pin is { IsVisible: true, Opacity: > 0 } ? Middle : null;

    /// <summary>Another one leads her. It knows its way all the same, and is not seen.</summary>
    public bool Waits
    {
        get;
        internal set
        {
            if (field == value) return;

            field = value;
            FindWay();
        }
    }

    /// <summary>Whether she is led during a scene of her story, too.</summary>
    public bool ShowOnCutscene { get; set; }

    private bool CanBeSeen =>
        !Stage.Canvases.TakeFocus && (ShowOnCutscene || !GLOBAL.IsScenePlaying);

    private Rect Middle => new Rect(Object.Foot, default).Inset(-HidingRadius);

    private bool HasArrived =>
        _releaseOnArrival && GLOBAL.CurrentScene == _destinationScene
        && _destinationPoint is { } point && Vector2.Distance(GLOBAL.Player.Position, point) < _arrivalDistance;

    internal void Execute(
        SceneData? scene, Vector2? point, bool releaseOnArrival, float arrivalDistance, Action? arrivalAction, string label)
    {
        (_destinationScene, _destinationPoint, _label) = (scene, point, label);
        (_releaseOnArrival, _arrivalDistance, _arrivalAction) = (releaseOnArrival, arrivalDistance, arrivalAction);
        GameEvents.SceneChanging += OnSceneChanging;
        GameEvents.SceneChanged += FindWay;
        GameEvents.DayStarted += FindWay; // she may wake up somewhere else
        GameEvents.TimeChanged += LookAgain;
        SystemLocator.CutsceneSystem.CutsceneEnded += FindWay; // which has opened doors that are closed to her now
        FindWay();
    }

    /// <summary>Leads her to somebody, wherever he goes.</summary>
    internal void Execute(IActor whom, string label)
    {
        _whom = whom;
        Execute(whom.Scene ?? GLOBAL.CurrentScene, whom.Position, releaseOnArrival: false, arrivalDistance: 0, null, label);
    }

    protected internal override void OnRelease()
    {
        GameEvents.SceneChanging -= OnSceneChanging;
        GameEvents.SceneChanged -= FindWay;
        GameEvents.DayStarted -= FindWay;
        GameEvents.TimeChanged -= LookAgain;
        SystemLocator.CutsceneSystem.CutsceneEnded -= FindWay;
        (_whom, _arrivalAction) = (null, null);
        Waits = ShowOnCutscene = false;
        base.OnRelease();
    }

    /// <summary>
    /// Whoever taps the pin means what it marks. In a scene only the doors are for that: there it may matter how she walks.
    /// </summary>
    public bool OnTouch(in Touch touch)
    {
        bool isMeant = _pin.IsVisible && _pin.Opacity > 0 && SystemLocator.InputService.Enabled
            && (!GLOBAL.IsScenePlaying || GLOBAL.CurrentScene != _destinationScene);
        if (touch.Kind != TouchKind.Click || !isMeant) return false;

        Go();
        return true;
    }

    /// <summary>She goes where it points: through the next door, to whom she is to meet, or to what she is to find.</summary>
    public void Go()
    {
        if (!Object.IsActive) return;

        if (GLOBAL.CurrentScene != _destinationScene) SystemLocator.EnvironmentSystem.GetGate(Current!)?.Interact();
        else if (_whom?.SceneObject?.Get<pawn.EventHandler>() is { } he) he.Click();
        else GLOBAL.Player.WalkTo(_aimPoint, onArrive: null, stopDistance: StopDistance);
    }

    protected override void OnCreate()
    {
        Object.Add(new Canvas { Order = CanvasOrders.Guide, TakesFocus = false, Children = [_pin] });
        // Just above the ground: whoever or whatever stands behind the pin is tapped first.
        Object.Add(new Sprite { Layer = Layer.Ground, Order = int.MinValue + 1, TouchShape = new Shape.Circle(TouchRadius) });
    }

    protected override void OnUpdate()
    {
        if (HasArrived)
        {
            Arrive();
            return;
        }
        if (_whom is { } he && he.Scene == GLOBAL.CurrentScene && he.Scene == _destinationScene) _aimPoint = he.Position + s_overHead;
        Show();
    }

    private void OnSceneChanging(SceneData target) => Object.IsActive = false;

    /// <summary>Leads her on from where she is now. Only a change of place within a scene has to be told.</summary>
    internal void FindWay()
    {
        if (!IsOut) return; // whoever has sent her here may have heard of it first, and needs no guide any more
        if (_whom is { } he) (_destinationScene, _destinationPoint) = (he.Scene, he.Position + s_overHead);
        _overGate = default;
        _pin.Label = OpeningHour ?? _label;

        if (GLOBAL.CurrentScene != _destinationScene) AimAt(FindNextGate());
        else if (_destinationPoint is not null) AimAt(_destinationPoint);
        else if (_releaseOnArrival) Release();
        else AimAt(null);
    }

    /// <summary>Ways open and close, and people go about.</summary>
    private void LookAgain()
    {
        if (!GLOBAL.App.IsInFlow) FindWay();
    }

    /// <summary>She would stand before a closed door until then. Null when it is open, and a scene opens it for her.</summary>
    private string? OpeningHour =>
        !GLOBAL.IsScenePlaying && _destinationScene?.schedule is { } plan && !plan.IsOpenNow(out TimeSchedule.Entry hours)
            ? $"<sprite=9> {hours.open}"
            : null;

    /// <summary>Before a door that opens today she can wait. Not so after midnight: it opens when she has slept.</summary>
    private static bool IsShutTonight(SceneData place) => place.HasClosed || (!place.IsOpenNow && Time.Now.IsBefore(Time._6AM));

    private Vector2? FindNextGate()
    {
        if (_destinationScene is not { } goal) return null; // he has gone to where nobody can follow

        // A scene opens the doors through which it leads her.
        if (GLOBAL.IsScenePlaying) SystemLocator.EnvironmentSystem.FindRoute(GLOBAL.CurrentScene, goal, _route);
        else SystemLocator.EnvironmentSystem.FindOpenRoute(GLOBAL.CurrentScene, goal, _route);
        Current = _route.Count > 1 && (GLOBAL.IsScenePlaying || !IsShutTonight(goal)) ? _route[1] : null;
        SceneGate? gate = Current is null ? null : SystemLocator.EnvironmentSystem.GetGate(Current);
        _overGate = gate?.PinPlace ?? default;
        return gate?.Object.Foot;
    }

    /// <summary>Nothing is shown while there is nothing to find.</summary>
    private void AimAt(Vector2? point)
    {
        Object.IsActive = point is not null && !Waits;
        _aimPoint = point ?? default;
        if (Object.IsActive) Show(); // now, or it is seen for a moment where the last one was
    }

    // Given back first: what happens now may need a guide itself.
    private void Arrive()
    {
        Action? arrivalAction = _arrivalAction;
        Release();
        arrivalAction.Tell(Stage.Log);
    }

    private void Show()
    {
        bool isBeyondEdge = FindEdge(out Vector2 place);
        Vector2 over = Stage.Canvases.PointOver(place) - new Vector2(0, isBeyondEdge ? 0 : GuidePin.High);
        _pin.Shift = over with { Y = MathF.Min(over.Y, Stage.Canvases.Size.Y - GuidePin.High) };
        _pin.IsVisible = CanBeSeen;
        _pin.Shift += WayIntoView();
        Object.Position = new Vector3(Stage.World.PointAt(_pin.Shift * Stage.Canvases.PixelsPerUnit), 0); // there it is tapped
        _pin.FadeTo(IsInTheWay() ? 0 : SystemLocator.ActorSystem.HasFaceIn(Middle) ? OverFace : 1, FadeSeconds);
        _pin.Point(isBeyondEdge ? _aimPoint - GLOBAL.Player.Position : -Vector2.UnitY, Stage.Now);
    }

    /// <summary>Whoever stands at a door needs no pin there any more: it hides neither her face nor whoever waits beside her.</summary>
    private bool IsInTheWay()
    {
        Vector2 face = Stage.Canvases.PointOver(Faces.Over(GLOBAL.Player.Position).Middle);
        return _pin.Area.Inset(-FaceRadius).Contains(face)
            || GLOBAL.Player.SceneObject?.Get<ActionKey>()?.IsCalledFrom(Middle) == true;
    }

    /// <summary>Neither it nor its label lies on the clock, on her purse or on what she can do.</summary>
    private Vector2 WayIntoView()
    {
        _clearing.Clear();
        _clearing.KeepClearOfSigns();
        return _clearing.WayFrom(_pin.Area);
    }

    /// <summary>Where the way to what she is to find leaves the screen. False, and the thing itself, when she can see it.</summary>
    private bool FindEdge(out Vector2 place)
    {
        float unit = Stage.Canvases.PixelsPerUnit;
        Vector2 window = Stage.World.View.Window, player = GLOBAL.Player.Position;
        Vector2 low = Stage.World.PointAt(new Vector2(s_margins.Left * unit, window.Y - s_margins.Bottom * unit));
        Vector2 high = Stage.World.PointAt(new Vector2(window.X - s_margins.Right * unit, s_margins.Top * unit));
        place = _aimPoint + _overGate;
        // A place fills the screen from top to bottom, and rooms are left at their lowest edge.
        if (place.X > low.X && place.X < high.X) return false;

        if (player.Y < low.Y) low.Y = MathF.Min(player.Y, _aimPoint.Y) - 2; // down there her things make room for her
        // At the end of a street she is beyond the edge herself.
        Vector2 start = Vector2.Clamp(player, low + Vector2.One, high - Vector2.One);
        return MathUtil.ClampToRectEdge([low, low with { Y = high.Y }, high, high with { Y = low.Y }], start, _aimPoint, out place);
    }
}
