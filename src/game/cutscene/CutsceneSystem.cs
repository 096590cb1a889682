using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;
using actor;
using audio;
using core;
using environment;
using localization;
using relation;
using time;
using userInterface;

namespace cutscene;

/// <summary>
/// Plays cutscenes, and stores which ones the player has seen. Entry point of this folder: the <see cref="CutsceneQueue"/> picks the
/// next cutscene, a <see cref="Playback"/> runs it, <c>script/</c> parses the files of the authors, and <c>nodes/</c> contains
/// the steps.
/// </summary>
public sealed class CutsceneSystem : IGameSystem, ICutsceneSystem
{
    private const string StorySetting = "PELUNDI_STORY";

    // Music that has played for less time has just begun.
    private const float JustBegunSeconds = 1;

    private readonly Dictionary<CutsceneGraph, Date> _completed = [];
    private readonly List<CutsceneGraph> _playedThisRun = [];
    private Dictionary<int, CutsceneGraph> _cutscenesById = [];
    private CutsceneQueue _queue = null!;

    // The cutscene that PrepareNext has picked, for PlayQueued.
    private CutsceneGraph? _next;
    private SceneData? _placeAtStart;

    /// <summary>Raised when a cutscene begins, but not for others that play within it.</summary>
    public event Action? CutsceneStarted;

    /// <summary>Raised when a cutscene has ended or was cancelled, but not for others that play within it.</summary>
    public event Action? CutsceneEnded;

    /// <summary>Actors and props of the running cutscene.</summary>
    public CutscenePawnRegistry PawnRegistry { get; } = new();

    /// <summary>Full-screen layer that covers the village with black, pictures or text.</summary>
    public CutsceneScreenImage ScreenImage { get; private set; } = null!;

    /// <summary>The running cutscene, or null.</summary>
    public CutscenePlayback? Playback { get; private set; }

    /// <summary>Whether cutscenes play when their conditions hold. Switched off for development and tests.</summary>
    public bool IsStoryEnabled { get; set; }

    public bool IsPlaying { get; private set; }
    public IReadOnlyList<CutsceneGraph> PlayedThisRun => _playedThisRun;

    public string Alias => "CutsceneSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Story;

    public IEnumerator Initialize()
    {
        IReadOnlyList<CutsceneGraph> cutscenes = Stage.Current.Content.All<CutsceneGraph>();
        _cutscenesById = cutscenes.ToDictionary(static cutscene => cutscene.id);
        _queue = new CutsceneQueue([.. cutscenes.Where(static cutscene => cutscene.Script is { NeedsRegistration: false })], IsComplete);
        IsStoryEnabled = Stage.Current.Platform.Setting(StorySetting) != "off";
        ScreenImage = GLOBAL.PersistentScene.Add("Cutscene Screen").Add(new CutsceneScreenImage(Stage.Current.Theme)
        {
            GetFacePosition = static () => FaceBounds.At(GLOBAL.Player.Position).Center,
        });
        ScreenImage.Deactivate();
        SystemLocator.UISystem.CutsceneTaskBanner = ScreenImage.TaskBanner;
        yield break;
    }

    /// <summary>Whether the player has seen the cutscene to its end. One without a script counts as seen when it is due.</summary>
    public bool IsComplete(CutsceneGraph cutscene) => _completed.ContainsKey(cutscene);

    /// <summary>Day on which the player last saw the cutscene to its end, or null.</summary>
    public Date? DateCompleted(CutsceneGraph cutscene) => _completed.TryGetValue(cutscene, out Date date) ? date : null;

    /// <summary>Whether the villager has lines in a cutscene that the player has seen.</summary>
    public bool HasSpokenInCutscene(ActorData villager) =>
        _completed.Keys.Any(cutscene => cutscene.Script?.Speakers.Contains(villager) == true);

    public void SetComplete(CutsceneGraph cutscene, Date date) => _completed[cutscene] = date;

    public bool TryGetById(int id, [NotNullWhen(true)] out CutsceneGraph? cutscene) => _cutscenesById.TryGetValue(id, out cutscene);

    /// <summary>Queues the cutscene. It plays when the player arrives at its place and all conditions hold.</summary>
    public void RegisterToPlay(CutsceneGraph cutscene) => _queue.Register(cutscene);

    /// <summary>Removes the cutscene from the queue.</summary>
    public void Unregister(CutsceneGraph cutscene) => _queue.Remove(cutscene);

    public bool IsRegistered(CutsceneGraph cutscene) => _queue.Registered.Contains(cutscene);

    /// <summary>Whether the player only has to go to the cutscene's place, now or at another time of day.</summary>
    public bool IsWaiting(CutsceneGraph cutscene) => _queue.IsWaiting(cutscene);

    /// <summary>Keeps the cutscene from playing for this many days.</summary>
    public void Postpone(CutsceneGraph cutscene, int days) => _queue.Postpone(cutscene, Date.Now.GetDayOfStory() + days);

    /// <summary>Whether the cutscene has ended early before, to be repeated some days later.</summary>
    public bool IsPostponed(CutsceneGraph cutscene) => _queue.Postponed.ContainsKey(cutscene);

    /// <summary>
    /// Plays the cutscene at the player's next arrival at any place, even if it has been seen. For several or registered ones, see
    /// <see cref="CutsceneQueue.Force"/>.
    /// </summary>
    public void RegisterForceNext(CutsceneGraph cutscene) => _queue.Force(cutscene);

    /// <summary>Like <see cref="RegisterForceNext"/>, but before all other forced cutscenes.</summary>
    public void RegisterForceFirst(CutsceneGraph cutscene) => _queue.ForceFirst(cutscene);

    public bool PrepareNext()
    {
        _playedThisRun.Clear();
        if (IsStoryEnabled) CompleteQueuedWithoutScript();
        _next = IsStoryEnabled ? _queue.Dequeue() : null;
        if (_next is null) return false;

        ScreenImage.Activate(alpha: 1);
        return true;
    }

    public IEnumerator PlayQueued()
    {
        CutsceneGraph cutscene = _next ?? throw new InvalidOperationException("PrepareNext has not picked a cutscene.");
        try
        {
            Begin();
            yield return Perform(cutscene);
            _playedThisRun.Add(cutscene);
            yield return ScreenImage.Darken();
        }
        finally
        {
            End();
            ScreenImage.Deactivate();
        }
    }

    /// <summary>Plays the cutscene as soon as no other flow is running, at any place. The returned coroutine ends with it.</summary>
    public Coroutine DirectPlay(CutsceneGraph cutscene) => GLOBAL.App.EnqueueFlow(PlayAtOnce(cutscene));

    /// <summary>Plays the cutscene that is due at the current place, if any, without waiting for the player's next arrival.</summary>
    public void PlayNext()
    {
        if (IsStoryEnabled && _queue.Dequeue() is { } cutscene) DirectPlay(cutscene);
    }

    /// <summary>
    /// Plays a cutscene within another one, at its own place. Skips it if the player has seen it, unless it repeats.
    /// </summary>
    public IEnumerator ChainPlay(CutsceneGraph cutscene)
    {
        if (IsComplete(cutscene) && cutscene.Script is not { IsRepeatable: true }) yield break;

        yield return ScreenImage.Darken();
        PawnRegistry.ClearStage();
        if (cutscene.Script is { Places: [var place, ..] places } && !places.Contains(GLOBAL.CurrentScene))
        {
            yield return GLOBAL.App.LoadPlace(place);
        }
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        yield return Perform(cutscene);
        yield return ScreenImage.Darken();
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        PawnRegistry.ClearStage();
    }

    public void NewGame() => Clear();

    public void Clear()
    {
        PawnRegistry.Clear();
        _completed.Clear();
        _queue.Clear();
        _playedThisRun.Clear();
        _next = null;
    }

    public object Save() => new SerializeData(
        [.. _cutscenesById.Values.Select(ToSaveData)],
        [.. _queue.Registered.Select(static cutscene => cutscene.id)],
        [.. _queue.Postponed.Select(static cutscene => new PostponedScene(cutscene.Key.id, cutscene.Value))]);

    public void Load(SavedPart saved)
    {
        foreach ((int id, _, Date date) in saved.ReadList<CutsceneSerialize>("cutscenes").Where(static cutscene => cutscene.isComplete))
        {
            // With an invalid date, the cutscene still counts as seen.
            if (TryGetById(id, out CutsceneGraph? cutscene)) SetComplete(cutscene, date.IsValid() ? date : Date.DayOne);
            else saved.Skip($"there is no cutscene {id}");
        }
        foreach (int id in saved.ReadList<int>("registerPlayCutscene"))
        {
            if (TryGetById(id, out CutsceneGraph? cutscene)) RegisterToPlay(cutscene);
            else saved.Skip($"there is no cutscene {id} to queue");
        }
        foreach ((int id, int day) in saved.ReadList<PostponedScene>("postponed"))
        {
            if (TryGetById(id, out CutsceneGraph? cutscene)) _queue.Postpone(cutscene, day);
            else saved.Skip($"there is no cutscene {id} to postpone");
        }
    }

    private IEnumerator PlayAtOnce(CutsceneGraph cutscene)
    {
        GLOBAL.App.Pause();
        ScreenImage.Activate(alpha: 0);
        try
        {
            using (new CutsceneScope())
            {
                yield return ScreenImage.SetBlack(0.5f);
                Begin();
                yield return new TryCoroutine(ChainPlay(cutscene)); // an error must not end the game
                End();
            }
            GLOBAL.Player.Spawn();
            SystemLocator.UISystem.ReturnToHud(); // also resumes the village
            SystemLocator.AudioSystem.PlaySceneMusic();
            yield return ScreenImage.ClearScreen(0.5f);
        }
        finally
        {
            End(); // only has an effect if the cutscene was cancelled
            ScreenImage.Deactivate();
        }
    }

    private IEnumerator Perform(CutsceneGraph cutscene)
    {
        if (cutscene.Script is not { } script)
        {
            CompleteWithoutScript(cutscene);
            yield break;
        }

        CutscenePlayEvent.Raise(cutscene);
        using var assets = new CutsceneAssets(script.Parts.Values, ScreenImage.ProgressBar);
        yield return Load(assets);
        SceneObject root = GLOBAL.PersistentScene.Add($"Cutscene {cutscene}");
        CutscenePlayback? outerPlayback = Playback; // not null within another cutscene
        CutscenePlayback playback = root.Add(new CutscenePlayback(cutscene, PawnRegistry, ScreenImage));
        Playback = playback;
        bool isFinished = false;
        try
        {
            yield return playback.Play(script.Parts);
            isFinished = true;
        }
        finally
        {
            playback.UpdateClock(isFinished);
            Playback = outerPlayback;
            root.DestroyNow(); // also stops its coroutines
        }
        if (playback.PostponedDays > 0)
        {
            Postpone(cutscene, playback.PostponedDays);
            RegisterToPlay(cutscene); // a quest may still depend on it
            yield break;
        }
        SetComplete(cutscene, Date.Now);
        CutsceneCompleteEvent.Raise(cutscene);
        Unlock(script);
    }

    /// <summary>
    /// Loads the assets. Music that has just begun is muted meanwhile, since the cutscene may start with other music or in
    /// silence.
    /// </summary>
    private static IEnumerator Load(CutsceneAssets assets)
    {
        SoundSource music = SystemLocator.AudioSystem.Theme;
        music.Volume = music.PositionSeconds < JustBegunSeconds ? 0 : 1;
        try
        {
            yield return assets.Load();
        }
        finally
        {
            music.Volume = 1;
        }
    }

    /// <summary>Marks queued cutscenes without a script as seen, since other cutscenes wait for them.</summary>
    private void CompleteQueuedWithoutScript()
    {
        foreach (CutsceneGraph cutscene in _queue.Registered.Where(static cutscene => cutscene.Script is null).ToArray())
        {
            Unregister(cutscene);
            CompleteWithoutScript(cutscene);
        }
    }

    /// <summary>Marks a cutscene without a script as seen.</summary>
    private void CompleteWithoutScript(CutsceneGraph cutscene)
    {
        GameLog.Log($"{cutscene} has no script and counts as seen");
        SetComplete(cutscene, Date.Now);
    }

    private static void Unlock(CutsceneScript script)
    {
        foreach (ActorData person in script.UnlockedActors)
        {
            SystemLocator.ActorSystem.UnlockActor(person);
            if (SystemLocator.ActorSystem.FindActor(person) is { } actor) SystemLocator.RelationSystem.Records[actor].HasMet = true;
        }
        script.UnlockedPlaces.ForEach(SystemLocator.EnvironmentSystem.Unlock);
    }

    private void Begin()
    {
        IsPlaying = true;
        _placeAtStart = GLOBAL.CurrentScene;
        SystemLocator.UISystem.CloseAllPanels();
        CutsceneStarted.RaiseSafely(Stage.Current.Log);
    }

    private void End()
    {
        if (!IsPlaying) return;

        IsPlaying = false; // already false for the listeners below
        // Raised before the actors are removed: it sends home villagers whom an earlier cutscene has left standing, not those of
        // this one.
        if (GLOBAL.CurrentScene != _placeAtStart) GameEvents.RaiseSceneChanged();
        PawnRegistry.Clear();
        CutsceneEnded.RaiseSafely(Stage.Current.Log);
    }

    private CutsceneSerialize ToSaveData(CutsceneGraph cutscene) =>
        new(cutscene.id, IsComplete(cutscene), DateCompleted(cutscene) ?? default);

    /// <summary>Format of the saved data. The names are part of every saved game.</summary>
    private sealed record SerializeData(CutsceneSerialize[] cutscenes, int[] registerPlayCutscene, PostponedScene[] postponed);

    /// <summary>A cutscene that has ended early, and the day of the story from which it may play again.</summary>
    private readonly record struct PostponedScene(int id, int day);

    /// <summary>The date is valid only if the cutscene is complete.</summary>
    private sealed record CutsceneSerialize([property: JsonRequired] int id, bool isComplete, Date dateComplete);
}
