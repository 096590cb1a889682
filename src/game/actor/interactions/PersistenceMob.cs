using System.Numerics;
using audio;
using core;
using dialog;
using environment;
using pawn;
using rules;

namespace actor;

/// <summary>
/// A background character without a schedule and without saved state. It exists while its place is loaded, takes a step or turns
/// around now and then, and looks at the player character when she is near. It can be talked to if it has a dialogue.
/// </summary>
internal sealed class PersistenceMob(ActorObject body, PlaceMob mob) : Component, ITalkTarget
{
    private const float StrollSpeed = 40;
    private const float StepSeconds = 0.6f;
    private const float MinPauseSeconds = 1.5f, MaxPauseSeconds = 5;

    // Largest distance from the authored position, in world units.
    private const float MaxDistance = 0.8f;

    private float _secondsLeft;

    public ActorObject? Body => IsDestroyed ? null : body;
    public ActorRenderData Look => new(GLOBAL.PersonPictures, mob.look);
    public string? RefusalReason => mob.talk?.HasPlayable() == true ? null : "cannot interact";

    /// <summary>Whether the authored conditions for its presence are met.</summary>
    public bool IsPresent => mob.when.AllHold();

    private TalkInteraction Interaction => field ??= new TalkInteraction(this);

    public static void Add(Scene scene, PlaceMob mob)
    {
        SceneObject sceneObject = scene.Add(mob.talk?.Name ?? mob.look);
        sceneObject.Position = new Vector3(mob.at, 0) / WorldDrawable.DrawingUnits;
        var body = new ActorObject(GLOBAL.PersonPictures, SystemLocator.EnvironmentSystem.FindPath, look: mob.look);
        sceneObject.Add(body);
        SystemLocator.ActorSystem.RegisterMob(sceneObject.Add(new PersistenceMob(body, mob)));
    }

    public void Talk()
    {
        mob.sound.PlaySound();
        mob.talk?.Play(actor: null, DialogMark.NONE, Interaction.Release, Look);
    }

    protected override void OnCreate()
    {
        if (mob.talk is not null) // otherwise a tap on it is a tap on the ground
        {
            Interaction.Begin(body);
            body.Events.OnDrop += _ => body.Events.Click(); // a mob accepts no items, so a drop counts as a click
        }
        body.Locomotion.Speed = StrollSpeed;
        Object.Add(new VillagerUpdater(UpdateMovement));
    }

    private void UpdateMovement(bool isPaused)
    {
        if (isPaused) body.Locomotion.Move(Vector2.Zero);
        else if (body.Events.IsPlayerNear) body.Locomotion.FaceToward(GLOBAL.Player.Position);
        else Idle();
    }

    private void Idle()
    {
        _secondsLeft -= Stage.FixedSeconds;
        if (_secondsLeft > 0) return;

        Locomotion locomotion = body.Locomotion;
        bool hasStepped = locomotion.Velocity != Vector2.Zero;
        bool isStep = !hasStepped && Stage.Random.Range(0, 2) == 0;
        _secondsLeft = isStep ? StepSeconds : Stage.Random.Range(MinPauseSeconds, MaxPauseSeconds);
        if (isStep) locomotion.Move(NextStep());
        else if (hasStepped) locomotion.Stop();
        else locomotion.FaceDirection = locomotion.FaceDirection.Opposite();
    }

    /// <summary>One step ahead, or back towards the authored position if that is too far away.</summary>
    private Vector2 NextStep()
    {
        float offset = body.Locomotion.Position.X - mob.at.X / WorldDrawable.DrawingUnits;
        return MathF.Abs(offset) < MaxDistance ? body.Locomotion.FaceDirection.ToVector() : new Vector2(-MathF.Sign(offset), 0);
    }
}
