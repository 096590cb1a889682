using actor;
using environment;
using item;

namespace core;

/// <summary>
/// Global events: clock, days and weeks, scene changes. All listeners are removed before a game is started or loaded, and on
/// return to the main menu.
/// </summary>
public static class GameEvents
{
    /// <summary>The player has chosen a job. The argument is its name.</summary>
    public static event Action<string>? WorkStarted;
    public static event Action? ItemsSold;

    /// <summary>The player has started a ride with Mang Pepeng.</summary>
    public static event Action? RideStarted;
    public static event Action? ConsoleTextChanged;

    /// <summary>The clock has advanced or was set. Raised once per game minute.</summary>
    public static event Action? TimeChanged;

    /// <summary>Time was skipped. The argument is the number of minutes.</summary>
    public static event Action<int>? TimeForwarded;
    public static event Action? TimePaused;
    public static event Action? TimeResumed;

    /// <summary>A scene change has begun. The old scene is still loaded.</summary>
    public static event Action<SceneData>? SceneChanging;

    /// <summary>The new scene is loaded and current.</summary>
    public static event Action? SceneChanged;

    /// <summary>
    /// Play begins, in a new game after <see cref="DayStarted"/>, or in a loaded one. Second phase after
    /// <see cref="GameplayStartedEvent"/>. Listeners must not depend on each other's order.
    /// </summary>
    public static event Action? GameplayStarted;

    /// <summary>
    /// The player has slept, and a new day begins. The date may have changed before, at midnight. Listeners update their own state,
    /// and must not depend on each other's order.
    /// </summary>
    public static event Action? DayStarted;

    /// <summary>Second phase of <see cref="DayStarted"/>: for decisions that depend on what the first phase has updated.</summary>
    public static event Action? AfterDayStarted;

    /// <summary>Monday has begun, at midnight.</summary>
    public static event Action? WeekStarted;

    /// <summary>The player has given a villager an item that he had not asked for.</summary>
    public static event Action<IActor, IItem>? ItemGiven;
    public static event Action<DateTime>? ServerTimeUpdated;

    private static Log Log => Stage.Current.Log;

    public static void RaiseWorkStarted(string work) => WorkStarted.RaiseSafely(work, Log);
    public static void RaiseItemsSold() => ItemsSold.RaiseSafely(Log);
    public static void RaiseRideStarted() => RideStarted.RaiseSafely(Log);
    public static void RaiseConsoleTextChanged() => ConsoleTextChanged.RaiseSafely(Log);
    public static void RaiseTimeChanged() => TimeChanged.RaiseSafely(Log);
    public static void RaiseTimeForwarded(int minutes) => TimeForwarded.RaiseSafely(minutes, Log);
    public static void RaiseTimePaused() => TimePaused.RaiseSafely(Log);
    public static void RaiseTimeResumed() => TimeResumed.RaiseSafely(Log);
    public static void RaiseSceneChanging(SceneData target) => SceneChanging.RaiseSafely(target, Log);
    public static void RaiseSceneChanged() => SceneChanged.RaiseSafely(Log);
    public static void RaiseGameplayStarted() => GameplayStarted.RaiseSafely(Log);

    public static void RaiseDayStarted()
    {
        DayStarted.RaiseSafely(Log);
        AfterDayStarted.RaiseSafely(Log);
    }

    public static void RaiseWeekStarted() => WeekStarted.RaiseSafely(Log);
    public static void RaiseItemGiven(IActor receiver, IItem item) => ItemGiven.RaiseSafely(receiver, item, Log);

    public static void RaiseServerTimeUpdated(DateTime time)
    {
        Log.Message($"Server time updated, {time} ");
        ServerTimeUpdated.RaiseSafely(time, Log);
    }

    /// <summary>Removes all listeners.</summary>
    public static void Clear()
    {
        WorkStarted = null;
        TimeForwarded = null;
        SceneChanging = null;
        ItemGiven = null;
        ServerTimeUpdated = null;
        ItemsSold = RideStarted = ConsoleTextChanged = TimeChanged = TimePaused = TimeResumed = null;
        SceneChanged = GameplayStarted = DayStarted = AfterDayStarted = WeekStarted = null;
        Log.Message("=== GAME_EVENT CLEAR ==");
    }
}
