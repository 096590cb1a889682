using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text.Json;
using core;
using dialog;
using environment;
using gameEvent;
using item;
using localization;
using pawn;
using time;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// All characters in the running game: the player character (<see cref="PlayerController"/>) and the villagers
/// (<see cref="WorldNpcActor"/>). Keeps track of who lives in the village, who has yet to arrive and who has left for good. See
/// <c>pawn/</c> for movement, <c>appearance/</c> for looks, <c>schedules/</c> for schedules and <c>interactions/</c> for conversations.
/// Cutscenes borrow bodies by <see cref="Borrow(IActor)"/> and hide the villagers by <see cref="HideVillagers"/>. The guides that
/// lead the player to a place or a villager are here, too: see <see cref="DirectionGuidePool"/>.
/// </summary>
public sealed class ActorSystem : IGameSystem
{
    private const int Version = 2; // older saves identify people by name

    // Difference between 00:00 and 23:59 on the clock, which doesn't know the date.
    private const int MidnightMinuteDifference = 1 - 24 * 60;

    private readonly OrderedDictionary<int, WorldNpcActor> _villagers = [];

    // Villagers who live in the village now, and villagers who have left it for good. All others have yet to arrive.
    private readonly HashSet<IActor> _unlocked = [];
    private readonly HashSet<IActor> _banned = [];

    // Villagers who are hidden until the next day: see DisableForToday.
    private readonly HashSet<IActor> _disabledToday = [];

    // Villagers who stay where they are, whatever their schedules say: see PauseSchedule.
    private readonly HashSet<IActor> _paused = [];

    private readonly HashSet<VillagerHiding> _villagerHidings = [];
    private readonly List<PersistenceMob> _mobs = [];
    private PawnPool _pawns = null!;
    private PlayerController _player = null!;
    private Time _lastTime;

    /// <summary>
    /// Raised when a conversation with a villager begins. Listeners can still add choices to it. Not raised if he waits at a spot
    /// for the player: see <see cref="WaitingVillager"/>.
    /// </summary>
    public event Action<IActor>? TalkStarted;

    /// <summary>Raised after a conversation that <see cref="TalkStarted"/> has announced, if the villager said something.</summary>
    public event Action<IActor>? TalkFinished;

    /// <summary>Raised when a villager arrives in the village. Not used by the game.</summary>
    public event Action<IActor>? ActorUnlocked;

    /// <summary>Raised when a villager leaves the village for good.</summary>
    public event Action<IActor>? ActorBanned;

    public string Alias => "Actor";
    public int Priority => 0; // before the relations, which need the villagers
    public LocalizeString SavedPartName => LeftOutTexts.People;

    /// <summary>All villagers, including those who have yet to arrive or have left.</summary>
    public IReadOnlyCollection<WorldNpcActor> worldActors => _villagers.Values;

    /// <summary>Whether the villagers are hidden because a cutscene plays.</summary>
    public bool AreVillagersHidden => _villagerHidings.Count > 0;

    /// <summary>Whether a villager waits for the player in the current place.</summary>
    public bool IsAnyVillagerWaiting => _villagers.Values.Any(static villager => villager.IsWaiting);

    /// <summary>
    /// Positions of the people in the current place who neither walk nor lie, without the player character and geese. Empty during
    /// cutscenes.
    /// </summary>
    internal IEnumerable<Vector2> UprightPeople =>
        from body in _villagers.Values.Select(static villager => villager.Body).Concat(_mobs.Select(static mob => mob.Body))
        where body is { Object.IsActive: true, Animation.Posture: not Posture.Sleep } && body.Locomotion.Velocity == Vector2.Zero
        where body.Object.Get<PersonFigure>() is not null
        select body.Locomotion.Position;

    internal DirectionGuidePool Guides { get; } = new(Stage.Current.Theme);

    public bool Matches(string key) => key == Alias;

    public IEnumerator Initialize()
    {
        PathFinder findPath = SystemLocator.EnvironmentSystem.FindPath;
        _pawns = new PawnPool(GLOBAL.PersonPictures, findPath);
        SceneObject player = GLOBAL.PersistentScene.Add("Player");
        ActorObject body = player.Add(new ActorObject(GLOBAL.PersonPictures, findPath, BodyLayers.Player));
        player.IsActive = false;
        GLOBAL.Player = _player = player.Add(new PlayerController(body));
        GLOBAL.PersistentScene.Add("Village life").Add(new VillagerUpdater(UpdateWalks));
        yield break;
    }

    public void NewGame()
    {
        Clear();
        GameEvents.DayStarted += OnDayStarted;
        GameEvents.TimeChanged += OnTimeChanged;
        GameEvents.SceneChanged += ReleasePaused;
        EVENT.Register<SceneChangeEvent>(GLOBAL.Player.Despawn);
        EVENT.Register<SceneEnteredEvent>(GLOBAL.Player.Spawn);
        var spotFinder = new StandingSpotFinder(worldActors);
        foreach (NPCData npcData in Stage.Current.Content.All<NPCData>())
        {
            var villager = new WorldNpcActor(npcData, _pawns, spotFinder);
            _villagers.Add(npcData.id, villager);
            if (npcData.includeFirstProcess) _unlocked.Add(villager);
        }
    }

    public void Clear()
    {
        GameEvents.DayStarted -= OnDayStarted;
        GameEvents.TimeChanged -= OnTimeChanged;
        GameEvents.SceneChanged -= ReleasePaused;
        foreach (WorldNpcActor villager in _villagers.Values) villager.StopSchedule();
        _pawns.ReleaseAll();
        _villagerHidings.Clear();
        _player.IsInCutscene = false;
        _player.ClearFloatingTexts();
        _player.Despawn();
        Guides.Clear();
        _villagers.Clear();
        ClearVillagerStates();
        _lastTime = default;
    }

    public object Save() => new { version = Version, actors = _villagers.Values.Select(Write).ToArray() };

    /// <summary>
    /// Villagers who aren't in the save have yet to arrive, even if they live in the village from the start of a new game.
    /// </summary>
    public void Load(SavedPart saved)
    {
        bool hasIds = saved.ReadVersion("version", Version) >= Version;
        IReadOnlyList<SerializeActor> savedActors = saved.ReadList<SerializeActor>("actors");
        if (savedActors.Count == 0) throw new JsonException("It has no villagers.");

        ClearVillagerStates();
        foreach (SerializeActor savedActor in savedActors)
        {
            IActor? villager = worldActors.FirstOrDefault(IsSavedActor);
            if (villager is not null) Read(savedActor, villager);
            else saved.Skip($"there is no villager {savedActor.id}, {savedActor.name}");

            bool IsSavedActor(IActor actor) => hasIds ? actor.Data.id == savedActor.id : actor.Data.name == savedActor.name;
        }
    }

    public void RaiseTalkStarted(IActor villager) => TalkStarted.RaiseSafely(villager, Stage.Current.Log);
    public void RaiseTalkFinished(IActor villager) => TalkFinished.RaiseSafely(villager, Stage.Current.Log);

    public bool TryGetActor(int id, [NotNullWhen(true)] out IActor? actor)
    {
        actor = _villagers.GetValueOrDefault(id);
        return actor is not null;
    }

    public bool TryGetActorByName(string name, [NotNullWhen(true)] out IActor? actor)
    {
        actor = _villagers.Values.FirstOrDefault(villager => villager.Data.name == name);
        return actor is not null;
    }

    /// <summary>Finds the player character or a villager. Null for a villager while no game is running.</summary>
    public IActor? FindActor(ActorData actorData) => actorData is PlayerData ? GLOBAL.Player : _villagers.GetValueOrDefault(actorData.id);

    /// <summary>Whether the character is in the current place, by his schedule or because he waits for the player there.</summary>
    public bool IsPresent(ActorData actorData) =>
        FindActor(actorData) is { } actor && (actor.Scene == GLOBAL.CurrentScene || actor is WorldNpcActor { IsWaiting: true });

    /// <summary>Like <see cref="IsPresent"/>, but false while the character is still on his way.</summary>
    public bool HasSettled(ActorData actorData) => IsPresent(actorData) && FindActor(actorData) is not WorldNpcActor { IsWalking: true };

    /// <summary>
    /// Whether this area of the world overlaps the face of a visible villager. Ignores borrowed bodies, such as cutscene characters.
    /// </summary>
    public bool HasFaceIn(Rect area)
    {
        foreach (WorldNpcActor villager in _villagers.Values)
        {
            if (villager.IsVisible && FaceBounds.At(villager.Position).Overlaps(area)) return true;
        }
        return false;
    }

    /// <summary>Makes a floating text avoid the faces in this area, including those of cutscene characters.</summary>
    public void AvoidFaces(FreeSpaceFinder freeSpace, Rect area)
    {
        IReadOnlyList<ActorObject> bodies = _pawns.BodiesInUse;
        for (int i = 0; i < bodies.Count; i++)
        {
            Rect face = FaceBounds.At(bodies[i].Object.Position2D);
            if (bodies[i].Object.IsActive && face.Overlaps(area)) freeSpace.Avoid(face);
        }
    }

    /// <summary>Whether the villager has yet to arrive, or has left for good. Also true for null.</summary>
    public bool IsLocked(IActor? actor) => actor is null || !_unlocked.Contains(actor);
    public bool IsBanned(IActor actor) => _banned.Contains(actor);

    /// <summary>Lets a villager arrive in the village.</summary>
    public void UnlockActor(ActorData actorData)
    {
        if (FindActor(actorData) is not WorldNpcActor villager || !_unlocked.Add(villager)) return;

        if (!_disabledToday.Contains(villager)) villager.StartTodaySchedule();
        ActorUnlocked.RaiseSafely(villager, Stage.Current.Log);
    }

    /// <summary>Makes a villager leave the village for good.</summary>
    public void Ban(IActor actor)
    {
        if (!_banned.Add(actor)) return;

        GameLog.Log($"Ban {actor.Name}");
        _unlocked.Remove(actor);
        (actor as WorldNpcActor)?.StopSchedule();
        ActorBanned.RaiseSafely(actor, Stage.Current.Log);
    }

    /// <summary>Hides a villager until the next day.</summary>
    public void DisableForToday(IActor actor)
    {
        if (_disabledToday.Add(actor)) (actor as WorldNpcActor)?.StopSchedule();
    }

    /// <summary>
    /// Keeps a villager where he is, whatever his schedule says, until the player leaves the place or a new day starts.
    /// </summary>
    public void PauseSchedule(IActor actor, Posture? posture = null)
    {
        if (actor is not WorldNpcActor villager) return;

        _paused.Add(villager);
        villager.Stay(posture);
    }

    /// <summary>
    /// Ends <see cref="PauseSchedule"/>, with or without a cutscene, and moves the villager to where his schedule puts him now.
    /// </summary>
    public void ReleaseFromCutscene(IActor actor)
    {
        if (actor is not WorldNpcActor villager || !_paused.Remove(villager)) return;

        villager.StopSchedule();
        if (HasScheduleToday(villager)) villager.StartTodaySchedule();
    }

    /// <summary>
    /// Lends a cutscene a body that looks like this villager, or like the player character in her current clothes. The body
    /// doesn't react to taps. The cutscene positions and releases it.
    /// </summary>
    public Loan<ActorObject> Borrow(IActor actor) => new(_pawns.Get(actor));

    /// <summary>
    /// Lends a cutscene a body for a look in <c>people.json</c> that belongs to no villager, such as a passer-by or a goose.
    /// </summary>
    public Loan<ActorObject> Borrow(string look) => new(_pawns.Get(look));

    /// <summary>
    /// Hides all villagers and background characters for a cutscene, until the returned object is disposed. Also sets
    /// <see cref="PlayerController.IsInCutscene"/>, and breaks off the current dialogue, unless that is part of an outer cutscene. The
    /// villagers' schedules go on meanwhile. Calls can be nested; the villagers reappear when the last one has ended.
    /// </summary>
    public IDisposable HideVillagers()
    {
        if (!AreVillagersHidden) SystemLocator.DialogSystem.Abort(); // a nested cutscene keeps its dialogue
        var villagerHiding = new VillagerHiding(this);
        _villagerHidings.Add(villagerHiding);
        _player.IsInCutscene = true;
        DespawnAll();
        UpdateMobVisibility();
        return villagerHiding;
    }

    /// <summary>Registers a background character, so that it is hidden during cutscenes, too.</summary>
    internal void RegisterMob(PersistenceMob mob)
    {
        _mobs.RemoveAll(static other => other.IsDestroyed);
        _mobs.Add(mob);
        UpdateMobVisibility();
    }

    public static void AddItemReceiver(IActor actor, IItemReceiver receiver) =>
        (actor as WorldNpcActor)?.ItemReceivers.AddUnique(receiver);

    public static void RemoveItemReceiver(IActor actor, IItemReceiver receiver) =>
        (actor as WorldNpcActor)?.ItemReceivers.Remove(receiver);

    /// <summary>Finds a villager who still wants more than <paramref name="count"/> of this item, or returns null.</summary>
    public IActor? FindRecipient(ItemData itemData, int count) => worldActors.FirstOrDefault(villager =>
        villager.ItemReceivers.Exists(receiver => receiver.RequestedItem == itemData && receiver.CountLeft > count));

    /// <summary>Moves all villagers to where their schedules put them now, except paused ones in the current place.</summary>
    public void RefreshSchedules()
    {
        WorldNpcActor[] villagersToMove =
            [.. _villagers.Values.Where(villager => !_paused.Contains(villager) || villager.Scene != GLOBAL.CurrentScene)];
        foreach (WorldNpcActor villager in villagersToMove) villager.StopSchedule(); // first, so that all spots are free
        foreach (WorldNpcActor villager in villagersToMove.Where(HasScheduleToday)) villager.StartTodaySchedule();
    }

    /// <summary>Shows the villagers in the current place, and hides all others.</summary>
    public void SpawnSceneActors()
    {
        foreach (WorldNpcActor villager in _villagers.Values) villager.UpdateVisibility();
    }

    public void DespawnAll()
    {
        foreach (WorldNpcActor villager in _villagers.Values) villager.Despawn();
    }

    /// <summary>Whether the villager follows a schedule today.</summary>
    private bool HasScheduleToday(IActor villager) => _unlocked.Contains(villager) && !_disabledToday.Contains(villager);

    private void EndHiding(VillagerHiding villagerHiding)
    {
        if (!_villagerHidings.Remove(villagerHiding) || AreVillagersHidden) return;

        _player.IsInCutscene = false;
        SpawnSceneActors();
        UpdateMobVisibility();
    }

    private void UpdateMobVisibility()
    {
        foreach (PersistenceMob mob in _mobs)
        {
            if (!mob.IsDestroyed) mob.Object.IsActive = !AreVillagersHidden && mob.IsPresent;
        }
    }

    private SerializeActor Write(WorldNpcActor villager) => new(
        villager.Data.id,
        villager.Data.name,
        isLock: IsLocked(villager),
        isBanned: IsBanned(villager),
        isDisableThisDay: _disabledToday.Contains(villager),
        isPauseBehaviour: _paused.Contains(villager));

    private void Read(SerializeActor saved, IActor villager)
    {
        if (saved.isBanned) _banned.Add(villager);
        if (saved.isBanned || saved.isLock) return;

        _unlocked.Add(villager);
        if (saved.isDisableThisDay) _disabledToday.Add(villager);
        if (saved.isPauseBehaviour) _paused.Add(villager);
    }

    private void OnDayStarted()
    {
        ClearTodaysStates();
        RefreshSchedules();
    }

    /// <summary>Advances all schedules. If time was skipped, the villagers are at their new spots at once.</summary>
    private void OnTimeChanged()
    {
        int minutesPassed = Time.Now.TotalMinutes() - _lastTime.TotalMinutes();
        bool wasTimeSkipped = minutesPassed is not (0 or 1 or MidnightMinuteDifference);
        _lastTime = Time.Now;
        if (wasTimeSkipped) RefreshSchedules();
        else
        {
            foreach (WorldNpcActor villager in _villagers.Values)
            {
                if (!_paused.Contains(villager)) villager.OnTimeChanged();
            }
        }
        if (!GLOBAL.App.IsInFlow) Guides.ActivateNext();
    }

    private void UpdateWalks(bool isPaused)
    {
        foreach (WorldNpcActor villager in _villagers.Values) villager.UpdateWalk(isPaused || _paused.Contains(villager));
    }

    /// <summary>Releases the paused villagers once the player has left the place. Before that, they would visibly vanish.</summary>
    private void ReleasePaused()
    {
        foreach (IActor villager in _paused.ToArray()) ReleaseFromCutscene(villager);
    }

    private void ClearTodaysStates()
    {
        _disabledToday.Clear();
        _paused.Clear();
    }

    private void ClearVillagerStates()
    {
        _unlocked.Clear();
        _banned.Clear();
        ClearTodaysStates();
    }

    /// <summary>
    /// Keeps the villagers hidden until it is disposed. Can be disposed more than once, and has no effect on a later game.
    /// </summary>
    private sealed class VillagerHiding(ActorSystem actors) : IDisposable
    {
        public void Dispose() => actors.EndHiding(this);
    }
}
