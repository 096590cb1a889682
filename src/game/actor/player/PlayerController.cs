using System.Numerics;
using audio;
using core;
using environment;
using item;
using localization;
using pawn;
using userInterface;

namespace actor;

/// <summary>
/// The player character in the world. She is steered by keys, walks to tapped points, and walks to what the player wants to use.
/// </summary>
public sealed class PlayerController(ActorObject body) : Component, IPlayerActor
{
    // Height of floating texts, in world units: above the player character's head, and the speech bubble of a villager beside her.
    private const float FloatingTextHeight = 5.5f;

    private readonly FloatingSpawner _floatingTexts = new(Stage.Current.Theme);

    // Detects villagers, and objects that can be tapped.
    private readonly RaycastHandler _proximitySensor = new();
    private readonly NearbyPrompts _nearbyPrompts = new();
    private bool _walksToTaps = true;
    private WalkRequest? _request;

    public ActorData Data => GLOBAL.PlayerData;
    public string Name { get; private set; } = "Player";
    public SceneData Scene => GLOBAL.CurrentScene;
    public SceneObject SceneObject => Object;
    public ILocomotion Locomotion => body.Locomotion;
    public Vector2 Position { get => Locomotion.Position; set => Locomotion.Position = value; }
    public FaceDirection FaceDirection { get => Locomotion.FaceDirection; set => Locomotion.FaceDirection = value; }

    /// <summary>
    /// Whether a cutscene plays. Meanwhile, the player character and villagers don't notice each other, and the floating texts that
    /// were queued before it wait.
    /// </summary>
    internal bool IsInCutscene
    {
        set
        {
            _proximitySensor.IsEnabled = !value;
            _floatingTexts.ShowsQueuedTexts = !value;
        }
    }

    public void SetName(string name) => Name = name;
    public void ShowFloatingText(string text, Sound? sound, Func<bool>? isStillRelevant) =>
        _floatingTexts.Emit(text, sound, isStillRelevant);
    public void ShowPrompt(string text, Func<bool> isValid) => _floatingTexts.Prompt(text, isValid);
    public void EnableTapWalk() => _walksToTaps = true;
    public void DisableTapWalk() => _walksToTaps = false;

    public void Spawn() => Object.IsActive = true;
    public void Despawn() => Object.IsActive = false;

    // Each assignment, even of the same character, makes the body put on her current clothes.
    public void UpdateClothes() => body.Identifier.Current = this;

    /// <summary>
    /// Does nothing, since the player character is always in the current place. Code that loads a place sets
    /// <see cref="Position"/>.
    /// </summary>
    public void SetLocation(Vector2 position, FaceDirection facing, SceneData? scene) { }

    public void WalkTo(Vector2 target, Action? onArrive, Action? onInterrupted, bool playAction, float stopDistance)
    {
        _request?.EndWalk();
        var request = new WalkRequest(target, stopDistance, onArrive, onInterrupted, playAction);
        _request = request;
        if (request.IsReachedFrom(Position)) Arrive(request);
        else Locomotion.MoveTo(target, canInterrupted: true, () => Arrive(request), request.EndWalk);
    }

    internal void ClearFloatingTexts() => _floatingTexts.Clear();

    protected override void OnCreate()
    {
        _proximitySensor.OnOtherColliderEnter += OnBodyEnter;
        _proximitySensor.OnOtherColliderExit += OnBodyExit;
        Object.Add(_proximitySensor);
        Object.Add(_nearbyPrompts);
        Object.Add(new ActionKey(_nearbyPrompts));
        body.Events.OnDrop += EatDroppedItem;
        SceneObject overHead = Object.AddChild("Floating text");
        overHead.LocalPosition = new Vector3(0, FloatingTextHeight, 0);
        overHead.Add(_floatingTexts);
        Object.AddChild("Errand").Add(new ErrandInHand(this));
    }

    protected override void OnEnable()
    {
        UpdateClothes();
        SystemLocator.InputService.AddTapListener(WalkToTap);
    }

    protected override void OnUpdate()
    {
        Steer(SystemLocator.InputService.MoveDirection);
        // At the end of a path, the locomotion calls Arrive. After an interruption, nothing follows.
        if (_request is not { } request || request.HasWalkEnded) return;

        // If something else has stopped the walk, forget the request. Otherwise it would run when she passes the target later.
        if (request.IsReachedFrom(Position)) Arrive(request);
        else if (!Locomotion.IsWalkingPath) _request = null;
    }

    protected override void OnDisable()
    {
        SystemLocator.InputService.RemoveTapListener(WalkToTap);
        _request = null;
    }

    private void OnBodyEnter(Body other)
    {
        other.Object.Get<pawn.EventHandler>()?.OnCollisionEnterNotify();
        if (other.Object.Get<EmoticonHandler>() is { } bubble) _nearbyPrompts.Add(bubble);
    }

    private void OnBodyExit(Body other)
    {
        other.Object.Get<pawn.EventHandler>()?.OnCollisionExitNotify();
        if (other.Object.Get<EmoticonHandler>() is { } bubble) _nearbyPrompts.Remove(bubble);
    }

    private void Steer(Vector2 direction)
    {
        PathGrid? pathGrid = SystemLocator.EnvironmentSystem.GetPathGrid(GLOBAL.CurrentScene);
        Locomotion.Move(pathGrid is null ? direction : ObstacleAvoidance.FindDirection(pathGrid, Position, direction));
    }

    private void EatDroppedItem(ITouchable dropped)
    {
        if (dropped is not ISlotHolder { Item: { } item }) return;

        if (item is IConsumable { IsEdible: true })
        {
            ItemDisposal.EatOrAsk(item);
            return;
        }
        LocalizeString refusal = item.Data.inPan is null ? BagTexts.NotFood : BagTexts.MustBeCooked;
        _floatingTexts.Emit(refusal, GLOBAL.SoundLibrary.buttonError);
    }

    private void WalkToTap(Vector2 point)
    {
        if (!_walksToTaps) return;

        Vector2 ground = GLOBAL.CurrentScene.GetWalkTarget(point);
        Locomotion.MoveTo(TalkSpotFinder.BesidePeople(ground), canInterrupted: true);
    }

    // Also called at the end of a path that stops short of the target, since the target may be blocked.
    private void Arrive(WalkRequest request)
    {
        if (request != _request) return; // replaced by a newer request

        _request = null;
        Locomotion.Stop();
        FaceDirection = Facings.IsRightward(Position, request.Target);
        if (request.PlayAction) body.Animation.PlayActionAnimation(request.OnArrive);
        else request.OnArrive?.Invoke();
    }
}
