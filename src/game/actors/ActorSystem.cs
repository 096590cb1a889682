using System.Collections;
using System.Diagnostics.CodeAnalysis;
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
/// Everybody who lives in Pelundi, in the running game: the player (<see cref="PlayerController"/>) and the villagers
/// (<see cref="WorldNpcActor"/>). Knows who is here, who is still to come and who has left for good.
/// How they walk is told in <c>pawn/</c>, how they look in <c>people/</c>, how a villager spends his day in <c>days/</c>, and how
/// she gets to talk with him in <c>meetings/</c>. A scene of the story borrows bodies here, and has the place to itself
/// meanwhile: see <see cref="Borrow(IActor)"/> and <see cref="KeepVillagersAway"/>.
/// </summary>
public sealed class ActorSystem : IGameSystem
{
    private const int Version = 2; // before it, saves knew people by their names
    private const int MinutesBackAtMidnight = 1 - 24 * 60;

    private readonly OrderedDictionary<int, WorldNpcActor> _villagers = [];
    private readonly HashSet<IActor> _unlocked = [];
    private readonly HashSet<IActor> _banned = [];
    private readonly HashSet<IActor> _disabledToday = [];
    private readonly HashSet<IActor> _paused = [];
    private readonly HashSet<Absence> _absences = [];
    private readonly List<PersistenceMob> _mobs = [];
    private PawnPool _pawns = null!;
    private PlayerController _player = null!;
    private Time _lastTime;

    /// <summary>She has begun to talk with a villager. Whoever wants more said between them can still add it.</summary>
    public event Action<IActor>? TalkStarted;

    /// <summary>They have talked, and something was said.</summary>
    public event Action<IActor>? TalkFinished;

    /// <summary>Somebody has come to the village.</summary>
    public event Action<IActor>? ActorUnlocked;

    /// <summary>Somebody has left the village for good.</summary>
    public event Action<IActor>? ActorBanned;

    public string Alias => "Actor";
    public int Priority => 0;
    public LocalizeString Keeps => LeftOutTexts.People;

    public bool Matches(string key) => key == Alias;

    public IEnumerator Initialize()
    {
        PathFinder findPath = SystemLocator.EnvironmentSystem.FindPath;
        _pawns = new PawnPool(GLOBAL.People, findPath);
        SceneObject player = GLOBAL.PersistentScene.Add("Player");
        ActorObject body = player.Add(new ActorObject(GLOBAL.People, findPath, BodyLayers.Player));
        player.IsActive = false;
        GLOBAL.Player = _player = player.Add(new PlayerController(body));
        GLOBAL.PersistentScene.Add("Village life").Add(new VillageLife(LiveOn));
        yield break;
    }

    public void NewGame()
    {
        Clear();
        GameEvents.DayStarted += OnDayStarted;
        GameEvents.TimeChanged += OnTimeChanged;
        GameEvents.SceneChanged += LetThemGo;
        EVENT.Register<SceneChangeEvent>(GLOBAL.Player.Despawn);
        EVENT.Register<SceneEnteredEvent>(GLOBAL.Player.Spawn);
        var room = new StandingRoom(worldActors);
        foreach (NPCData person in Stage.Current.Content.All<NPCData>())
        {
            var villager = new WorldNpcActor(person, _pawns, room);
            _villagers.Add(person.id, villager);
            if (person.includeFirstProcess) _unlocked.Add(villager);
        }
    }

    public void Clear()
    {
        GameEvents.DayStarted -= OnDayStarted;
        GameEvents.TimeChanged -= OnTimeChanged;
        GameEvents.SceneChanged -= LetThemGo;
        foreach (WorldNpcActor villager in _villagers.Values) villager.StopSchedule();
        _pawns.ReleaseAll();
        _absences.Clear();
        _player.NoticesOthers = true;
        _player.ForgetNews();
        GLOBAL.Player.Despawn();
        Guides.Clear();
        _villagers.Clear();
        ForgetWhoIsWhere();
    }

    public object Save() => new { version = Version, actors = _villagers.Values.Select(Write).ToArray() };

    /// <summary>Whoever the save does not know has yet to come.</summary>
    public void Load(SavedPart saved)
    {
        bool hasIds = saved.ReadVersion("version", Version) >= Version;
        IReadOnlyList<SerializeActor> people = saved.ReadList<SerializeActor>("actors");
        if (people.Count == 0) throw new JsonException("Nobody lives there.");

        ForgetWhoIsWhere();
        foreach (SerializeActor person in people)
        {
            IActor? villager = worldActors.FirstOrDefault(one => hasIds ? one.Data.id == person.id : one.Data.name == person.name);
            if (villager is not null) Read(person, villager);
            else saved.LeaveOut($"nobody here is {person.id}, {person.name}");
        }
    }

    /// <summary>Everybody but the player, also who has yet to come.</summary>
    public IReadOnlyCollection<WorldNpcActor> worldActors => _villagers.Values;

    /// <summary>A scene of the story has the place to itself.</summary>
    public bool AreVillagersAway => _absences.Count > 0;

    internal DirectionGuidePool Guides { get; } = new(Stage.Current.Kit);

    public void RaiseTalkStarted(IActor villager) => TalkStarted.Tell(villager, Stage.Current.Log);
    public void RaiseTalkFinished(IActor villager) => TalkFinished.Tell(villager, Stage.Current.Log);

    /// <summary>Finds a villager.</summary>
    public bool TryGetActor(int id, [NotNullWhen(true)] out IActor? actor)
    {
        actor = _villagers.GetValueOrDefault(id);
        return actor is not null;
    }

    /// <inheritdoc cref="TryGetActor"/>
    public bool TryGetActorByName(string name, [NotNullWhen(true)] out IActor? actor)
    {
        actor = _villagers.Values.FirstOrDefault(villager => villager.Data.name == name);
        return actor is not null;
    }

    /// <summary>The player or a villager. While no game runs there are no villagers.</summary>
    public IActor? FindActor(ActorData person) => person is PlayerData ? GLOBAL.Player : _villagers.GetValueOrDefault(person.id);

    /// <summary>Whether he is where she is: by the plan of his day, or because he waits for her there.</summary>
    public bool IsHere(ActorData person) =>
        FindActor(person) is { } actor && (actor.Scene == GLOBAL.CurrentScene || actor is WorldNpcActor { IsWaiting: true });

    /// <summary>The same, and he is not on his way any more.</summary>
    public bool HasSettled(ActorData person) => IsHere(person) && FindActor(person) is not WorldNpcActor { IsWalking: true };

    /// <summary>Somebody stands where she is, and waits for her.</summary>
    public bool IsSheAwaited => _villagers.Values.Any(static villager => villager.IsWaiting);

    /// <summary>Whether she sees the face of a villager there, in the world.</summary>
    public bool HasFaceIn(Rect area)
    {
        foreach (WorldNpcActor villager in _villagers.Values)
        {
            if (villager.IsSeen && Faces.Over(villager.Position).Overlaps(area)) return true;
        }
        return false;
    }

    /// <summary>Keeps what she reads there off all faces but her own, also in a scene.</summary>
    public void KeepClearOfFaces(Clearing clearing, Rect area)
    {
        IReadOnlyList<ActorObject> others = _pawns.Lent;
        for (int i = 0; i < others.Count; i++)
        {
            Rect face = Faces.Over(others[i].Object.Foot);
            if (others[i].Object.IsActive && face.Overlaps(area)) clearing.KeepClearOf(face);
        }
    }

    /// <summary>Whether he is not to be met: he has yet to come, or has left.</summary>
    public bool IsLocked(IActor? actor) => actor is null || !_unlocked.Contains(actor);
    public bool IsBanned(IActor actor) => _banned.Contains(actor);

    /// <summary>Lets somebody come to the village.</summary>
    public void UnlockActor(ActorData person)
    {
        if (FindActor(person) is not WorldNpcActor villager || !_unlocked.Add(villager)) return;

        if (!_disabledToday.Contains(villager)) villager.StartTodaySchedule();
        ActorUnlocked.Tell(villager, Stage.Current.Log);
    }

    /// <summary>He leaves the village for good.</summary>
    public void Ban(IActor actor)
    {
        if (!_banned.Add(actor)) return;

        GameLog.Log($"Ban {actor.Name}");
        _unlocked.Remove(actor);
        (actor as WorldNpcActor)?.StopSchedule();
        ActorBanned.Tell(actor, Stage.Current.Log);
    }

    /// <summary>He is not to be seen before tomorrow.</summary>
    public void DisableForToday(IActor actor)
    {
        if (_disabledToday.Add(actor)) (actor as WorldNpcActor)?.StopSchedule();
    }

    /// <summary>He stays where he is, whatever the hour, until she has left that place or slept.</summary>
    public void PauseSchedule(IActor actor, Posture? posture = null)
    {
        if (actor is not WorldNpcActor villager) return;

        _paused.Add(villager);
        villager.Stay(posture);
    }

    /// <summary>A scene has left him standing somewhere. Now he is where he should be by now.</summary>
    public void ReleaseFromCutscene(IActor actor)
    {
        if (actor is not WorldNpcActor villager || !_paused.Remove(villager)) return;

        villager.StopSchedule();
        if (IsExpected(villager)) villager.StartTodaySchedule();
    }

    /// <summary>
    /// Lends a scene the body of a villager, or a double of the player in what she wears. It hears no taps and greets nobody.
    /// Where it stands, and when it goes back, is for the scene to say.
    /// </summary>
    public Loan<ActorObject> Borrow(IActor actor) => new(_pawns.Get(actor));

    /// <summary>The same for somebody who is only a look of <c>people.json</c>: a passer-by, or a goose.</summary>
    public Loan<ActorObject> Borrow(string look) => new(_pawns.Get(look));

    /// <summary>
    /// Gives a scene the place to itself. Until this is disposed no villager is seen, whatever happens meanwhile; their plans
    /// go on. Scenes may lie within each other: the villagers are back when the last of them has ended.
    /// </summary>
    public IDisposable KeepVillagersAway()
    {
        if (!AreVillagersAway) SystemLocator.DialogSystem.BreakOff(); // a scene within a scene leaves its words alone
        var absence = new Absence(this);
        _absences.Add(absence);
        _player.NoticesOthers = false;
        DespawnAll();
        ShowMobs();
        return absence;
    }

    /// <summary>Whoever belongs to a place makes room for a scene, too: Eni may play in it herself.</summary>
    internal void Welcome(PersistenceMob mob)
    {
        _mobs.RemoveAll(static one => one.IsDestroyed);
        _mobs.Add(mob);
        ShowMobs();
    }

    public static void AddItemReceiver(IActor actor, IItemReceiver receiver) => (actor as WorldNpcActor)?.ItemReceivers.AddUnique(receiver);
    public static void RemoveItemReceiver(IActor actor, IItemReceiver receiver) => (actor as WorldNpcActor)?.ItemReceivers.Remove(receiver);

    /// <summary>Who waits for more of this than so many, if anybody does.</summary>
    public IActor? FindWaiting(ItemData thing, int count) =>
        worldActors.FirstOrDefault(one => one.ItemReceivers.Exists(receiver => receiver.Wanted == thing && receiver.CountLeft > count));

    /// <summary>Puts everybody where the plan of his day wants him by now, but for those who stay with her.</summary>
    public void RefreshSchedules()
    {
        WorldNpcActor[] free = [.. _villagers.Values.Where(he => !_paused.Contains(he) || he.Scene != GLOBAL.CurrentScene)];
        foreach (WorldNpcActor villager in free) villager.StopSchedule(); // first, so that all spots are free
        foreach (WorldNpcActor villager in free.Where(IsExpected)) villager.StartTodaySchedule();
    }

    /// <summary>Shows all who are where the player is, and nobody else.</summary>
    public void SpawnSceneActors()
    {
        foreach (WorldNpcActor villager in _villagers.Values) villager.ShowWhereSeen();
    }

    public void DespawnAll()
    {
        foreach (WorldNpcActor villager in _villagers.Values) villager.Despawn();
    }

    /// <summary>Whether he has a plan for today.</summary>
    private bool IsExpected(IActor villager) => _unlocked.Contains(villager) && !_disabledToday.Contains(villager);

    private void EndAbsence(Absence absence)
    {
        if (!_absences.Remove(absence) || AreVillagersAway) return;

        _player.NoticesOthers = true;
        SpawnSceneActors();
        ShowMobs();
    }

    private void ShowMobs()
    {
        foreach (PersistenceMob mob in _mobs)
        {
            if (!mob.IsDestroyed) mob.Object.IsActive = !AreVillagersAway && mob.IsWelcome;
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
        LetEverybodyBack();
        RefreshSchedules();
    }

    /// <summary>Who has to go sets out. When hours were skipped, all have arrived.</summary>
    private void OnTimeChanged()
    {
        int minutes = Time.Now.TotalMinutes() - _lastTime.TotalMinutes();
        _lastTime = Time.Now;
        if (minutes is not (0 or 1 or MinutesBackAtMidnight)) RefreshSchedules();
        else
        {
            foreach (WorldNpcActor villager in _villagers.Values)
            {
                if (!_paused.Contains(villager)) villager.OnTimeChanged();
            }
        }
        if (!GLOBAL.App.IsInFlow) Guides.TakeTurns();
    }

    private void LiveOn(bool isAtRest)
    {
        foreach (WorldNpcActor villager in _villagers.Values) villager.LiveOn(isAtRest || _paused.Contains(villager));
    }

    /// <summary>She is in another place, and sees nobody vanish.</summary>
    private void LetThemGo()
    {
        foreach (IActor villager in _paused.ToArray()) ReleaseFromCutscene(villager);
    }

    private void LetEverybodyBack()
    {
        _disabledToday.Clear();
        _paused.Clear();
    }

    private void ForgetWhoIsWhere()
    {
        _unlocked.Clear();
        _banned.Clear();
        LetEverybodyBack();
    }

    /// <summary>Ends only itself, however often it is told to, and nothing in a later game.</summary>
    private sealed class Absence(ActorSystem actors) : IDisposable
    {
        public void Dispose() => actors.EndAbsence(this);
    }
}
