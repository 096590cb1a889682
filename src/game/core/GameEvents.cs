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

    /// <summary>Raised in each game minute, and whenever the clock is started or set.</summary>
    public static event Action? TimeChanged;

    /// <summary>Time was skipped by <see cref="IApp.ForwardTime"/>. The argument is the number of minutes.</summary>
    public static event Action<int>? TimeForwarded;

    /// <summary>The clock has stopped, perhaps only for a moment to be set.</summary>
    public static event Action? TimePaused;
    public static event Action? TimeResumed;

    /// <summary>
    /// The player is about to come to the place in the argument. The old place is still loaded. Not raised when a cutscene or a night
    /// changes the place.
    /// </summary>
    public static event Action<SceneData>? SceneChanging;

    /// <summary>The player has come to another place, which is loaded and current, or a cutscene has ended in another place.</summary>
    public static event Action? SceneChanged;

    /// <summary>
    /// Play begins, in a new game after <see cref="DayStarted"/>, or in a loaded one. Second phase after
    /// <see cref="GameplayStartedEvent"/>. Listeners must not depend on each other's order.
    /// </summary>
    public static event Action? GameplayStarted;

    /// <summary>
    /// A new day begins, because the player has slept or started a new game. The date may have changed before, at midnight. Listeners
    /// update their own state, and must not depend on each other's order.
    /// </summary>
    public static event Action? DayStarted;

    /// <summary>Second phase of <see cref="DayStarted"/>: for decisions that depend on what the first phase has updated.</summary>
    public static event Action? AfterDayStarted;

    /// <summary>
    /// The clock has changed from another weekday to Monday: at midnight, in the morning after the player has slept, or when a saved
    /// game is loaded.
    /// </summary>
    public static event Action? WeekStarted;

    /// <summary>The player has given a villager an item that he had not asked for.</summary>
    public static event Action<IActor, IItem>? ItemGiven;

    /// <summary>Not used by the game.</summary>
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

    /// <summary>Not used by the game.</summary>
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
