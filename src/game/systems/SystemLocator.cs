using System.Collections;
using actor;
using asset;
using audio;
using dialog;
using economy;
using environment;
using item;
using outfit;
using player;
using relation;
using time;
using userInterface;

namespace core;

/// <summary>Where the game finds its systems and services. The front door of this folder; the systems themselves stand in <see cref="GameSystems"/>.</summary>
public static class SystemLocator
{
    /// <summary>All systems have started.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>Raised once, when all systems have started and just before <see cref="IsReady"/>.</summary>
    public static event Action? Initialized;

    public static SceneLoader SceneLoader { get; private set; } = null!;
    public static InputService InputService { get; private set; } = null!;
    public static GameClock GameClock { get; private set; } = null!;
    public static RainState RainState { get; private set; } = new();

    public static AudioSystem AudioSystem => SystemRegistry.Get<AudioSystem>()!;
    public static UISystem UISystem => SystemRegistry.Get<UISystem>()!;
    public static AssetHubSystem AssetHubSystem => SystemRegistry.Get<AssetHubSystem>()!;
    public static StatSystem StatSystem => SystemRegistry.Get<StatSystem>()!;
    public static SkillSystem SkillSystem => SystemRegistry.Get<SkillSystem>()!;
    public static EconomySystem EconomySystem => SystemRegistry.Get<EconomySystem>()!;
    public static CostumeSystem CostumeSystem => SystemRegistry.Get<CostumeSystem>()!;
    public static InventorySystem InventorySystem => SystemRegistry.Get<InventorySystem>()!;
    public static ActorSystem ActorSystem => SystemRegistry.Get<ActorSystem>()!;
    public static EnvironmentSystem EnvironmentSystem => SystemRegistry.Get<EnvironmentSystem>()!;
    public static RelationSystem RelationSystem => SystemRegistry.Get<RelationSystem>()!;
    public static DialogSystem DialogSystem => SystemRegistry.Get<DialogSystem>()!;

    public static PlayerSystem PlayerSystem => SystemRegistry.Get<PlayerSystem>()!;

    public static T? Get<T>() where T : class => SystemRegistry.Get<T>();
    public static void ClearAll() => SystemRegistry.ClearAll();

    public static IEnumerator Initialize()
    {
        Stage.Current.Machine.MemoryLow -= RecordLowMemory;
        Stage.Current.Machine.MemoryLow += RecordLowMemory;
        BootProgressEvent.Raise("Init system", 0);
        IsReady = false;
        Initialized = null;
        InputService = new InputService();
        SceneLoader = new SceneLoader();
        GameClock = new GameClock();
        RainState = new RainState();
        GLOBAL.PersistentScene.Add("Ambience").Add(new Ambience());
        yield return SystemRegistry.Initialize();

        Initialized.Tell(Stage.Current.Log);
        IsReady = true;
        BootProgressEvent.Raise("Init system", 1);
    }

    private static void RecordLowMemory() => GameLog.Record("<color=yellow>Memory Low</color>");
}
