using System.Numerics;
using core;
using environment;
using pawn;
using time;

namespace actor;

/// <summary>
/// Lets a villager live by his plan of the day. When the hour has come he sets out for his next spot, from place to place
/// and through their doors. Where the player is, his body walks; elsewhere he gets on just as fast without one.
/// </summary>
internal sealed class NpcScheduleRunner
{
    // World units a second, without a body. With one he walks at Locomotion.UsualSpeed.
    private const float WalkSpeed = 3;

    // A jump onto each point of the way would make his walk jerk. Onto the last one he takes no more than a step.
    private const float NearEnough = 0.1f;
    private const float LastStep = 0.065f;

    private readonly WorldNpcActor _villager;
    private readonly StandingRoom _room;
    private readonly PathFoundCallback _takePath;
    private readonly List<SceneData> _route = [];
    private readonly List<Vector2> _path = [];
    private ScheduleData? _plan;
    private ScheduleEntry _entry;
    private int _leg;
    private int _next;

    public NpcScheduleRunner(WorldNpcActor villager, StandingRoom room)
    {
        _villager = villager;
        _room = room;
        _takePath = _path.AddRange;
    }

    /// <summary>Where he stands, or will when he has arrived.</summary>
    public Whereabouts Goal { get; private set; }

    /// <summary>He is on his way and has no time. Whoever is on his way home has.</summary>
    public bool IsWalking => IsOnHisWay && Goal.Scene is not null;

    /// <summary>What he does where he is: he may have arrived where there is a chair for him.</summary>
    public Posture Posture => IsOnHisWay ? Posture.Stand : Goal.Posture;

    private bool IsOnHisWay => _next < _path.Count;

    /// <summary>Nobody leaves the house to go to bed, or vanishes before her eyes: he stays up for as long as she is there.</summary>
    private bool IsUpWithHer => _villager.IsSeen && _villager.Scene == GLOBAL.HusbandAtHome?.scene;

    /// <summary>Puts him at once where he should be by now.</summary>
    public void Start(ScheduleData? plan)
    {
        Stop();
        _plan = plan;
        if (plan is null) GameLog.Log($"{_villager.Name} no schedule");
        else
        {
            _entry = plan.CurrentEntry(Time.Now);
            Goal = _room.For(_villager, _entry);
            Arrive();
        }
    }

    public void Stop()
    {
        _plan = null;
        Goal = default;
        Halt();
    }

    /// <summary>
    /// He goes no further. If a scene has put him here, the chair that he had is elsewhere: then he sits only if
    /// <paramref name="posture"/> says so.
    /// </summary>
    public void Stay(Posture? posture)
    {
        Posture usual = _villager.Position == Goal.Position ? Posture : Posture.Stand;
        Goal = new Whereabouts(_villager.Scene, _villager.Position, _villager.FaceDirection, posture ?? usual);
        Halt();
    }

    /// <summary>A minute has passed: he may have to go.</summary>
    public void OnTimeChanged()
    {
        if (_plan?.CurrentEntry(Time.Now) is not { } entry || entry == _entry) return;

        Whereabouts goal = _room.For(_villager, entry);
        if (goal.Scene is null && IsUpWithHer) return;

        (_entry, Goal) = (entry, goal);
        if (Goal.Scene is null) GoHome();
        else SetOut();
    }

    /// <summary>Comes every 0.02 s while the village lives.</summary>
    public void Walk(float seconds)
    {
        if (!IsOnHisWay) return;

        Vector2 way = _path[_next] - _villager.Position;
        bool isThere = _villager.Locomotion is { } body ? Steer(body, way) : Glide(way, WalkSpeed * seconds);
        if (isThere && ++_next == _path.Count) EndLeg();
    }

    /// <summary>The village stands still, and he with it.</summary>
    public void Rest()
    {
        if (IsOnHisWay) _villager.Locomotion?.Move(Vector2.Zero);
    }

    private bool Steer(ILocomotion body, Vector2 way)
    {
        float distance = way.Length();
        if (distance <= (_next == _path.Count - 1 ? LastStep : NearEnough)) return true;

        body.Move(way / distance);
        return false;
    }

    private bool Glide(Vector2 way, float step)
    {
        float distance = way.Length();
        _villager.Position = distance <= step ? _path[_next] : _villager.Position + way * (step / distance);
        return distance <= step;
    }

    private void SetOut()
    {
        SystemLocator.EnvironmentSystem.FindRoute(_villager.Scene, Goal.Scene, _route);
        _leg = 0;
        WalkOn();
    }

    /// <summary>Only before the player's eyes he has to walk: out to the street, or along it. Everywhere else he is home at once.</summary>
    private void GoHome()
    {
        _route.Clear();
        LockUp();
        PlaceDoor? exit = _villager.IsSeen ? _villager.Scene!.doors.FirstOrDefault(static door => door.to.IsOutdoors) : null;
        if (exit is null || !FindWay(exit.Front / Thing.DrawingUnits)) Arrive();
        else _path.Add(exit.Beyond / Thing.DrawingUnits);
    }

    /// <summary>If she is in the street, she sees him come out of the door behind which he has worked.</summary>
    private void LockUp()
    {
        SceneData street = GLOBAL.CurrentScene;
        if (!street.IsOutdoors || _villager.Scene is not { IsOutdoors: false } shop || street.DoorTo(shop) is not { } door) return;

        _villager.SetLocation(door.Beyond / Thing.DrawingUnits, _villager.FaceDirection, street);
        _villager.ShowWhereSeen();
    }

    /// <summary>Takes up the way through the place where he is. Where there is no map yet he is through at once.</summary>
    private void WalkOn()
    {
        SceneData? next = _leg + 1 < _route.Count ? _route[_leg + 1] : null;
        PlaceDoor? door = next is null ? null : _villager.Scene!.DoorTo(next);
        bool hasMap = FindWay(door is null ? Goal.Position : door.Front / Thing.DrawingUnits);
        if (hasMap && door is not null) _path.Add(door.Beyond / Thing.DrawingUnits);
        _villager.ShowWhereSeen();
        if (!hasMap) EndLeg();
    }

    private bool FindWay(Vector2 target)
    {
        Halt();
        if (_villager.Scene is not { } here || SystemLocator.EnvironmentSystem.GetPathGrid(here) is not { } paths) return false;

        paths.FindPath(_villager.Position, target, _takePath);
        if (_path.Count > 0) _path.RemoveAt(_path.Count - 1); // the way ends in the middle of a cell, and his spot lies beside that
        _path.Add(target);
        return true;
    }

    private void EndLeg()
    {
        if (_leg + 1 >= _route.Count)
        {
            Arrive();
            return;
        }
        SceneData here = _route[_leg++], next = _route[_leg];
        _villager.SetLocation(next.DoorTo(here)!.Beyond / Thing.DrawingUnits, _villager.FaceDirection, next);
        WalkOn();
    }

    private void Arrive()
    {
        Halt();
        _villager.SetLocation(Goal.Position, Goal.Facing, Goal.Scene);
        _villager.ShowWhereSeen();
    }

    private void Halt()
    {
        _path.Clear();
        _next = 0;
    }
}
