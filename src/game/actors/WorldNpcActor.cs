using System.Numerics;
using core;
using dialog;
using environment;
using pawn;
using time;

namespace actor;

/// <summary>
/// A villager in the running game. He has his day wherever she is, and a body only while she could see him. How that day
/// goes is told in <see cref="NpcScheduleRunner"/>, what he does when the player comes to him in <see cref="Encounter"/>.
/// </summary>
public sealed class WorldNpcActor : IActor
{
    private readonly NPCData _data;
    private readonly PawnPool _pawns;
    private readonly NpcScheduleRunner _day;
    private readonly Encounter _encounter;
    private Vector2 _position;
    private FaceDirection _facing;

    internal WorldNpcActor(NPCData data, PawnPool pawns, StandingRoom room)
    {
        (_data, _pawns) = (data, pawns);
        _day = new NpcScheduleRunner(this, room);
        _encounter = new Encounter(this);
    }

    public ActorData Data => _data;
    public string Name => _data.Name;
    public SceneData? Scene { get; private set; }
    public SceneObject? SceneObject => Body?.Object;
    public ILocomotion? Locomotion => Body?.Locomotion;

    /// <summary>He is on his way somewhere and will not stop for a talk.</summary>
    public bool IsWalking => _day.IsWalking;

    public Vector2 Position
    {
        get => Locomotion?.Position ?? _position;
        set
        {
            _position = value;
            Locomotion?.Position = value;
        }
    }

    public FaceDirection FaceDirection
    {
        get => Locomotion?.FaceDirection ?? _facing;
        set
        {
            _facing = value;
            Locomotion?.FaceDirection = value;
        }
    }

    /// <summary>Where he waits for her, whatever the plan of his day: see <see cref="WaitingVillager"/>.</summary>
    internal SceneData? WaitsAt { get; set; }

    /// <summary>That is where she is.</summary>
    internal bool IsWaiting => WaitsAt is not null && WaitsAt == GLOBAL.CurrentScene;

    internal ActorObject? Body { get; private set; }
    internal Whereabouts Goal => _day.Goal;
    internal bool IsSeen => Scene == GLOBAL.CurrentScene && !SystemLocator.ActorSystem.AreVillagersAway;
    internal List<IItemReceiver> ItemReceivers => _encounter.Receivers;

    public void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene)
    {
        Scene = scene;
        if (scene is null) return;

        Position = position;
        FaceDirection = facing;
    }

    public void Spawn()
    {
        if (Body is not null || !IsSeen) return;

        Body = _pawns.Get(this);
        Body.Locomotion.Position = _position;
        Body.Locomotion.FaceDirection = _facing;
        _encounter.Begin(Body);
    }

    public void Despawn()
    {
        if (Body is null) return;

        (_position, _facing) = (Position, FaceDirection); // he may be in the middle of a walk, which goes on
        Body.Release();
        Body = null;
    }

    public void RegisterChoiceWhenTalk(params DialogChoiceSet.Choice[] choices) => _encounter.Add(choices);

    /// <inheritdoc cref="Encounter.Take"/>
    internal void Take(ITouchable dropped) => _encounter.Take(dropped);

    internal void ShowWhereSeen()
    {
        if (IsSeen) Spawn();
        else Despawn();
        _encounter.ShowMood();
    }

    /// <summary>Puts him where he should be at this hour of today.</summary>
    internal void StartTodaySchedule() => _day.Start(_data.GetSchedule(Date.Now.GetWeekday()));

    /// <summary>He is nowhere, and stays there.</summary>
    internal void StopSchedule()
    {
        Despawn();
        Scene = null;
        _day.Stop();
    }

    /// <inheritdoc cref="NpcScheduleRunner.Stay"/>
    internal void Stay(Posture? posture) => _day.Stay(posture);

    internal void OnTimeChanged() => _day.OnTimeChanged();

    /// <summary>Comes every 0.02 s.</summary>
    internal void LiveOn(bool isAtRest)
    {
        if (isAtRest) _day.Rest();
        else _day.Walk(Stage.FixedSeconds);
        Body?.Animation.Posture = _day.Posture;
    }
}
