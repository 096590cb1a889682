using System.Numerics;
using audio;
using core;
using dialog;
using environment;
using pawn;
using rules;

namespace actor;

/// <summary>
/// Somebody without a life of his own: he is where authors put him as long as that place is loaded, and no save knows him.
/// Now and then he takes a step or looks round. The player can talk with him, and is watched when she comes near.
/// </summary>
internal sealed class PersistenceMob(ActorObject body, PlaceMob mob) : Component, ITalker
{
    private const float StrollSpeed = 40;
    private const float StepSeconds = 0.6f;
    private const float ShortestRest = 1.5f, LongestRest = 5;

    // From where he was put.
    private const float FarthestStep = 0.8f;

    private float _seconds;

    public ActorObject? Body => IsDestroyed ? null : body;
    public ActorRenderData Look => new(GLOBAL.People, mob.look);
    public string? Refusal => mob.talk?.HasPlayable() == true ? null : "cannot interact";

    /// <summary>Whether her story has brought him here.</summary>
    public bool IsWelcome => mob.when.AllHold();

    private Approach Approach => field ??= new Approach(this);

    public static void Add(Scene scene, PlaceMob mob)
    {
        SceneObject home = scene.Add(mob.talk?.Name ?? mob.look);
        home.Position = new Vector3(mob.at, 0) / Thing.DrawingUnits;
        ActorObject body = home.Add(new ActorObject(GLOBAL.People, SystemLocator.EnvironmentSystem.FindPath, look: mob.look));
        SystemLocator.ActorSystem.Welcome(home.Add(new PersistenceMob(body, mob)));
    }

    public void Talk()
    {
        mob.sound.PlaySound();
        mob.talk?.Play(actor: null, DialogMark.NONE, Approach.LetGo, Look);
    }

    protected override void OnCreate()
    {
        if (mob.talk is not null) // else a tap on him is one on the ground
        {
            Approach.Begin(body);
            body.Events.OnDrop += _ => body.Events.Click(); // he takes nothing, and has something to say all the same
        }
        body.Locomotion.Speed = StrollSpeed;
        Object.Add(new VillageLife(LiveOn));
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
        bool isStep = !hasStepped && Stage.Chance.Range(0, 2) == 0;
        _seconds = isStep ? StepSeconds : Stage.Chance.Range(ShortestRest, LongestRest);
        if (isStep) walk.Move(NextStep());
        else if (hasStepped) walk.Stop();
        else walk.FaceDirection = walk.FaceDirection.Opposite();
    }

    /// <summary>Goes on the way he looks, and turns back before he has strayed.</summary>
    private Vector2 NextStep()
    {
        float strayed = body.Locomotion.Position.X - mob.at.X / Thing.DrawingUnits;
        return MathF.Abs(strayed) < FarthestStep ? body.Locomotion.FaceDirection.ToVector() : new Vector2(-MathF.Sign(strayed), 0);
    }
}
