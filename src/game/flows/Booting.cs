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
/// Starts the game. She sees the boot screen at once; behind it come the content, the systems of
/// <see cref="GameSystems"/> and the main menu, from where <see cref="APP"/> goes on.
/// </summary>
public sealed class Booting(Locale? language) : Component
{
    // Not among the texts of the game: they may be what is missing.
    private static readonly Wording s_cannotStart = new(
        "Pelundi belum bisa dimulai karena sebagian isinya hilang atau rusak: coba pasang ulang, ya.",
        "Pelundi cannot start, because some of it is missing or damaged. Please install it again.");

    private static readonly Wording s_alreadyOpen = new(
        "Pelundi sudah terbuka di jendela lain. Main di sana saja, ya, supaya simpananmu aman.",
        "Pelundi is already open in another window. Please play there, so that your saved games stay safe.");

    // However fast the computer is, she can read the first tip.
    private const double LeastSeconds = 1;

    private const float LeaveSeconds = 0.2f;

    private double _begun;
    private long _begunOnClock;
    private Task _reading = Task.CompletedTask;
    private BootScreen _screen = null!;

    private Locale Language => language ?? Localization.ChosenLocale;

    /// <summary>The game begins on this stage, in a window or without one.</summary>
    /// <param name="stage">Where it plays.</param>
    /// <param name="language">What it speaks this time, whatever she has chosen.</param>
    public static void Start(Stage stage, Locale? language = null)
    {
        Scene scene = stage.AddScene("BootScene");
        stage.Activate(scene);
        scene.Add("Booting").Add(new Booting(language));
    }

    protected override void OnCreate()
    {
        DebugSwitches.CustomUserId = Stage.Machine.Setting("PELUNDI_CUSTOM_ID") ?? "";
        (_begun, _begunOnClock) = (Stage.Now, Stage.Machine.Clock.GetTimestamp());
        if (!Stage.Machine.IsSecondRun) BeginToRead();
        UserFileService.ResetCache();
        EVENT.Create();
        GLOBAL.PersistentScene.Add("Full Screen").Add(new FullScreen());
        _screen = Object.Add(new BootScreen(Stage.Kit) { Order = CanvasOrders.Boot });
    }

    protected override void OnStart()
    {
        if (Stage.Machine.IsSecondRun) _screen.Stop(s_alreadyOpen[Language]);
        else Run(BootOrExplain());
    }

    /// <summary>All else waits for the content: the other cores read while this one makes the screen and opens the window.</summary>
    private void BeginToRead()
    {
        GameLog.Init().LogFailure(Stage.Log); // it remembers what is wrong there
        _reading = Stage.Content.AddKinds().Load();
    }

    private IEnumerator BootOrExplain()
    {
        var boot = new Attempt(Boot());
        yield return boot;
        if (boot.Failure is not null)
        {
            _screen.Stop(s_cannotStart[Language]);
            yield break;
        }
        Leave();
        if (Stage.Pictures.HasViewer) CodeAhead.Compile(typeof(Booting).Assembly).LogFailure(Stage.Log); // while she looks at the menu
    }

    private IEnumerator Boot()
    {
        WaitTask<People> people = Background.Run(() => new People(Stage)); // it reads tables of its own
        AudioSettings.Initialize();
        WebServices.Open(Stage.Machine);
        yield return people;
        GLOBAL.People = people.Result;
        yield return _reading;
        Localization.Init();
        Localization.SetLocale(Language);
        GLOBAL.GlobalData = Stage.Content.Get<GlobalData>("GlobalData");
        GLOBAL.GlobalData.RefuseGaps();
        GLOBAL.GlobalData.HandOut();
        ItemDatabase.Initialize(ItemClasses.CreateFactories());

        SystemLocator.GameClock = new GameClock();
        GLOBAL.PersistentScene.Add("Ambience").Add(new Ambience());
        yield return SystemLocator.Initialize(GameSystems.CreateAll, GLOBAL.GlobalData.tapSeconds, GLOBAL.GlobalData.holdSeconds);
        BootProgressEvent.Raise(LoadingTips.Random(), 1);
        WaitTask<RequestResult> saves = UserFileService.LoadAll(GLOBAL.UserId);
        WaitTask<bool> trial = Background.Run(Stage.Machine.CanKeepFiles);
        GLOBAL.App = GLOBAL.PersistentScene.Add("APP").Add(new APP());
        GLOBAL.ResetForNewGame();
        GLOBAL.PersistentScene.Add("Farewell").Add(new Farewell());
        yield return new Attempt(TellOfSaves(saves, trial));
        yield return MenuAndGame.ShowMainMenu(fadeSeconds: 0);
        // In the long frames of a start the stage falls behind the clock. A test, though, has no time to lose.
        yield return Wait.Until(() => HasLasted(LeastSeconds));
    }

    private bool HasLasted(double seconds) =>
        Stage.Now >= _begun + seconds || Stage.Machine.Clock.GetElapsedTime(_begunOnClock).TotalSeconds >= seconds;

    /// <summary>
    /// Without her saves she can still begin a new game. That nothing can be kept she hears now, and not when she wants to
    /// save, hours later.
    /// </summary>
    private IEnumerator TellOfSaves(WaitTask<RequestResult> saves, WaitTask<bool> trial)
    {
        yield return saves;
        if (saves.Result.IsFail) ShowMessageRequest.Raise(saves.Result.message);
        yield return trial;
        if (trial.Result) yield break;

        Machine machine = Stage.Machine;
        ShowMessageRequest.Raise(machine.IsFolderTooDeep ? SaveTexts.FolderTooDeep : SaveTexts.FolderLocked.GetText(machine.DataFolder));
    }

    /// <summary>The title stands in the same place on both screens, so it looks as if the village appeared behind it.</summary>
    private void Leave()
    {
        _screen.Root.IsTouchable = false; // she need not wait until it is gone
        Stage.Tweens.Run(1, 0, LeaveSeconds, opacity => _screen.Root.Opacity = opacity).Then(Object.Scene.Unload);
    }
}
