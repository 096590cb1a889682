using System.Collections;

namespace core;

/// <summary>
/// Service locator for the systems of the game. Start reading here. Each area adds its own system in a file named Global*.cs;
/// <c>flows/GameSystems.cs</c> lists all of them.
/// </summary>
public static class SystemLocator
{
    /// <summary>Whether all systems are initialized.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>
    /// Raised once when all systems are initialized, just before <see cref="IsReady"/> is set. Subscribe in
    /// <see cref="IGameSystem.Initialize"/>: earlier listeners are removed.
    /// </summary>
    public static event Action? Initialized;

    public static SceneLoader SceneLoader { get; private set; } = null!;
    public static InputService InputService { get; private set; } = null!;

    /// <summary>The first system of this type, which may be an interface; null if there is none.</summary>
    public static T? Get<T>() where T : class => SystemRegistry.Get<T>();
    public static void ClearAll() => SystemRegistry.ClearAll();

    /// <param name="createSystems">Creates the systems. Called when the services exist.</param>
    /// <param name="tapSeconds">Up to this duration, a drag over the ground counts as a tap on its last point.</param>
    /// <param name="holdSeconds">Time after which a press counts as a hold.</param>
    public static IEnumerator Initialize(Func<IEnumerable<IGameSystem>> createSystems, float tapSeconds, float holdSeconds)
    {
        Stage.Current.Platform.MemoryLow -= RecordLowMemory;
        Stage.Current.Platform.MemoryLow += RecordLowMemory;
        BootProgressEvent.Raise("Init system", 0);
        IsReady = false;
        Initialized = null;
        InputService = new InputService(tapSeconds, holdSeconds);
        SceneLoader = new SceneLoader();
        yield return SystemRegistry.Initialize(createSystems());

        Initialized.RaiseSafely(Stage.Current.Log);
        IsReady = true;
        BootProgressEvent.Raise("Init system", 1);
    }

    private static void RecordLowMemory() => GameLog.Record("<color=yellow>Memory Low</color>");
}
