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
/// Plays the scenes of her story, and remembers which she has seen. The front door of this folder. When one comes is for the
/// <see cref="SceneQueue"/> to say, how it goes on for its <see cref="Performance"/>. What authors can write stands in
/// <c>script/</c>, what each step does in <c>nodes/</c>.
/// </summary>
public sealed class CutsceneSystem : IGameSystem, ICutsceneSystem
{
    private const string StorySetting = "PELUNDI_STORY";
    private const float JustBegunSeconds = 1;

    private readonly Dictionary<CutsceneGraph, Date> _completed = [];
    private readonly List<CutsceneGraph> _playedThisRun = [];
    private Dictionary<int, CutsceneGraph> _scenesById = [];
    private SceneQueue _queue = null!;
    private CutsceneGraph? _next;
    private SceneData? _begunIn;

    /// <summary>A scene begins, and whoever only belongs to everyday life goes out of sight.</summary>
    public event Action? CutsceneStarted;
    public event Action? CutsceneEnded;

    /// <summary>Who is on stage.</summary>
    public CutscenePawnRegistry PawnRegistry { get; } = new();

    /// <summary>What is seen in place of the village.</summary>
    public CutsceneScreenImage ScreenImage { get; private set; } = null!;

    /// <summary>The scene that plays now, if one does.</summary>
    public Performance? Performance { get; private set; }

    /// <summary>Without it she lives in the village as if nothing ever happened there: for developers and their tests.</summary>
    public bool TellsStory { get; set; }

    public bool IsPlaying { get; private set; }
    public IReadOnlyList<CutsceneGraph> PlayedThisRun => _playedThisRun;

    public string Alias => "CutsceneSystem";
    public LocalizeString Keeps => LeftOutTexts.Story;

    public IEnumerator Initialize()
    {
        IReadOnlyList<CutsceneGraph> scenes = Stage.Current.Content.All<CutsceneGraph>();
        _scenesById = scenes.ToDictionary(static scene => scene.id);
        _queue = new SceneQueue([.. scenes.Where(static scene => scene.Script is { WaitsForCall: false })], IsComplete);
        TellsStory = Stage.Current.Machine.Setting(StorySetting) != "off";
        ScreenImage = GLOBAL.PersistentScene.Add("Cutscene Screen").Add(new CutsceneScreenImage(Stage.Current.Kit)
        {
            Face = static () => Faces.Over(GLOBAL.Player.Position).Middle,
        });
        ScreenImage.Deactivate();
        SystemLocator.UISystem.Task = ScreenImage.Task;
        yield break;
    }

    /// <summary>She has seen it to its end.</summary>
    public bool IsComplete(CutsceneGraph scene) => _completed.ContainsKey(scene);

    /// <summary>The day on which she has last seen it to its end, or null.</summary>
    public Date? DateCompleted(CutsceneGraph scene) => _completed.TryGetValue(scene, out Date date) ? date : null;

    /// <summary>He has spoken in a scene of her story, whether or not they have talked in the village since.</summary>
    public bool HasHeard(ActorData villager) => _completed.Keys.Any(scene => scene.Script?.Speakers.Contains(villager) == true);

    public void SetComplete(CutsceneGraph scene, Date date) => _completed[scene] = date;

    public bool TryGetById(int id, [NotNullWhen(true)] out CutsceneGraph? scene) => _scenesById.TryGetValue(id, out scene);

    /// <summary>It waits for the next time that she arrives somewhere and all its conditions hold.</summary>
    public void RegisterToPlay(CutsceneGraph scene) => _queue.Register(scene);

    /// <summary>It does not come after all.</summary>
    public void Withdraw(CutsceneGraph scene) => _queue.Withdraw(scene);

    public bool IsRegistered(CutsceneGraph scene) => _queue.Registered.Contains(scene);

    /// <summary>She only has to go where it plays.</summary>
    public bool IsWaiting(CutsceneGraph scene) => _queue.IsWaiting(scene);

    /// <summary>It comes again in so many days, or later.</summary>
    public void Postpone(CutsceneGraph scene, int days) => _queue.Postpone(scene, Date.Now.GetDayOfStory() + days);

    /// <summary>It has ended early, and comes again in some days.</summary>
    public bool IsPostponed(CutsceneGraph scene) => _queue.Postponed.ContainsKey(scene);

    /// <summary>It plays as soon as she arrives anywhere, also once more. Of several: see <see cref="SceneQueue.Force"/>.</summary>
    public void RegisterForceNext(CutsceneGraph scene) => _queue.Force(scene);

    /// <summary>The same, and whatever else must play then waits for the time after that.</summary>
    public void RegisterBeforeAll(CutsceneGraph scene) => _queue.PutFirst(scene);

    public bool PrepareNext()
    {
        _playedThisRun.Clear();
        if (TellsStory) PassOverUnstaged();
        _next = TellsStory ? _queue.Take() : null;
        if (_next is null) return false;

        ScreenImage.Activate(1);
        return true;
    }

    public IEnumerator PlayQueued()
    {
        CutsceneGraph scene = _next ?? throw new InvalidOperationException("No scene was chosen.");
        try
        {
            Begin();
            yield return Perform(scene);
            _playedThisRun.Add(scene);
            yield return ScreenImage.Darken();
        }
        finally
        {
            End();
            ScreenImage.Deactivate();
        }
    }

    /// <summary>Plays it as soon as nothing else is under way, wherever she stands. Whoever yields this waits for its end.</summary>
    public Routine DirectPlay(CutsceneGraph scene) => GLOBAL.App.PlayInTurn(PlayAtOnce(scene));

    /// <summary>Plays what would come if she arrived here only now: what it has waited for has happened.</summary>
    public void PlayNext()
    {
        if (TellsStory && _queue.Take() is { } scene) DirectPlay(scene);
    }

    /// <summary>A step of another scene: this one plays within it, in its own place.</summary>
    public IEnumerator ChainPlay(CutsceneGraph scene)
    {
        if (IsComplete(scene) && scene.Script is not { ComesEveryTime: true }) yield break;

        yield return ScreenImage.Darken();
        PawnRegistry.Empty();
        if (scene.Script is { Places: [var place, ..] places } && !places.Contains(GLOBAL.CurrentScene))
        {
            yield return GLOBAL.App.PutUp(place);
        }
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        yield return Perform(scene);
        yield return ScreenImage.Darken();
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
        PawnRegistry.Empty();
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
        [.. _scenesById.Values.Select(Write)],
        [.. _queue.Registered.Select(static scene => scene.id)],
        [.. _queue.Postponed.Select(static scene => new PostponedScene(scene.Key.id, scene.Value))]);

    public void Load(SavedPart saved)
    {
        foreach ((int id, _, Date date) in saved.ReadList<CutsceneSerialize>("cutscenes").Where(static scene => scene.isComplete))
        {
            // Whatever has become of the day, she has seen it.
            if (TryGetById(id, out CutsceneGraph? scene)) SetComplete(scene, date.Exists() ? date : Date.DayOne);
            else saved.LeaveOut($"there is no scene {id}");
        }
        foreach (int id in saved.ReadList<int>("registerPlayCutscene"))
        {
            if (TryGetById(id, out CutsceneGraph? scene)) RegisterToPlay(scene);
            else saved.LeaveOut($"there is no scene {id} to come");
        }
        foreach ((int id, int day) in saved.ReadList<PostponedScene>("postponed"))
        {
            if (TryGetById(id, out CutsceneGraph? scene)) _queue.Postpone(scene, day);
            else saved.LeaveOut($"there is no scene {id} to come again");
        }
    }

    private IEnumerator PlayAtOnce(CutsceneGraph scene)
    {
        GLOBAL.App.Pause();
        ScreenImage.Activate(0);
        try
        {
            using (new Interlude())
            {
                yield return ScreenImage.SetBlack(0.5f);
                Begin();
                yield return new Attempt(ChainPlay(scene)); // whatever is wrong with it, her life goes on
                End();
            }
            GLOBAL.Player.Spawn();
            SystemLocator.UISystem.ReturnToHud(); // which lets the village live again
            SystemLocator.AudioSystem.PlaySceneMusic();
            yield return ScreenImage.ClearScreen(0.5f);
        }
        finally
        {
            End();
            ScreenImage.Deactivate();
        }
    }

    private IEnumerator Perform(CutsceneGraph scene)
    {
        if (scene.Script is not { } script)
        {
            PassOver(scene);
            yield break;
        }

        CutscenePlayEvent.Raise(scene);
        using var assets = new SceneAssets(script.Parts.Values, ScreenImage.Bar);
        yield return Load(assets);
        SceneObject stage = GLOBAL.PersistentScene.Add($"Cutscene {scene}");
        Performance? around = Performance; // this one may play in the middle of another
        Performance playing = stage.Add(new Performance(scene, PawnRegistry, ScreenImage));
        Performance = playing;
        bool isOver = false;
        try
        {
            yield return playing.Play(script.Parts);
            isOver = true;
        }
        finally
        {
            playing.SetClock(isOver);
            Performance = around;
            stage.DestroyNow(); // and with it all that still goes on beside it
        }
        if (playing.ComesAgainIn > 0)
        {
            Postpone(scene, playing.ComesAgainIn);
            RegisterToPlay(scene); // whoever has called it still counts on it
            yield break;
        }
        SetComplete(scene, Date.Now);
        CutsceneCompleteEvent.Raise(scene);
        Unlock(script);
    }

    /// <summary>Music that has only just begun is not heard meanwhile: the scene may begin with another, or in silence.</summary>
    private static IEnumerator Load(SceneAssets assets)
    {
        SoundSource music = SystemLocator.AudioSystem.Theme;
        music.Volume = music.Seconds < JustBegunSeconds ? 0 : 1;
        try
        {
            yield return assets.Load();
        }
        finally
        {
            music.Volume = 1;
        }
    }

    /// <summary>They could never come, and others wait for them.</summary>
    private void PassOverUnstaged()
    {
        foreach (CutsceneGraph scene in _queue.Registered.Where(static scene => scene.Script is null).ToArray())
        {
            Withdraw(scene);
            PassOver(scene);
        }
    }

    /// <summary>Nobody has staged it yet. Her life goes on as if she had seen it.</summary>
    private void PassOver(CutsceneGraph scene)
    {
        GameLog.Log($"Nobody has staged {scene} yet");
        SetComplete(scene, Date.Now);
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
        (IsPlaying, _begunIn) = (true, GLOBAL.CurrentScene);
        SystemLocator.UISystem.CloseAllPanels();
        CutsceneStarted.Tell(Stage.Current.Log);
    }

    private void End()
    {
        if (!IsPlaying) return;

        IsPlaying = false; // whoever hears of it leads her through her everyday life again
        // Before the stage is empty, since it sends home whom the last scene has left standing.
        if (GLOBAL.CurrentScene != _begunIn) GameEvents.RaiseSceneChanged();
        PawnRegistry.Clear();
        CutsceneEnded.Tell(Stage.Current.Log);
    }

    private CutsceneSerialize Write(CutsceneGraph scene) => new(scene.id, IsComplete(scene), DateCompleted(scene) ?? default);

    /// <summary>Its part of a save. The names stand in every saved game.</summary>
    private sealed record SerializeData(CutsceneSerialize[] cutscenes, int[] registerPlayCutscene, PostponedScene[] postponed);

    /// <summary>It has ended early, and may come again on this day of her story.</summary>
    private readonly record struct PostponedScene(int id, int day);

    /// <summary>The day only means something when she has seen the scene.</summary>
    private sealed record CutsceneSerialize([property: JsonRequired] int id, bool isComplete, Date dateComplete);
}
