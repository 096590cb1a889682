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
/// Somebody who plays in a scene. A villager or a passer-by does so in a body that is borrowed for it, the player in her own.
/// </summary>
public sealed class CutscenePawn : IDisposable
{
    // So far he has always arrived, however often he has to go round.
    private const float PatienceSeconds = 3, Detour = 3;

    private const float WordsOverHead = 0.4f;

    // So that two faces don't touch; and so far one steps forward from a seat.
    private const float Room = 1.2f;
    private static readonly Vector2 s_stepOffSeat = new(0, 0.9f);

    private readonly Loan<ActorObject>? _loan;
    private readonly bool _wasSeen;
    private string _look;
    private FloatingSpawner? _words;
    private Posture _lastPosture;

    /// <summary>A villager.</summary>
    internal CutscenePawn(IActor actor, Loan<ActorObject> body)
        : this(actor.Data.RenderData.Look, body) => (Actor, Name) = (actor, actor.Name);

    /// <summary>Somebody who is only a look.</summary>
    internal CutscenePawn(string look, Loan<ActorObject> body)
    {
        (_look, _loan) = (look, body);
        Name = GLOBAL.People.Find(look) is { } person ? person.ShownName ?? person.Name : look;
    }

    /// <summary>The player.</summary>
    internal CutscenePawn(IPlayerActor her)
    {
        (Actor, Name, _look) = (her, her.Name, People.Player);
        _wasSeen = Transform.IsActive;
    }

    /// <summary>Whom he plays; null for a passer-by or a goose.</summary>
    public IActor? Actor { get; }

    /// <summary>What the player reads.</summary>
    public string Name { get; set; }
    public bool IsPlayer => _loan is null;

    /// <summary>Where his head ends, in the world.</summary>
    public float Top => Locomotion.Position.Y + Body.Height;

    /// <summary>What he has called is still to be read.</summary>
    public bool IsCallingOut => _words is { IsBusy: true };

    /// <summary>He can be seen, if the camera looks his way.</summary>
    public bool IsOnStage => FindBody() is { Object.IsActive: true };

    /// <summary>He is far away, and only seen on a telephone.</summary>
    public bool IsCalling { get; private set; }

    /// <summary>He holds it to his ear: nothing else of him is seen there.</summary>
    public bool IsTooNear { get; private set; }

    /// <summary>When the game ends, all bodies go home at once.</summary>
    public bool HasBody => FindBody() is not null;

    /// <summary>What becomes of him when the scene is over.</summary>
    public AfterFinishMode AfterFinish { get; set; }

    public ActorObject Body => FindBody() ?? throw new InvalidOperationException($"{Name} has left the stage.");
    public ILocomotion Locomotion => Body.Locomotion;

    /// <summary>Whether he stands, sits or sleeps, or did so when he was last seen.</summary>
    public Posture Posture => IsOnStage ? Body.Animation.Posture : _lastPosture;

    /// <summary>What the camera can follow.</summary>
    public SceneObject Transform => Body.Object;

    public void Show()
    {
        IsCalling = false;
        Transform.IsActive = true;
    }

    public void Hide()
    {
        IsCalling = false;
        _lastPosture = Posture; // his body forgets it
        Transform.IsActive = false;
    }

    /// <summary>He talks on a telephone from now on, until he is somewhere or gone.</summary>
    public void Telephone(bool isTooNear)
    {
        Hide();
        (IsCalling, IsTooNear) = (true, isTooNear);
    }

    /// <summary>How he looks beside what he says. He has no hearts there: they would be in the way.</summary>
    public SpeakerInfo GetSpeakerInfo(Expression expression)
    {
        if (IsPlayer) return SpeakerInfo.OfPlayer(expression);

        var looks = new ActorRenderData(GLOBAL.People, _look);
        SpeakerInfo speaker = SpeakerInfo.Of(looks, Name, isPlayer: false, expression, actor: null);
        if (!IsCalling) return speaker with { Body = Transform };
        return speaker with { IsCalling = true, Portrait = IsTooNear ? null : speaker.Portrait };
    }

    /// <summary>He is seen in another of his looks from now on, also beside what he says. His own name is the usual one.</summary>
    public void Wear(string look)
    {
        string person = _look.Split(':')[0];
        _look = look == person ? person : LookTable.Call(person, look);
        Transform.Get<PersonFigure>()?.Show(_look);
    }

    /// <summary>He is there at once.</summary>
    public void Place(StagePlace place)
    {
        Show();
        Locomotion.Stop();
        Locomotion.Position = place.At;
        if (place.Looks is { } way) Locomotion.FaceDirection = way;
        Body.Animation.Posture = place.Posture;
        Lift(place.Lift);
    }

    /// <summary>
    /// Walks there, round whatever stands in the way; and where no way leads, straight on. If something holds him he is
    /// there all the same after a while: the scene has to go on.
    /// </summary>
    /// <param name="place">Where to.</param>
    /// <param name="haste">How much faster than he usually walks.</param>
    /// <param name="beyond">From there he goes straight on to this point: through a door, or off the edge of the screen.</param>
    public IEnumerator Walk(StagePlace place, float haste = 1, Vector2? beyond = null)
    {
        Show();
        Locomotion legs = Body.Locomotion;
        float usual = legs.Speed;
        Body.Animation.Posture = Posture.Stand;
        Lift(0);
        legs.Speed = usual * haste;
        float seconds = Vector2.Distance(legs.Position, place.At) / (legs.Speed * Stage.FixedSeconds);
        double latest = Stage.Current.Now + PatienceSeconds + Detour * seconds;
        try
        {
            legs.MoveTo(place.At, canInterrupted: false);
            legs.WalkOnTo(place.At);
            if (beyond is { } end) legs.WalkOnTo(end);
            while (legs.IsWalkingPath && Stage.Current.Now < latest) yield return null;
        }
        finally
        {
            FindBody()?.Locomotion.Stop();
            FindBody()?.Locomotion.Speed = usual;
        }
        if (IsOnStage) Place(place with { At = beyond ?? place.At }); // or he has been sent away meanwhile
    }

    /// <summary>Calls something that is read over his head while she plays.</summary>
    public void Call(string words, float lift = 0)
    {
        if (_words is null)
        {
            _words = Transform.AddChild("Words").Add(new FloatingSpawner(Stage.Current.Kit));
        }
        _words.Object.LocalPosition = new Vector3(0, Body.Height + WordsOverHead + lift, 0);
        _words.Emit(words, sound: null);
    }

    /// <summary>He goes home, or stays where he is if the scene wants that. The player has never been away.</summary>
    public void Dispose()
    {
        _words?.Object.Destroy();
        if (IsPlayer) Rest();
        else _loan?.Release();
    }

    private void Lift(float height)
    {
        Transform.Get<PersonFigure>()?.Lift = height;
        Transform.Get<GooseFigure>()?.Lift = height;
    }

    private ActorObject? FindBody() => _loan is { } loan ? loan.Item : Actor?.SceneObject?.Get<ActorObject>();

    /// <summary>
    /// The scene may have left her in a bed or on a bench, beyond a door, or where a villager is about to be again. From now on
    /// she stands beside it, where she can walk on.
    /// </summary>
    private void GetUp()
    {
        SceneData place = GLOBAL.CurrentScene;
        if (SystemLocator.EnvironmentSystem.GetPathGrid(place) is not { } paths) return;

        bool isSeated = Body.Animation.Posture != Posture.Stand;
        Vector2 wanted = isSeated ? Locomotion.Position - s_stepOffSeat : Locomotion.Position;
        IEnumerable<Vector2> nearest = paths.FreePlaces.OrderBy(point => Vector2.DistanceSquared(point, wanted));
        Locomotion.Position = IsFree(wanted) ? wanted : nearest.FirstOrDefault(IsFree, wanted);

        bool IsFree(Vector2 point) =>
            paths.IsReachable(place.defaultSpawnPosition, point)
            && !SystemLocator.ActorSystem.worldActors.Any(one => one.Scene == place && Vector2.Distance(one.Position, point) < Room);
    }

    private void Rest()
    {
        Locomotion.Stop();
        Locomotion.Unfreeze();
        GetUp();
        Body.Animation.Posture = Posture.Stand;
        Lift(0);
        Transform.Get<PersonFigure>()?.Face = Face.Normal;
        Transform.Get<PersonFigure>()?.Clip = null;
        Transform.IsActive = _wasSeen;
    }
}
