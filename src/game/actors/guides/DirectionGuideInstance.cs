using System.Numerics;
using core;
using cutscene;
using environment;
using time;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// Leads her to a place, from door to door, and then perhaps to a point in it. What she is to find next has a <see cref="HangingPin"/>.
/// </summary>
public sealed class DirectionGuideInstance(Kit kit) : PooledComponent, ITouchable
{
    // Over somebody's head, and over the bubble with which he calls her.
    private static readonly Vector2 s_overHead = new(0, 5.2f);

    // So near to what she is to find she can use it.
    private const float StopDistance = 1;

    // Around the middle of the pin.
    private const float TouchRadius = 0.8f;

    private readonly List<SceneData> _route = [];
    private readonly HangingPin _pin = new(kit);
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
        bool isMeant = _pin.IsSeen && SystemLocator.InputService.Enabled
            && (!GLOBAL.IsScenePlaying || GLOBAL.CurrentScene != _destinationScene);
        if (touch.Kind != TouchKind.Click || !isMeant) return false;

        Go();
        return true;
    }

    internal void KeepClearOfPin(Clearing clearing)
    {
        if (Object.IsActive && _pin.IsSeen) _pin.KeepClear(clearing);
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
        if (HasArrived) Arrive();
        else Show();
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
        else if (_releaseOnArrival && _destinationPoint is null) Release();
        else AimAt(_destinationPoint);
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
        if (_whom is { } he && he.Scene == GLOBAL.CurrentScene && he.Scene == _destinationScene) _aimPoint = he.Position + s_overHead;
        _pin.IsVisible = CanBeSeen;
        _pin.HangOver(_aimPoint, _overGate);
    }
}
