using System.Numerics;
using core;
using environment;
using pawn;
using time;

namespace actor;

/// <summary>
/// Makes a villager follow his schedule for the day. When an entry begins, he walks to its spot, through doors and other places
/// if necessary. His body walks in the current place; elsewhere, only his position changes.
/// </summary>
internal sealed class NpcScheduleRunner
{
    // Speed without a body, in world units per second. A body walks at Locomotion.DefaultSpeed.
    private const float WalkSpeed = 3;

    // Distances at which a point of the path, and its end, count as reached, in world units. Stepping exactly on each would look jerky.
    private const float MaxPointDistance = 0.1f;
    private const float MaxEndDistance = 0.065f;

    private readonly WorldNpcActor _villager;
    private readonly StandingSpotFinder _spotFinder;
    private readonly PathFoundCallback _addToPath;
    private readonly List<SceneData> _route = [];
    private readonly List<Vector2> _path = [];
    private ScheduleData? _schedule;
    private ScheduleEntry _entry;
    private int _routeIndex;
    private int _pathIndex;

    public NpcScheduleRunner(WorldNpcActor villager, StandingSpotFinder spotFinder)
    {
        _villager = villager;
        _spotFinder = spotFinder;
        _addToPath = _path.AddRange;
    }

    /// <summary>Where the villager stands, or will stand after his walk.</summary>
    public Whereabouts Goal { get; private set; }

    /// <summary>Whether the villager is on his way and has no time for a conversation. On his way home he has.</summary>
    public bool IsWalking => HasPath && Goal.Scene is not null;

    /// <summary>Current posture. A seated posture applies only after the villager has arrived.</summary>
    public Posture Posture => HasPath ? Posture.Stand : Goal.Posture;

    private bool HasPath => _pathIndex < _path.Count;

    /// <summary>
    /// Whether the villager is at home with the player character. He then stays up at bedtime, because he would visibly vanish.
    /// </summary>
    private bool IsHomeWithPlayer => _villager.IsVisible && _villager.Scene == GLOBAL.HusbandHomeActivity?.scene;

    /// <summary>Moves the villager at once to where the schedule puts him now.</summary>
    public void Start(ScheduleData? schedule)
    {
        Stop();
        _schedule = schedule;
        if (schedule is null) GameLog.Log($"{_villager.Name} no schedule");
        else
        {
            _entry = schedule.CurrentEntry(Time.Now);
            Goal = _spotFinder.FindSpot(_villager, _entry);
            Arrive();
        }
    }

    public void Stop()
    {
        _schedule = null;
        Goal = default;
        ClearPath();
    }

    /// <summary>
    /// Stops the villager where he is. Without a <paramref name="posture"/> he keeps his current one, unless a cutscene has moved
    /// him away from the seat that it needs.
    /// </summary>
    public void Stay(Posture? posture)
    {
        Posture currentPosture = _villager.Position == Goal.Position ? Posture : Posture.Stand;
        Goal = new Whereabouts(_villager.Scene, _villager.Position, _villager.FaceDirection, posture ?? currentPosture);
        ClearPath();
    }

    /// <summary>Called each game minute. Starts the next entry of the schedule when it is due.</summary>
    public void OnTimeChanged()
    {
        if (_schedule?.CurrentEntry(Time.Now) is not { } entry || entry == _entry) return;

        Whereabouts goal = _spotFinder.FindSpot(_villager, entry);
        if (goal.Scene is null && IsHomeWithPlayer) return;

        _entry = entry;
        Goal = goal;
        if (Goal.Scene is null) GoHome();
        else StartRoute();
    }

    /// <summary>Called at each fixed update, except while the villagers stand still.</summary>
    public void Walk(float seconds)
    {
        if (!HasPath) return;

        Vector2 offset = _path[_pathIndex] - _villager.Position;
        bool hasArrived = _villager.Locomotion is { } body ? MoveBody(body, offset) : MoveWithoutBody(offset, WalkSpeed * seconds);
        if (hasArrived && ++_pathIndex == _path.Count) EndLeg();
    }

    /// <summary>Makes the body stand still in the middle of a walk.</summary>
    public void Pause()
    {
        if (HasPath) _villager.Locomotion?.Move(Vector2.Zero);
    }

    private bool MoveBody(ILocomotion body, Vector2 offset)
    {
        float distance = offset.Length();
        if (distance <= (_pathIndex == _path.Count - 1 ? MaxEndDistance : MaxPointDistance)) return true;

        body.Move(offset / distance);
        return false;
    }

    private bool MoveWithoutBody(Vector2 offset, float step)
    {
        float distance = offset.Length();
        _villager.Position = distance <= step ? _path[_pathIndex] : _villager.Position + offset * (step / distance);
        return distance <= step;
    }

    private void StartRoute()
    {
        SystemLocator.EnvironmentSystem.FindRoute(_villager.Scene, Goal.Scene, _route);
        _routeIndex = 0;
        StartLeg();
    }

    /// <summary>Sends the villager home: at once, or by a walk out to the street or along it if the player sees him.</summary>
    private void GoHome()
    {
        _route.Clear();
        ExitShop();
        PlaceDoor? exit = _villager.IsVisible ? _villager.Scene!.doors.FirstOrDefault(static door => door.to.IsStreet) : null;
        if (exit is null || !FindPath(exit.Front / WorldDrawable.DrawingUnits)) Arrive();
        else _path.Add(exit.HiddenPosition / WorldDrawable.DrawingUnits);
    }

    /// <summary>If the player is in the street, lets a villager who works indoors come out of the door there.</summary>
    private void ExitShop()
    {
        SceneData street = GLOBAL.CurrentScene;
        if (!street.IsStreet || _villager.Scene is not { IsStreet: false } shop || street.DoorTo(shop) is not { } door) return;

        _villager.SetLocation(door.HiddenPosition / WorldDrawable.DrawingUnits, _villager.FaceDirection, street);
        _villager.UpdateVisibility();
    }

    /// <summary>Starts the walk through the villager's current place. Skips the place if it has no path grid yet.</summary>
    private void StartLeg()
    {
        SceneData? next = _routeIndex + 1 < _route.Count ? _route[_routeIndex + 1] : null;
        PlaceDoor? door = next is null ? null : _villager.Scene!.DoorTo(next);
        bool hasPathGrid = FindPath(door is null ? Goal.Position : door.Front / WorldDrawable.DrawingUnits);
        if (hasPathGrid && door is not null) _path.Add(door.HiddenPosition / WorldDrawable.DrawingUnits);
        _villager.UpdateVisibility();
        if (!hasPathGrid) EndLeg();
    }

    private bool FindPath(Vector2 target)
    {
        ClearPath();
        if (_villager.Scene is not { } here || SystemLocator.EnvironmentSystem.GetPathGrid(here) is not { } pathGrid) return false;

        pathGrid.FindPath(_villager.Position, target, _addToPath);
        // The path ends in the middle of a cell. Replace that point by the exact one.
        if (_path.Count > 0) _path.RemoveAt(_path.Count - 1);
        _path.Add(target);
        return true;
    }

    private void EndLeg()
    {
        if (_routeIndex + 1 >= _route.Count)
        {
            Arrive();
            return;
        }
        SceneData here = _route[_routeIndex++], next = _route[_routeIndex];
        _villager.SetLocation(next.DoorTo(here)!.HiddenPosition / WorldDrawable.DrawingUnits, _villager.FaceDirection, next);
        StartLeg();
    }

    private void Arrive()
    {
        ClearPath();
        _villager.SetLocation(Goal.Position, Goal.Facing, Goal.Scene);
        _villager.UpdateVisibility();
    }

    private void ClearPath()
    {
        _path.Clear();
        _pathIndex = 0;
    }
}
