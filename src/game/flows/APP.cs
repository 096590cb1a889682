using System.Collections;
using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using gameEvent;
using localization;
using rules;
using save;
using time;
using tovarine.util;
using userInterface;

namespace flows;

/// <summary>
/// Implements the course of the game: from the main menu into a game, through its places and days, and back. Each flow is a
/// coroutine in <c>flows/</c>, and all of them go through one <see cref="FlowLock"/>, so that only one runs at a time.
/// </summary>
public sealed class APP : Component, IApp
{
    private readonly TimeSkip _timeSkip = new();
    private readonly MiniGames _miniGames = new();
    private readonly FlowLock _flowLock = new();
    private readonly List<Coroutine> _queuedFlows = [];
    private bool _isVillagePaused;

    public bool IsInFlow => _flowLock.IsInUse;
    public bool BlocksPlayer => _flowLock.IsLocked;
    public bool IsInDialogue => SystemLocator.DialogSystem.IsTalking;
    public bool IsFlowSuspended { get => IsPaused; set => IsPaused = value; } // the flows are coroutines of this component
    public bool IsIdle => !IsInFlow && !IsInDialogue;

    /// <summary>Returns the facts of the running game as a text for a save.</summary>
    public static string SaveFacts() => FactsRecord.Write(GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    /// <inheritdoc cref="FactsRecord.Read"/>
    public static void LoadFacts(string? text) =>
        FactsRecord.Read(text, GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    public bool Play(IEnumerator flow, Func<IEnumerator>? rescue = null, LocalizeString? failureMessage = null) =>
        _flowLock.TryStart(() => Run(PlayOrRescue(flow, rescue ?? PlaceChange.BringHome, failureMessage ?? AppTexts.Trouble)));

    public Coroutine EnqueueFlow(IEnumerator flow)
    {
        _queuedFlows.RemoveAll(static queued => queued.IsDone);
        _queuedFlows.Add(Run(PlayWhenFree(flow)));
        return _queuedFlows[^1];
    }

    public IEnumerator LoadPlace(SceneData place) => PlaceChange.LoadPlace(place);

    public IEnumerator GivePlayerControl(Func<bool> until)
    {
        using IDisposable nesting = _flowLock.AllowNested();
        yield return Wait.Until(() => !BlocksPlayer && until());
    }

    public void CancelFlows()
    {
        _flowLock.StopOuterFlows();
        _queuedFlows.ForEach(static queued => queued.Stop());
    }

    public bool PlayNewGame(string playerName) => Play(MenuAndGame.BeginNewGame(playerName), rescue: MenuAndGame.ReturnToMainMenu);

    public bool ToMainMenu() => Play(MenuAndGame.ReturnToMainMenu(), rescue: MenuAndGame.ReturnToMainMenu);

    public bool LoadArea(SceneData target) => PlayInVillage(PlaceChange.GoTo(target));

    public bool FastTravel(SceneData target, Vector2? position = null) => PlayInVillage(PlaceChange.RideTo(target, position));

    public bool ToNextDay() => PlayInVillage(Night.Sleep());

    public bool ForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        PlayInVillage(_timeSkip.Forward(minutes, actionName, onCompleteBeforeFadeOut, onComplete));

    public bool JustForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        PlayInVillage(_timeSkip.ForwardQuietly(minutes, actionName, onCompleteBeforeFadeOut, onComplete));

    public bool LoadMiniGame<T>(SceneReference scene, Action<T> setUp) where T : MiniGameExecutor =>
        PlayInVillage(_miniGames.Play(scene, setUp));

    public bool QuitMiniGame(TimeRunner? clock, bool onlyUnload, SceneData? place, Action? onComplete) =>
        _miniGames.Quit(new MiniGames.Ending(clock, onlyUnload, place, onComplete));

    public void Pause()
    {
        if (_isVillagePaused) return;

        _isVillagePaused = true;
        GLOBAL.Player.Locomotion?.Stop();
        SystemLocator.InputService.Disable();
        SystemLocator.GameClock.Stop();
        AppPausedEvent.Raise();
    }

    public void Resume()
    {
        if (!_isVillagePaused) return;

        _isVillagePaused = false;
        SystemLocator.GameClock.Start();
        SystemLocator.InputService.Enable();
        AppResumedEvent.Raise();
    }

    protected override void OnCreate()
    {
        SystemLocator.UISystem.CheckPlayerBusy = () => GLOBAL.IsScenePlaying || SystemLocator.SceneLoader.IsDark || IsInDialogue;
        EVENT.Register<SaveGameRequest>(OnSaveRequest);
        EVENT.Register<LoadGameRequest>(OnLoadRequest);
    }

    // Returning to the main menu also stops the watcher, but the window may be closed during a game.
    protected override void OnDisable() => ClosingTimeWatcher.Stop();

    // Refused during a flow, when the player is between two places, and in the main menu, where an empty game would replace a
    // real save.
    private IEnumerator OnSaveRequest(SaveGameRequest request)
    {
        bool hasStarted = !GLOBAL.InMainMenu && !IsInFlow && Play(SaveAndLoad.Save(request));
        if (hasStarted) yield return _flowLock.InnermostFlow;
        else request.result = RequestResult.Fail(AppTexts.NotNow);
    }

    private void OnLoadRequest(LoadGameRequest request) =>
        request.handled = UserFileService.Slots.TryGetValue(request.fileType, out UserFile? saved)
            && !saved.isEmpty && this.PlayFromSaveFile(saved);

    /// <summary>
    /// Starts a flow that needs the village. Refused in the main menu: a place loaded there would remain beside the first place of the
    /// next game.
    /// </summary>
    private bool PlayInVillage(IEnumerator flow) => !GLOBAL.InMainMenu && Play(flow);

    private IEnumerator PlayWhenFree(IEnumerator flow)
    {
        while (IsInFlow || !Play(flow)) yield return null;
        yield return _flowLock.InnermostFlow;
    }

    private IEnumerator PlayOrRescue(IEnumerator flow, Func<IEnumerator> rescue, LocalizeString failureMessage)
    {
        // Lets the caller finish first. It may, for example, be about to start the clock.
        yield return null;
        var attempt = new TryCoroutine(flow);
        yield return attempt;
        if (attempt.Failure is null) yield break;

        _timeSkip.HideOverlay();
        BusyOverlayRequest.Raise(false); // the failed flow may have been a save
        var rescuing = new TryCoroutine(rescue());
        yield return rescuing;
        if (rescuing.Failure is not null) yield return new TryCoroutine(MenuAndGame.ReturnToMainMenu());

        yield return SystemLocator.SceneLoader.Unload(GLOBAL.GlobalData.loadingScene);
        yield return SystemLocator.SceneLoader.FadeIn(0);
        ShowMessageRequest.Raise(GLOBAL.InMainMenu ? failureMessage : AppTexts.BroughtHome, null);
    }
}
