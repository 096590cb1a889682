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
/// around now and then, looks at the player character when she is near, and can be talked to.
/// </summary>
internal sealed class PersistenceMob(ActorObject body, PlaceMob mob) : Component, ITalkTarget
{
    private const float StrollSpeed = 40;
    private const float StepSeconds = 0.6f;
    private const float ShortestRest = 1.5f, LongestRest = 5;

    // Largest distance from the authored position.
    private const float FarthestStep = 0.8f;

    private float _seconds;

    public ActorObject? Body => IsDestroyed ? null : body;
    public ActorRenderData Look => new(GLOBAL.PersonPictures, mob.look);
    public string? Refusal => mob.talk?.HasPlayable() == true ? null : "cannot interact";

    /// <summary>Whether the authored conditions for its presence are met.</summary>
    public bool IsPresent => mob.when.AllHold();

    private TalkInteraction Interaction => field ??= new TalkInteraction(this);

    public static void Add(Scene scene, PlaceMob mob)
    {
        SceneObject home = scene.Add(mob.talk?.Name ?? mob.look);
        home.Position = new Vector3(mob.at, 0) / WorldDrawable.DrawingUnits;
        ActorObject body = home.Add(new ActorObject(GLOBAL.PersonPictures, SystemLocator.EnvironmentSystem.FindPath, look: mob.look));
        SystemLocator.ActorSystem.RegisterMob(home.Add(new PersistenceMob(body, mob)));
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
            body.Events.OnDrop += _ => body.Events.Click(); // it accepts no items, so a drop counts as a click
        }
        body.Locomotion.Speed = StrollSpeed;
        Object.Add(new VillagerUpdater(LiveOn));
    }

    private void LiveOn(bool isAtRest)
    {
        if (isAtRest) body.Locomotion.Move(Vector2.Zero);
        else if (body.Events.IsPlayerNear) body.Locomotion.FaceToward(GLOBAL.Player.Position);
        else Idle();
    }

    private void Idle()
    {
        _seconds -= Stage.FixedSeconds;
        if (_seconds > 0) return;

        Locomotion walk = body.Locomotion;
        bool hasStepped = walk.Velocity != Vector2.Zero;
        bool isStep = !hasStepped && Stage.Random.Range(0, 2) == 0;
        _seconds = isStep ? StepSeconds : Stage.Random.Range(ShortestRest, LongestRest);
        if (isStep) walk.Move(NextStep());
        else if (hasStepped) walk.Stop();
        else walk.FaceDirection = walk.FaceDirection.Opposite();
    }

    /// <summary>One step ahead, or back towards the authored position if that is too far away.</summary>
    private Vector2 NextStep()
    {
        float strayed = body.Locomotion.Position.X - mob.at.X / WorldDrawable.DrawingUnits;
        return MathF.Abs(strayed) < FarthestStep ? body.Locomotion.FaceDirection.ToVector() : new Vector2(-MathF.Sign(strayed), 0);
    }
}
