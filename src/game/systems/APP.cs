using System.Collections;
using System.Numerics;
using actor;
using gameEvent;
using localization;
using rules;
using time;
using userInterface;

namespace core;

/// <summary>
/// The course of play: from the main menu into a game, through its places and hours, and back. Each way there is a flow
/// with several waits. They all go through one gate, <see cref="Play"/>, so that no two ever meet.
/// </summary>
public sealed class APP : Component
{
    private const float FadeSeconds = 0.2f;

    // However quickly a place is there, she sees that she is on her way.
    private const float LeastLoadingSeconds = 1.5f;

    // Hours that pass take a moment.
    private const float ForwardSeconds = 3;

    private static readonly Time StartTime = Time._10AM;
    private static readonly Date StartDate = Date.DayOne;

    private static readonly LocalizeString Trouble = new(1, "App", "Ada yang tidak beres");
    private static readonly LocalizeString BroughtHome = new(2, "App", "Kamu diantar pulang");
    private static readonly LocalizeString ClosingTime = new(3, "App", "Sudah tutup");

    private readonly ActivityOverlay _activity = new(new Kit(Stage.Current));
    private Routine? _flow;
    private bool _isPaused;

    private static SceneLoader SceneLoader => SystemLocator.SceneLoader;
    private static SceneReference MainMenu => GLOBAL.GlobalData.mainMenuScene;
    private static SceneReference LoadingScene => GLOBAL.GlobalData.loadingScene;
    private static IPlayerActor Player => GLOBAL.Player;

    private bool IsInFlow => _flow is { IsDone: false };

    /// <summary>The facts of the running game, as a save keeps them.</summary>
    public static string SaveFacts() => FactsRecord.Write(GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);
    public static void LoadFacts(string? text) => FactsRecord.Read(text, GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    public void PlayNewGame(string playerName) => Play(BeginNewGame(playerName), rescue: LeaveGame);
    public void ToMainMenu() => Play(LeaveGame(), rescue: LeaveGame);

    /// <summary>Takes her to another place. False when she is on her way already, or something else is under way.</summary>
    public bool LoadArea(SceneData target) => Play(GoTo(target), rescue: BringHome);

    /// <summary>Takes her to a point of another place, or to where one usually arrives there.</summary>
    public bool FastTravel(SceneData target, Vector2? position = null) => Play(RideTo(target, position), rescue: BringHome);

    /// <summary>Lets hours pass behind a picture that says what she does meanwhile. The village has moved on afterwards.</summary>
    public bool ForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        Play(PassTime(minutes, actionName, onCompleteBeforeFadeOut, onComplete), rescue: BringHome);

    /// <summary>The same within something else that goes on, such as a lesson: nobody else notices.</summary>
    public bool JustForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        Play(PassTimeQuietly(minutes, actionName, onCompleteBeforeFadeOut, onComplete), rescue: BringHome);

    /// <summary>The village stands still: she reads, talks, or has a panel open.</summary>
    public void Pause()
    {
        if (_isPaused) return;

        _isPaused = true;
        Player.Locomotion?.Stop();
        SystemLocator.InputService.Disable();
        SystemLocator.GameClock.Stop();
        AppPausedEvent.Raise();
    }

    public void Resume()
    {
        if (!_isPaused) return;

        _isPaused = false;
        SystemLocator.GameClock.Start();
        SystemLocator.InputService.Enable();
        AppResumedEvent.Raise();
    }

    internal static IEnumerator ShowMainMenu()
    {
        GLOBAL.InMainMenu = true;
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Load(MainMenu);
        yield return SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    protected override void OnCreate() => Object.AddChild("Activity").Add(_activity).IsEnabled = false;

    /// <summary>Begins a flow, unless another one is under way. If it fails, the rescue leads her to where she can play on.</summary>
    private bool Play(IEnumerator flow, Func<IEnumerator> rescue)
    {
        if (IsInFlow) return false;

        _flow = Run(PlayOrRescue(flow, rescue));
        return true;
    }

    private IEnumerator PlayOrRescue(IEnumerator flow, Func<IEnumerator> rescue)
    {
        var attempt = new Attempt(flow);
        yield return attempt;
        if (attempt.Failure is null) yield break;

        _activity.IsEnabled = false;
        BusyOverlayRequest.Raise(false); // what failed may have been saving
        var rescuing = new Attempt(rescue());
        yield return rescuing;
        if (rescuing.Failure is not null) yield return new Attempt(LeaveGame());

        yield return SceneLoader.Unload(LoadingScene);
        yield return SceneLoader.FadeIn(0);
        ShowMessageRequest.Raise(GLOBAL.InMainMenu ? Trouble : BroughtHome, null);
    }

    private IEnumerator BeginNewGame(string playerName)
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return SceneLoader.Unload(MainMenu);
        ResetWorld();
        SystemRegistry.Load();
        Player.SetName(playerName);

        SystemLocator.GameClock.Set(Time._6AM, Date.Tomorrow);
        yield return PutUp(GLOBAL.MotherHouseScene);
        StartGameplay();
        GameplayStartedEvent.Raise();
        GameEvents.RaiseDayStarted();
        GameEvents.RaiseGameplayStarted();
        yield return SceneLoader.FadeIn(FadeSeconds);
    }

    private IEnumerator GoTo(SceneData target)
    {
        yield return SceneLeavingEvent.Raise(target);
        yield return SceneLoader.FadeOut(FadeSeconds);
        GLOBAL.CameraRig.ShoutDown();
        yield return SceneChangeEvent.Raise(target);
        Pause();
        yield return ChangeScene(target);
        Arrive();
        yield return SceneEnteredEvent.Raise(target);
        yield return SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
        if (target.isDoorSoundScene) GLOBAL.SoundLibrary.doorStop.PlaySound();
        yield return AreaShownEvent.Raise(target);
    }

    private IEnumerator RideTo(SceneData target, Vector2? position)
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        Player.Despawn();
        GLOBAL.CameraRig.ShoutDown();
        Pause();
        yield return ChangeScene(target);
        if (position is { } point) Player.Position = point;
        Player.Spawn();
        Arrive();
        yield return SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Puts another place in place of this one, behind the picture of somebody on her way.</summary>
    private static IEnumerator ChangeScene(SceneData place)
    {
        double earliestEnd = Stage.Current.Now + LeastLoadingSeconds;
        yield return SceneLoader.Load(LoadingScene);
        GameEvents.RaiseSceneChanging(place);
        yield return PutUp(place);
        GameEvents.RaiseSceneChanged();
        yield return Wait.Until(() => Stage.Current.Now >= earliestEnd);
        yield return SceneLoader.Unload(LoadingScene);
    }

    /// <summary>The bare change: the old place goes first, so that there are never two.</summary>
    private static IEnumerator PutUp(SceneData place)
    {
        SceneReference scene = place.sceneRef ?? throw new InvalidOperationException($"There is nothing to see in {place} yet.");
        SystemLocator.EnvironmentSystem.ClearCurrentPathGrid();
        yield return SceneLoader.Unload(GLOBAL.CurrentScene.sceneRef);
        yield return SceneLoader.Load(scene);
        GLOBAL.PreviousScene = GLOBAL.CurrentScene;
        GLOBAL.CurrentScene = place;
        SystemLocator.EnvironmentSystem.OnSceneLoaded();
        GLOBAL.SceneBlackboard.Reset();
    }

    private void StartGameplay()
    {
        Player.Spawn();
        Arrive();
        SystemLocator.GameClock.Start();
        SystemLocator.InputService.Enable();
        SystemLocator.AudioSystem.PlaySceneMusic();
    }

    private void Arrive()
    {
        Resume();
        SystemLocator.ActorSystem.SpawnSceneActors();
        GLOBAL.CameraRig.Activated(Player.SceneObject);
        SystemLocator.UISystem.ReturnToHud();
    }

    private IEnumerator BringHome()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return PutUp(GLOBAL.HomeScene);
        StartGameplay();
    }

    private static IEnumerator LeaveGame()
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return new Attempt(ForgetGame()); // whatever is broken in the game, the menu comes
        yield return ShowMainMenu();
    }

    private static IEnumerator ForgetGame()
    {
        GLOBAL.App.Pause();
        SystemLocator.UISystem.CloseAllPanels();
        yield return SceneLoader.Unload(GLOBAL.CurrentScene.sceneRef);
        SystemLocator.ClearAll();
        GameEvents.Clear();
        GLOBAL.ResetForNewGame();
        GLOBAL.CameraRig.ShoutDown();
    }

    private void ResetWorld()
    {
        GLOBAL.ResetForNewGame();
        EVENT.ClearAll();
        GameEvents.Clear();
        SystemLocator.GameClock.Set(StartTime, StartDate);
        Player.SetName("Player");
        GameEvents.TimeChanged += OnTimeChanged;
    }

    /// <summary>Once a minute: is the place where she is still open? While something else is under way, that can wait.</summary>
    private void OnTimeChanged()
    {
        if (IsInFlow || GLOBAL.CurrentScene.schedule is not { } hours || hours.IsOpenNow(out _)) return;

        GLOBAL.SoundLibrary.quitWork.PlaySound();
        Play(SeeOut(GLOBAL.CurrentScene), rescue: BringHome);
    }

    /// <summary>The place closes: she is told so, and is out in the street.</summary>
    private IEnumerator SeeOut(SceneData place)
    {
        Pause();
        yield return ShowMessageRequest.Wait($"{place.Name} {ClosingTime}");
        yield return GoTo(place.gatesDic.Keys.LastOrDefault(neighbour => neighbour.IsOutdoors) ?? GLOBAL.HomeScene);
    }

    private IEnumerator PassTime(int minutes, string actionName, Action? beforeFadeOut, Action? onComplete)
    {
        yield return SceneLoader.FadeOut(FadeSeconds);
        Pause();
        yield return ShowActivity(minutes, actionName);
        SystemLocator.UISystem.ReturnToHud();
        Resume();
        beforeFadeOut?.Invoke();
        yield return SceneLoader.FadeIn(FadeSeconds);
        onComplete?.Invoke();
        GameEvents.RaiseTimeForwarded(minutes);
    }

    private IEnumerator PassTimeQuietly(int minutes, string actionName, Action? beforeFadeOut, Action? onComplete)
    {
        bool wasRunning = SystemLocator.GameClock.IsRunning;
        SystemLocator.GameClock.Stop();
        yield return SceneLoader.FadeOut(FadeSeconds);
        yield return ShowActivity(minutes, actionName);
        beforeFadeOut?.Invoke();
        yield return SceneLoader.FadeIn(FadeSeconds);
        if (wasRunning) SystemLocator.GameClock.Start();
        onComplete?.Invoke();
    }

    private IEnumerator ShowActivity(int minutes, string actionName)
    {
        _activity.Text = actionName;
        _activity.IsEnabled = true;
        for (int minute = 0; minute < minutes; minute++) SystemLocator.GameClock.AddMinutes(1);
        yield return Wait.Seconds(ForwardSeconds);
        _activity.IsEnabled = false;
    }
}
