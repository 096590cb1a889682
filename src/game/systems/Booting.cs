using System.Collections;
using audio;
using gameEvent;
using localization;
using tovarine.util;
using userInterface;

namespace core;

/// <summary>Starts the game: the boot screen first, then the content, the systems, and the main menu.</summary>
public sealed class Booting : Component
{
    private const string Catalogue = "GlobalData";

    private BootScreen _screen = null!;

    /// <summary>The game begins on this stage, in a window or without one.</summary>
    public static void Start(Stage stage)
    {
        Scene scene = stage.AddScene("BootScene");
        stage.Activate(scene);
        scene.Add("Booting").Add(new Booting());
    }

    protected override void OnCreate()
    {
        EVENT.Create();
        _screen = Object.Add(new BootScreen(new Kit(Stage)) { Order = CanvasOrders.Boot });
    }

    protected override void OnStart() => Run(Boot());

    private IEnumerator Boot()
    {
        AudioSettings.Initialize();
        _ = GameLog.Init();
        Task<IReadOnlyList<string>> content = Stage.Content.AddKinds().Load();
        yield return Yields.OneSecond;
        yield return content;
        if (Stage.Content.Find<GlobalData>(Catalogue) is not { } catalogue)
        {
            _screen.Stop("Game belum bisa dibuka.");
            yield break;
        }
        GLOBAL.GlobalData = catalogue;
        Localization.Init();

        yield return SystemLocator.Initialize();
        BootProgressEvent.Raise(LoadingTips.Random(), 1);
        GLOBAL.App = GLOBAL.PersistentScene.Add("APP").Add(new APP());
        Object.Scene.Unload();
    }
}
