using System.Collections;
using actor;
using audio;
using core;
using gameEvent;
using item;
using localization;
using online;
using save;
using screens;
using time;
using tovarine.util;
using userInterface;

namespace flows;

/// <summary>
/// Starts the game. Shows the boot screen at once, and behind it loads the content, creates the systems of
/// <see cref="GameSystems"/> and opens the main menu. From there, <see cref="APP"/> takes over.
/// </summary>
public sealed class Booting(Locale? language) : Component
{
    /// <summary>Name of the scene with the boot screen. It is unloaded when the main menu is open.</summary>
    internal const string SceneName = "BootScene";

    // Not in the text files, as those may be missing.
    private static readonly BilingualText s_cannotStart = new(
        "Pelundi belum bisa dimulai karena sebagian isinya hilang atau rusak: coba pasang ulang, ya.",
        "Pelundi cannot start, because some of it is missing or damaged. Please install it again.");

    private static readonly BilingualText s_alreadyOpen = new(
        "Pelundi sudah terbuka di jendela lain. Main di sana saja, ya, supaya simpananmu aman.",
        "Pelundi is already open in another window. Please play there, so that your saved games stay safe.");

    // Shortest time of the boot screen, so that its first tip can be read on a fast computer, too.
    private const double MinSeconds = 1;

    private const float FadeOutSeconds = 0.2f;

    private double _stageStart; // in stage time
    private long _realStart; // as a timestamp of the platform's clock
    private Task _contentLoading = Task.CompletedTask;
    private BootScreen _screen = null!;

    private Locale Language => language ?? Localization.ChosenLocale;

    /// <summary>Starts the game on a stage, with a window or without one.</summary>
    /// <param name="stage">Stage for the whole game.</param>
    /// <param name="language">Language for this run only; null for the one that the player has chosen.</param>
    public static void Start(Stage stage, Locale? language = null)
    {
        Scene scene = stage.AddScene(SceneName);
        stage.Activate(scene);
        scene.Add("Booting").Add(new Booting(language));
    }

    protected override void OnCreate()
    {
        DebugSwitches.CustomUserId = Stage.Platform.Setting("PELUNDI_CUSTOM_ID") ?? "";
        _stageStart = Stage.Now;
        _realStart = Stage.Platform.Clock.GetTimestamp();
        if (!Stage.Platform.IsDataFolderInUse) BeginLoading();
        UserFileService.ResetCache();
        EVENT.Create();
        GLOBAL.PersistentScene.Add("Full Screen").Add(new FullScreen());
        _screen = Object.Add(new BootScreen(Stage.Theme) { Order = CanvasOrders.Boot });
    }

    protected override void OnStart()
    {
        if (Stage.Platform.IsDataFolderInUse) _screen.ShowError(s_alreadyOpen[Language]);
        else Run(BootOrShowError());
    }

    /// <summary>Loads the content on other threads, while this one creates the boot screen and opens the window.</summary>
    private void BeginLoading()
    {
        GameLog.Init().LogFailure(Stage.Log); // first, to record loading errors
        _contentLoading = Stage.Content.AddKinds().Load();
    }

    private IEnumerator BootOrShowError()
    {
        var boot = new TryCoroutine(Boot());
        yield return boot;
        if (boot.Failure is not null)
        {
            _screen.ShowError(s_cannotStart[Language]);
            yield break;
        }
        FadeOutBootScreen();
        // Compiles the game's code in the background while the player is in the main menu.
        if (Stage.Pictures.IsRendering) JitWarmup.Compile(typeof(Booting).Assembly).LogFailure(Stage.Log);
    }

    private IEnumerator Boot()
    {
        WaitTask<PersonPictures> personPictures = BackgroundWork.Run(() => new PersonPictures(Stage)); // doesn't depend on other content
        AudioSettings.Initialize();
        WebServices.Open(Stage.Platform);
        yield return personPictures;
        GLOBAL.PersonPictures = personPictures.Result;
        yield return _contentLoading;
        Localization.Init();
        Localization.SetLocale(Language);
        GLOBAL.GlobalData = Stage.Content.Get<GlobalData>("GlobalData");
        GLOBAL.GlobalData.ThrowIfIncomplete();
        GLOBAL.GlobalData.AssignGlobals();
        ItemDatabase.Initialize(ItemClasses.CreateFactories());

        SystemLocator.GameClock = new GameClock();
        GLOBAL.PersistentScene.Add("Ambience").Add(new Ambience());
        yield return SystemLocator.Initialize(GameSystems.CreateAll, GLOBAL.GlobalData.tapSeconds, GLOBAL.GlobalData.holdSeconds);
        BootProgressEvent.Raise(LoadingTips.Random(), 1);
        WaitTask<RequestResult> saves = UserFileService.LoadAll(GLOBAL.UserId);
        WaitTask<bool> isWritable = BackgroundWork.Run(CanSave);
        GLOBAL.App = GLOBAL.PersistentScene.Add("APP").Add(new APP());
        GLOBAL.ResetForNewGame();
        GLOBAL.PersistentScene.Add("QuitDialog").Add(new QuitDialog());
        yield return new TryCoroutine(ReportSaveProblems(saves, isWritable));
        yield return MenuAndGame.ShowMainMenu(fadeSeconds: 0);
        // Either clock may end the wait. Stage time falls behind during the long frames of a start, but tests run it faster than
        // real time.
        yield return Wait.Until(() => HasLasted(MinSeconds));
    }

    private bool HasLasted(double seconds) =>
        Stage.Now >= _stageStart + seconds || Stage.Platform.Clock.GetElapsedTime(_realStart).TotalSeconds >= seconds;

    /// <summary>
    /// Shows a message right at the start if the saves can't be loaded, or if nothing can be saved. A new game can still be
    /// started.
    /// </summary>
    private IEnumerator ReportSaveProblems(WaitTask<RequestResult> saves, WaitTask<bool> isWritable)
    {
        yield return saves;
        if (saves.Result.IsFail) ShowMessageRequest.Raise(saves.Result.message);
        yield return isWritable;
        if (isWritable.Result) yield break;

        ShowMessageRequest.Raise(LocalService.IsDatabasePathTooLong(Stage.Platform)
            ? SaveTexts.FolderPathTooLong
            : SaveTexts.FolderNotWritable.GetText(Stage.Platform.DataFolder));
    }

    private bool CanSave() => !LocalService.IsDatabasePathTooLong(Stage.Platform) && Stage.Platform.CanWriteFiles();

    /// <summary>
    /// Fades out the boot screen over the main menu. The title is in the same place on both, so it seems to stay.
    /// </summary>
    private void FadeOutBootScreen()
    {
        _screen.Root.IsTouchable = false; // the menu is usable during the fade
        Stage.Tweens.Run(1, 0, FadeOutSeconds, opacity => _screen.Root.Opacity = opacity).Then(Object.Scene.Unload);
    }
}
