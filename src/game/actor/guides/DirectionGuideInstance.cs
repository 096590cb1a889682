using System.Numerics;
using core;
using cutscene;
using environment;
using time;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// Guides the player to a place, door by door, and optionally to a point or a character there. A <see cref="WaypointPin"/> marks
/// the next target.
/// </summary>
public sealed class DirectionGuideInstance(UITheme theme) : PooledComponent, ITouchable
{
    // Position of the pin relative to a villager's feet, in world units: over his head and his speech bubble.
    private static readonly Vector2 s_overHead = new(0, 5.2f);

    // In world units: distance at which the player character can use the target, and radius of the touch area around the pin.
    private const float StopDistance = 1, TouchRadius = 0.8f;

    private const string ClockIcon = "<sprite=9>";

    private readonly List<SceneData> _route = [];
    private readonly WaypointPin _pin = new(theme);
    private IActor? _followed;
    private SceneData? _destinationScene;
    private Vector2? _destinationPoint;
    private Vector2 _targetPoint;
    private Vector2 _gateOffset;
    private bool _releaseOnArrival;
    private float _arrivalDistance;
    private Action? _arrivalAction;
    private string _label = "";

    /// <summary>
    /// The next place on the way to a destination elsewhere, or null if that can't be reached now. Has no meaning after arrival.
    /// </summary>
    public SceneData? Current { get; private set; }

    /// <summary>The destination, or null if it can't be reached now.</summary>
    public SceneData? Goal => _destinationScene is { } place && (place == GLOBAL.CurrentScene || Current is not null) ? place : null;

    /// <summary>Text that says why the destination is closed now, or null if it isn't.</summary>
    public string? ClosedText => Goal is null && _destinationScene is { } place ? SceneGate.GetClosedText(place) : null;

    /// <summary>Position of the target in the current place, or null if no pin is visible.</summary>
    public Vector2? TargetPosition
    {
        get
        {
            if (!Object.IsActive || !CanShow) return null;

            return _followed is { } actor && actor.Scene == GLOBAL.CurrentScene ? actor.Position : _targetPoint;
        }
    }

    /// <summary>Whether another guide is active. This one is then hidden, but keeps its route up to date.</summary>
    public bool IsWaiting
    {
        get;
        internal set
        {
            if (field == value) return;

            field = value;
            UpdateRoute();
        }
    }

    /// <summary>Whether the guide is also visible during cutscenes.</summary>
    public bool ShowOnCutscene { get; set; }

    private bool CanShow => !Stage.Canvases.HasOpenScreen && (ShowOnCutscene || !GLOBAL.IsScenePlaying);

    private bool HasArrived =>
        _releaseOnArrival && GLOBAL.CurrentScene == _destinationScene
        && _destinationPoint is { } point && Vector2.Distance(GLOBAL.Player.Position, point) < _arrivalDistance;

    /// <summary>Text with the opening time if the destination is closed, or null. Cutscenes ignore opening hours.</summary>
    private string? OpeningHour =>
        !GLOBAL.IsScenePlaying && _destinationScene?.schedule is { } schedule && !schedule.IsOpenNow(out TimeSchedule.Entry hours)
            ? $"{ClockIcon} {hours.open}"
            : null;

    internal void Execute(
        SceneData? scene, Vector2? point, bool releaseOnArrival, float arrivalDistance, Action? arrivalAction, string label)
    {
        _destinationScene = scene;
        _destinationPoint = point;
        _releaseOnArrival = releaseOnArrival;
        _arrivalDistance = arrivalDistance;
        _arrivalAction = arrivalAction;
        _label = label;
        GameEvents.SceneChanging += OnSceneChanging;
        GameEvents.SceneChanged += UpdateRoute;
        GameEvents.DayStarted += UpdateRoute; // the player may wake up elsewhere
        GameEvents.TimeChanged += OnTimeChanged;
        SystemLocator.CutsceneSystem.CutsceneEnded += UpdateRoute; // a cutscene may open closed doors
        UpdateRoute();
    }

    /// <summary>Guides the player to a character, wherever he goes.</summary>
    internal void Execute(IActor actor, string label)
    {
        _followed = actor;
        SceneData place = actor.Scene ?? GLOBAL.CurrentScene;
        Execute(place, actor.Position, releaseOnArrival: false, arrivalDistance: 0, arrivalAction: null, label);
    }

    protected internal override void OnRelease()
    {
        GameEvents.SceneChanging -= OnSceneChanging;
        GameEvents.SceneChanged -= UpdateRoute;
        GameEvents.DayStarted -= UpdateRoute;
        GameEvents.TimeChanged -= OnTimeChanged;
        SystemLocator.CutsceneSystem.CutsceneEnded -= UpdateRoute;
        _followed = null;
        _arrivalAction = null;
        IsWaiting = ShowOnCutscene = false;
        base.OnRelease();
    }

    /// <summary>
    /// A tap on the pin counts as a tap on its target. During cutscenes this works only for doors, because a cutscene may depend
    /// on how the player character walks.
    /// </summary>
    public bool OnTouch(in Touch touch)
    {
        bool canUse = _pin.IsShown && SystemLocator.InputService.Enabled
            && (!GLOBAL.IsScenePlaying || GLOBAL.CurrentScene != _destinationScene);
        if (touch.Kind != TouchKind.Click || !canUse) return false;

        WalkToTarget();
        return true;
    }

    /// <summary>Sends the player character to the target: through the next door, to a character or to a point.</summary>
    public void WalkToTarget()
    {
        if (!Object.IsActive) return;

        if (GLOBAL.CurrentScene != _destinationScene) SystemLocator.EnvironmentSystem.GetGate(Current!)?.Interact();
        else if (_followed?.SceneObject?.Get<pawn.EventHandler>() is { } events) events.Click();
        else GLOBAL.Player.WalkTo(_targetPoint, onArrive: null, stopDistance: StopDistance);
    }

    internal void AvoidPin(FreeSpaceFinder freeSpace)
    {
        if (Object.IsActive && _pin.IsShown) _pin.AvoidPin(freeSpace);
    }

    /// <summary>
    /// Updates the route from the current place. The guide does this by itself, except when a cutscene has changed the place.
    /// </summary>
    internal void UpdateRoute()
    {
        // Another listener of the same event may have released this guide already.
        if (!IsInUse) return;

        if (_followed is { } actor)
        {
            _destinationScene = actor.Scene;
            _destinationPoint = actor.Position + s_overHead;
        }
        _gateOffset = default;
        _pin.Label = OpeningHour ?? _label;

        if (GLOBAL.CurrentScene != _destinationScene) SetTarget(FindNextGate());
        else if (_releaseOnArrival && _destinationPoint is null) Release();
        else SetTarget(_destinationPoint);
    }

    protected override void OnCreate()
    {
        Object.Add(new Canvas { Order = CanvasOrders.Guide, TakesFocus = false, Children = [_pin] });
        // Just above the ground, so that characters and objects behind the pin are tapped first.
        Object.Add(new Sprite { Layer = Layer.Ground, Order = int.MinValue + 1, TouchShape = new Shape.Circle(TouchRadius) });
    }

    protected override void OnUpdate()
    {
        if (HasArrived) Arrive();
        else Show();
    }

    private void OnSceneChanging(SceneData target) => Object.IsActive = false;

    /// <summary>Updates the route each game minute, since doors open and close, and villagers move.</summary>
    private void OnTimeChanged()
    {
        if (!GLOBAL.App.IsInFlow) UpdateRoute();
    }

    /// <summary>Whether the place opens only after the player character has slept, so she can't wait at its door.</summary>
    private static bool OpensTomorrow(SceneData place) => place.HasClosed || (!place.IsOpenNow && Time.Now.IsBefore(Time._6AM));

    private Vector2? FindNextGate()
    {
        if (_destinationScene is not { } goal) return null; // the followed villager is nowhere

        // Cutscenes open the doors on their routes.
        if (GLOBAL.IsScenePlaying) SystemLocator.EnvironmentSystem.FindRoute(GLOBAL.CurrentScene, goal, _route);
        else SystemLocator.EnvironmentSystem.FindOpenRoute(GLOBAL.CurrentScene, goal, _route);
        Current = _route.Count > 1 && (GLOBAL.IsScenePlaying || !OpensTomorrow(goal)) ? _route[1] : null;
        SceneGate? gate = Current is null ? null : SystemLocator.EnvironmentSystem.GetGate(Current);
        _gateOffset = gate?.PinPosition ?? default;
        return gate?.Object.Position2D;
    }

    /// <summary>Points at a position. Null hides the pin.</summary>
    private void SetTarget(Vector2? point)
    {
        Object.IsActive = point is not null && !IsWaiting;
        _targetPoint = point ?? default;
        if (Object.IsActive) Show(); // avoids a frame at the old position
    }

    // Releases the guide first, because the callback may need one itself.
    private void Arrive()
    {
        Action? arrivalAction = _arrivalAction;
        Release();
        arrivalAction.RaiseSafely(Stage.Log);
    }

    private void Show()
    {
        if (_followed is { } actor && actor.Scene == GLOBAL.CurrentScene && actor.Scene == _destinationScene)
        {
            _targetPoint = actor.Position + s_overHead;
        }
        _pin.IsVisible = CanShow;
        _pin.UpdatePosition(_targetPoint, _gateOffset);
    }
}
