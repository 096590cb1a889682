using System.Collections;
using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using pawn;
using tovarine.util;
using userInterface;

namespace cutscene;

/// <summary>
/// Controls the body of an actor in a cutscene: the player character, a villager, or an extra who is no villager. Villagers and
/// extras have a body from the pool.
/// </summary>
public sealed class CutscenePawn : IDisposable
{
    // Time limit for a walk: a fixed time, plus a multiple of the time for the direct way.
    private const float TimeoutSeconds = 3, TimeoutFactor = 3;

    // Height of a floating text above the head, in world units.
    private const float TextDistance = 0.4f;

    // Smallest distance of the player character to villagers after a cutscene, so that faces don't touch.
    private const float MinDistance = 1.2f;

    // Position of an actor on a seat or in a bed, relative to the floor in front of it.
    private static readonly Vector2 s_furnitureOffset = new(0, 0.9f);

    private readonly Loan<ActorObject>? _loan;
    private readonly bool _wasActive;
    private string _look;
    private FloatingSpawner? _floatingText;
    private Posture _lastPosture;

    /// <summary>Creates a villager.</summary>
    internal CutscenePawn(IActor actor, Loan<ActorObject> body) : this(actor.Data.RenderData.Look, body)
    {
        Actor = actor;
        Name = actor.Name;
    }

    /// <summary>Creates an extra, who has only a look.</summary>
    internal CutscenePawn(string look, Loan<ActorObject> body)
    {
        _look = look;
        _loan = body;
        Name = GLOBAL.PersonPictures.Find(look) is { } person ? person.ShownName ?? person.Name : look;
    }

    /// <summary>Creates the player character.</summary>
    internal CutscenePawn(IPlayerActor player)
    {
        _look = PersonPictures.Player;
        Actor = player;
        Name = player.Name;
        _wasActive = Transform.IsActive;
    }

    /// <summary>The villager or player character, or null for an extra.</summary>
    public IActor? Actor { get; }

    /// <summary>The name that the player reads.</summary>
    public string Name { get; set; }

    public bool IsPlayer => _loan is null;

    /// <summary>Y position of the top of the head, in world units.</summary>
    public float Top => Locomotion.Position.Y + Body.Height;

    /// <summary>Whether a text is still shown over the head.</summary>
    public bool IsTextShown => _floatingText is { IsBusy: true };

    /// <summary>Whether the actor is visible in the place, though perhaps not to the camera.</summary>
    public bool IsOnStage => FindBody() is { Object.IsActive: true };

    /// <summary>Whether the actor is only seen in a video call.</summary>
    public bool IsInVideoCall { get; private set; }

    /// <summary>Whether the actor holds the telephone to the ear, so the video is dark.</summary>
    public bool IsPhoneAtEar { get; private set; }

    /// <summary>Whether the actor has a body. At the end of a game, all bodies are released at once.</summary>
    public bool HasBody => FindBody() is not null;

    /// <summary>What the actor does after the cutscene.</summary>
    public AfterFinishMode AfterFinish { get; set; }

    public ActorObject Body => FindBody() ?? throw new InvalidOperationException($"{Name} has no body.");
    public ILocomotion Locomotion => Body.Locomotion;

    /// <summary>The current posture, or the last one while the actor is hidden.</summary>
    public Posture Posture => IsOnStage ? Body.Animation.Posture : _lastPosture;

    /// <summary>The actor's scene object, which the camera can follow.</summary>
    public SceneObject Transform => Body.Object;

    public void Show()
    {
        IsInVideoCall = false;
        Transform.IsActive = true;
    }

    public void Hide()
    {
        IsInVideoCall = false;
        _lastPosture = Posture; // the hidden body loses it
        Transform.IsActive = false;
    }

    /// <summary>Makes the actor speak in a video call, until he is placed or hidden.</summary>
    public void JoinVideoCall(bool isPhoneAtEar)
    {
        Hide();
        IsInVideoCall = true;
        IsPhoneAtEar = isPhoneAtEar;
    }

    /// <summary>The actor as the dialogue box shows him, without hearts.</summary>
    public SpeakerInfo GetSpeakerInfo(Expression expression)
    {
        if (IsPlayer) return SpeakerInfo.OfPlayer(expression);

        var looks = new ActorRenderData(GLOBAL.PersonPictures, _look);
        SpeakerInfo speaker = SpeakerInfo.Of(looks, Name, isPlayer: false, expression, actor: null);
        if (!IsInVideoCall) return speaker with { Body = Transform };
        return speaker with { IsInVideoCall = true, Portrait = IsPhoneAtEar ? null : speaker.Portrait };
    }

    /// <summary>Changes the actor's look, also in the dialogue box. The name of the person stands for his usual look.</summary>
    public void SetLook(string look)
    {
        string person = _look.Split(':')[0];
        _look = look == person ? person : LookTable.KeyOf(person, look);
        Transform.Get<PersonFigure>()?.Show(_look);
    }

    /// <summary>Places the actor at once.</summary>
    public void Place(StagePlacement placement)
    {
        Show();
        Locomotion.Stop();
        Locomotion.Position = placement.Position;
        if (placement.Direction is { } direction) Locomotion.FaceDirection = direction;
        Body.Animation.Posture = placement.Posture;
        SetLift(placement.Lift);
    }

    /// <summary>
    /// Walks to a position, round obstacles if there is a path, otherwise straight. After a time limit, which depends on the distance
    /// to this position, the actor is placed at the end of the walk, so that the cutscene goes on.
    /// </summary>
    /// <param name="placement">The destination.</param>
    /// <param name="speedFactor">Factor for the usual speed.</param>
    /// <param name="beyond">Where to walk on in a straight line, such as through a door or past the edge of the screen.</param>
    public IEnumerator Walk(StagePlacement placement, float speedFactor = 1, Vector2? beyond = null)
    {
        Show();
        Locomotion locomotion = Body.Locomotion;
        float defaultSpeed = locomotion.Speed;
        Body.Animation.Posture = Posture.Stand;
        SetLift(0);
        locomotion.Speed = defaultSpeed * speedFactor;
        float unitsPerSecond = locomotion.Speed * Stage.FixedSeconds;
        float directSeconds = Vector2.Distance(locomotion.Position, placement.Position) / unitsPerSecond;
        double deadline = Stage.Current.Now + TimeoutSeconds + TimeoutFactor * directSeconds;
        try
        {
            locomotion.MoveTo(placement.Position, canInterrupted: false);
            locomotion.ExtendPathTo(placement.Position);
            if (beyond is { } end) locomotion.ExtendPathTo(end);
            while (locomotion.IsWalkingPath && Stage.Current.Now < deadline) yield return null;
        }
        finally
        {
            FindBody()?.Locomotion.Stop();
            FindBody()?.Locomotion.Speed = defaultSpeed;
        }
        // Unless the actor was hidden meanwhile.
        if (IsOnStage) Place(placement with { Position = beyond ?? placement.Position });
    }

    /// <summary>Shows a text over the actor's head, while the game goes on.</summary>
    public void ShowText(string text, float lift = 0)
    {
        if (_floatingText is null)
        {
            _floatingText = Transform.AddChild("Floating text").Add(new FloatingSpawner(Stage.Current.Theme));
        }
        _floatingText.Object.LocalPosition = new Vector3(0, Body.Height + TextDistance + lift, 0);
        _floatingText.Emit(text, sound: null);
    }

    /// <summary>
    /// Releases the body of a villager or extra. The player character keeps hers, which returns to its normal state.
    /// </summary>
    public void Dispose()
    {
        _floatingText?.Object.Destroy();
        if (IsPlayer) ResetPlayer();
        else _loan?.Release();
    }

    /// <summary>Raises the actor above the ground by this height, in world units.</summary>
    private void SetLift(float height)
    {
        Transform.Get<PersonFigure>()?.Lift = height;
        Transform.Get<GooseFigure>()?.Lift = height;
    }

    private ActorObject? FindBody() => _loan is { } loan ? loan.Item : Actor?.SceneObject?.Get<ActorObject>();

    /// <summary>
    /// Moves the player character to the nearest free position that is connected to the rest of the place. A cutscene may end
    /// with her in a bed, beyond a door, or where a villager is about to appear.
    /// </summary>
    private void MoveToFreePosition()
    {
        SceneData place = GLOBAL.CurrentScene;
        if (SystemLocator.EnvironmentSystem.GetPathGrid(place) is not { } paths) return;

        bool isOnFurniture = Body.Animation.Posture != Posture.Stand;
        Vector2 preferred = isOnFurniture ? Locomotion.Position - s_furnitureOffset : Locomotion.Position;
        WorldNpcActor[] villagers = [.. SystemLocator.ActorSystem.worldActors.Where(villager => villager.Scene == place)];
        IEnumerable<Vector2> nearest = paths.FreeCellCenters.OrderBy(point => Vector2.DistanceSquared(point, preferred));
        Locomotion.Position = IsFree(preferred) ? preferred : nearest.FirstOrDefault(IsFree, preferred);

        bool IsFree(Vector2 point) =>
            paths.IsReachable(place.defaultSpawnPosition, point)
            && !villagers.Any(villager => Vector2.Distance(villager.Position, point) < MinDistance);
    }

    private void ResetPlayer()
    {
        Locomotion.Stop();
        Locomotion.Unfreeze();
        MoveToFreePosition();
        Body.Animation.Posture = Posture.Stand;
        SetLift(0);
        Transform.Get<PersonFigure>()?.Face = Face.Normal;
        Transform.Get<PersonFigure>()?.Clip = null;
        Transform.IsActive = _wasActive;
    }
}
