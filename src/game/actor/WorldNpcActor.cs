using System.Numerics;
using core;
using dialog;
using environment;
using pawn;
using time;

namespace actor;

/// <summary>
/// A villager in the running game. He follows his schedule in all places, but has a body only where the player can see him. See
/// <see cref="NpcScheduleRunner"/> for schedules and <see cref="Encounter"/> for conversations.
/// </summary>
public sealed class WorldNpcActor : IActor
{
    private readonly NPCData _data;
    private readonly PawnPool _pawns;
    private readonly NpcScheduleRunner _scheduleRunner;
    private readonly Encounter _encounter;
    private Vector2 _position;
    private FaceDirection _facing;

    internal WorldNpcActor(NPCData data, PawnPool pawns, StandingSpotFinder spotFinder)
    {
        _data = data;
        _pawns = pawns;
        _scheduleRunner = new NpcScheduleRunner(this, spotFinder);
        _encounter = new Encounter(this);
    }

    public ActorData Data => _data;
    public string Name => _data.Name;
    public SceneData? Scene { get; private set; }
    public SceneObject? SceneObject => Body?.Object;
    public ILocomotion? Locomotion => Body?.Locomotion;

    /// <summary>Whether the villager is on his way somewhere and doesn't stop for a conversation.</summary>
    public bool IsWalking => _scheduleRunner.IsWalking;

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

    /// <summary>
    /// Place where the villager waits for the player regardless of his schedule, or null. See <see cref="WaitingVillager"/>.
    /// </summary>
    internal SceneData? WaitingPlace { get; set; }

    /// <summary>Whether the villager waits for the player in the current place.</summary>
    internal bool IsWaiting => WaitingPlace is not null && WaitingPlace == GLOBAL.CurrentScene;

    internal ActorObject? Body { get; private set; }
    internal Whereabouts Goal => _scheduleRunner.Goal;
    internal bool IsVisible => Scene == GLOBAL.CurrentScene && !SystemLocator.ActorSystem.AreVillagersHidden;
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
        if (Body is not null || !IsVisible) return;

        Body = _pawns.Get(this);
        Body.Locomotion.Position = _position;
        Body.Locomotion.FaceDirection = _facing;
        _encounter.Begin(Body);
    }

    public void Despawn()
    {
        if (Body is null) return;

        // A walk goes on from there without the body.
        _position = Position;
        _facing = FaceDirection;
        Body.Release();
        Body = null;
    }

    public void RegisterChoiceWhenTalk(params DialogChoiceSet.Choice[] choices) => _encounter.Add(choices);

    /// <inheritdoc cref="Encounter.HandleDrop"/>
    internal void HandleDrop(ITouchable dropped) => _encounter.HandleDrop(dropped);

    internal void UpdateVisibility()
    {
        if (IsVisible) Spawn();
        else Despawn();
        _encounter.UpdateBubble();
    }

    /// <summary>Moves the villager to where today's schedule puts him now.</summary>
    internal void StartTodaySchedule() => _scheduleRunner.Start(_data.GetSchedule(Date.Now.GetWeekday()));

    /// <summary>Removes the villager from all places until his schedule starts again.</summary>
    internal void StopSchedule()
    {
        Despawn();
        Scene = null;
        _scheduleRunner.Stop();
    }

    /// <inheritdoc cref="NpcScheduleRunner.Stay"/>
    internal void Stay(Posture? posture) => _scheduleRunner.Stay(posture);

    internal void OnTimeChanged() => _scheduleRunner.OnTimeChanged();

    /// <summary>Called at each fixed update. Advances the villager's walk, or keeps him standing.</summary>
    internal void UpdateWalk(bool isPaused)
    {
        if (isPaused) _scheduleRunner.Pause();
        else _scheduleRunner.Walk(Stage.FixedSeconds);
        Body?.Animation.Posture = _scheduleRunner.Posture;
    }
}
