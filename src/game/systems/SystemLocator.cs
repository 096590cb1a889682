using System.Collections;

namespace core;

/// <summary>
/// Where the game finds its systems and services. The front door of this folder. Each area adds its own system in a file
/// that begins with Global; the list of all of them is handed over when the program starts.
/// </summary>
public static class SystemLocator
{
    /// <summary>All systems have started.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>Raised once, when all systems have started and just before <see cref="IsReady"/>.</summary>
    public static event Action? Initialized;

    public static SceneLoader SceneLoader { get; private set; } = null!;
    public static InputService InputService { get; private set; } = null!;

    /// <summary>The system of this class, or the one that keeps this contract; null when there is none.</summary>
    public static T? Get<T>() where T : class => SystemRegistry.Get<T>();
    public static void ClearAll() => SystemRegistry.ClearAll();

    /// <param name="createSystems">Makes them all, as soon as the services are there.</param>
    /// <param name="tapSeconds">How long a drag over the ground may take that is a tap where it ends.</param>
    /// <param name="holdSeconds">How long she presses what she then holds.</param>
    public static IEnumerator Initialize(Func<IEnumerable<IGameSystem>> createSystems, float tapSeconds, float holdSeconds)
    {
        Stage.Current.Machine.MemoryLow -= RecordLowMemory;
        Stage.Current.Machine.MemoryLow += RecordLowMemory;
        BootProgressEvent.Raise("Init system", 0);
        IsReady = false;
        Initialized = null;
        InputService = new InputService(tapSeconds, holdSeconds);
        SceneLoader = new SceneLoader();
        yield return SystemRegistry.Initialize(createSystems());

        Initialized.Tell(Stage.Current.Log);
        IsReady = true;
        BootProgressEvent.Raise("Init system", 1);
    }

    private static void RecordLowMemory() => GameLog.Record("<color=yellow>Memory Low</color>");
}
