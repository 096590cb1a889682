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
/// The course of play: from the main menu into a game, through its places and days, and back. Each way there is a flow
/// with several waits; they stand in <c>flows/</c>. All of them go through one <see cref="FlowGate"/>, so that no two ever meet.
/// </summary>
public sealed class APP : Component, IApp
{
    private readonly PassingTime _time = new();
    private readonly MiniGames _games = new();
    private readonly FlowGate _gate = new();
    private readonly List<Routine> _waiting = [];
    private bool _isPaused;

    public bool IsInFlow => _gate.IsInUse;
    public bool IsBusy => _gate.IsClosed;
    public bool IsSpokenTo => SystemLocator.DialogSystem.IsTalking;
    public bool IsOnHold { get => IsPaused; set => IsPaused = value; }
    public bool IsAtLeisure => !IsInFlow && !IsSpokenTo;

    /// <summary>The facts of the running game, as a save keeps them.</summary>
    public static string SaveFacts() => FactsRecord.Write(GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    /// <inheritdoc cref="FactsRecord.Read"/>
    public static void LoadFacts(string? text) =>
        FactsRecord.Read(text, GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    public bool Play(IEnumerator flow, Func<IEnumerator>? rescue = null, LocalizeString? trouble = null) =>
        _gate.TryPass(() => Run(PlayOrRescue(flow, rescue ?? PlaceChange.BringHome, trouble ?? AppTexts.Trouble)));

    public Routine PlayInTurn(IEnumerator flow)
    {
        _waiting.RemoveAll(static story => story.IsDone);
        _waiting.Add(Run(InTurn(flow)));
        return _waiting[^1];
    }

    public IEnumerator Within(Func<bool> begin)
    {
        using IDisposable loan = _gate.Lend();
        if (begin()) yield return _gate.Flow;
    }

    public IEnumerator PutUp(SceneData place) => PlaceChange.PutUp(place);

    public IEnumerator LetHerPlay(Func<bool> until)
    {
        using IDisposable loan = _gate.Lend();
        yield return Wait.Until(() => !IsBusy && until());
    }

    public void StopStories()
    {
        _gate.StopLenders();
        _waiting.ForEach(static story => story.Stop());
    }

    public bool PlayNewGame(string playerName) => Play(MenuAndGame.BeginNewGame(playerName), rescue: MenuAndGame.Leave);

    public bool ToMainMenu() => Play(MenuAndGame.Leave(), rescue: MenuAndGame.Leave);

    public bool LoadArea(SceneData target) => PlayInVillage(PlaceChange.GoTo(target));

    public bool FastTravel(SceneData target, Vector2? position = null) => PlayInVillage(PlaceChange.RideTo(target, position));

    public bool ToNextDay() => PlayInVillage(Night.Sleep());

    public bool ForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        PlayInVillage(_time.Forward(minutes, actionName, onCompleteBeforeFadeOut, onComplete));

    public bool JustForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        PlayInVillage(_time.ForwardQuietly(minutes, actionName, onCompleteBeforeFadeOut, onComplete));

    public bool LoadMiniGame<T>(SceneReference scene, Action<T> setUp) where T : MiniGameExecutor =>
        PlayInVillage(_games.Play(scene, setUp));

    public bool QuitMiniGame(TimeRunner? clock, bool onlyUnload, SceneData? place, Action? onComplete) =>
        _games.Quit(new MiniGames.Ending(clock, onlyUnload, place, onComplete));

    public void Pause()
    {
        if (_isPaused) return;

        _isPaused = true;
        GLOBAL.Player.Locomotion?.Stop();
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

    protected override void OnCreate()
    {
        SystemLocator.UISystem.IsAbsorbed = () => GLOBAL.IsScenePlaying || SystemLocator.SceneLoader.IsDark || IsSpokenTo;
        EVENT.Register<SaveGameRequest>(OnSaveRequest);
        EVENT.Register<LoadGameRequest>(OnLoadRequest);
    }

    // The window may close in the middle of a game, without a flow that leaves it.
    protected override void OnDisable() => GameEvents.TimeChanged -= LateHours.Watch;

    // On her way from place to place she is in neither, and in the main menu there is no game: it would replace a real one.
    private IEnumerator OnSaveRequest(SaveGameRequest request)
    {
        bool canSave = !GLOBAL.InMainMenu && !IsInFlow && Play(SavedGame.Save(request));
        if (canSave) yield return _gate.Flow;
        else request.result = RequestResult.Fail(AppTexts.NotNow);
    }

    private void OnLoadRequest(LoadGameRequest request) =>
        request.handled = UserFileService.Slots.TryGetValue(request.fileType, out UserFile? saved)
            && !saved.isEmpty && this.PlayFromSaveFile(saved);

    /// <summary>In the main menu there is no village: what a place left there would stand beside the next game's own.</summary>
    private bool PlayInVillage(IEnumerator flow) => !GLOBAL.InMainMenu && Play(flow);

    private IEnumerator InTurn(IEnumerator flow)
    {
        while (IsInFlow || !Play(flow)) yield return null;
        yield return _gate.Flow;
    }

    private IEnumerator PlayOrRescue(IEnumerator flow, Func<IEnumerator> rescue, LocalizeString trouble)
    {
        yield return null; // whoever asks for it may not have finished yet: the clock is just about to start, say
        var attempt = new Attempt(flow);
        yield return attempt;
        if (attempt.Failure is null) yield break;

        _time.HideActivity();
        BusyOverlayRequest.Raise(false); // what failed may have been saving
        var rescuing = new Attempt(rescue());
        yield return rescuing;
        if (rescuing.Failure is not null) yield return new Attempt(MenuAndGame.Leave());

        yield return SystemLocator.SceneLoader.Unload(GLOBAL.GlobalData.loadingScene);
        yield return SystemLocator.SceneLoader.FadeIn(0);
        ShowMessageRequest.Raise(GLOBAL.InMainMenu ? trouble : AppTexts.BroughtHome, null);
    }
}
