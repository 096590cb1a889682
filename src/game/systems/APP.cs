using System.Collections;
using System.Numerics;
using gameEvent;
using localization;
using rules;
using save;
using time;
using tovarine.util;
using userInterface;

namespace core;

/// <summary>
/// The course of play: from the main menu into a game, through its places and days, and back. Each way there is a flow
/// with several waits; they stand in <c>flows/</c>. All of them go through one gate, <see cref="Play"/>, so that no two
/// ever meet.
/// </summary>
public sealed class APP : Component
{
    private readonly PassingTime _time = new();
    private Routine? _flow;
    private bool _isPaused;

    /// <summary>She is on a way from here to there, and cannot set out on another one.</summary>
    public bool IsInFlow => _flow is { IsDone: false };

    /// <summary>The facts of the running game, as a save keeps them.</summary>
    public static string SaveFacts() => FactsRecord.Write(GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);
    public static void LoadFacts(string? text) => FactsRecord.Read(text, GLOBAL.AppBlackboard, GLOBAL.SceneBlackboard, GLOBAL.DayBlackboard);

    // Each of these answers false when something else is under way already: she goes through one door at a time.

    public bool PlayNewGame(string playerName) => Play(MenuAndGame.BeginNewGame(playerName), rescue: MenuAndGame.Leave);

    /// <summary>She goes on where she has saved.</summary>
    public bool PlayFromSaveFile(UserFile saved) => Play(SavedGame.GoOn(saved), rescue: MenuAndGame.Leave, AppTexts.CannotOpen);

    public bool ToMainMenu() => Play(MenuAndGame.Leave(), rescue: MenuAndGame.Leave);

    /// <summary>Takes her to another place, as she walks through its gate.</summary>
    public bool LoadArea(SceneData target) => Play(PlaceChange.GoTo(target), rescue: PlaceChange.BringHome);

    /// <summary>Takes her to a point of another place, or to where one usually arrives there.</summary>
    public bool FastTravel(SceneData target, Vector2? position = null) => Play(PlaceChange.RideTo(target, position), rescue: PlaceChange.BringHome);

    /// <summary>She sleeps until the morning.</summary>
    public bool ToNextDay() => Play(Night.Sleep(), rescue: PlaceChange.BringHome);

    /// <summary>Lets hours pass behind a picture that says what she does meanwhile. The village has moved on afterwards.</summary>
    public bool ForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        Play(_time.Forward(minutes, actionName, onCompleteBeforeFadeOut, onComplete), rescue: PlaceChange.BringHome);

    /// <summary>The same within something else that goes on, such as a lesson: nobody else notices.</summary>
    public bool JustForwardTime(int minutes, string actionName, Action? onCompleteBeforeFadeOut = null, Action? onComplete = null) =>
        Play(_time.ForwardQuietly(minutes, actionName, onCompleteBeforeFadeOut, onComplete), rescue: PlaceChange.BringHome);

    /// <summary>The village stands still: she reads, talks, or has a panel open.</summary>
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

    /// <summary>Once a minute: she may be too tired to stand, or the place about to close. While something else is under way, that can wait.</summary>
    internal void OnTimeChanged()
    {
        if (IsInFlow) return;

        if (Night.IsDeadOfNight(Time.Now)) Play(Night.PassOut(), rescue: PlaceChange.BringHome);
        else if (GLOBAL.CurrentScene.schedule is { } hours && !hours.IsOpenNow(out _)) Play(PlaceChange.SeeOut(), rescue: PlaceChange.BringHome);
    }

    protected override void OnCreate()
    {
        EVENT.Register<SaveGameRequest>(OnSaveRequest);
        EVENT.Register<LoadGameRequest>(OnLoadRequest);
    }

    // The window may close in the middle of a game, without a flow that leaves it.
    protected override void OnDisable() => GameEvents.TimeChanged -= OnTimeChanged;

    // On her way from place to place she is in neither, and in the main menu there is no game: it would replace a real one.
    private IEnumerator OnSaveRequest(SaveGameRequest request)
    {
        bool canSave = !GLOBAL.InMainMenu && Play(SavedGame.Save(request), rescue: PlaceChange.BringHome);
        if (canSave) yield return _flow;
        else request.result = RequestResult.Fail(AppTexts.NotNow);
    }

    private void OnLoadRequest(LoadGameRequest request) =>
        request.handled = UserFileService.Slots.TryGetValue(request.fileType, out UserFile? saved) && !saved.isEmpty && PlayFromSaveFile(saved);

    /// <summary>Begins a flow, unless another one is under way. If it fails, the rescue leads her to where she can play on.</summary>
    private bool Play(IEnumerator flow, Func<IEnumerator> rescue, LocalizeString? trouble = null)
    {
        if (IsInFlow) return false;

        _flow = Run(PlayOrRescue(flow, rescue, trouble ?? AppTexts.Trouble));
        return true;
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
