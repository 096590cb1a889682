using actor;
using environment;
using item;

namespace core;

/// <summary>
/// The news of the game that anybody may want to hear: the clock, days and weeks, changes of place.
/// All who listen are dropped before a new game begins or another one is loaded, and on the way back to the menu.
/// </summary>
public static class GameEvents
{
    /// <summary>She has picked a job; gives its name.</summary>
    public static event Action<string>? WorkStarted;
    public static event Action? ItemsSold;

    /// <summary>She has set out with Mang Pepeng.</summary>
    public static event Action? RideBegun;
    public static event Action? ConsoleTextChanged;

    /// <summary>The clock has moved on or was set: once a game minute.</summary>
    public static event Action? TimeChanged;

    /// <summary>Time was skipped; gives the minutes.</summary>
    public static event Action<int>? TimeForwarded;
    public static event Action? TimePaused;
    public static event Action? TimeResumed;

    /// <summary>She is on her way to this place; the old one is still there.</summary>
    public static event Action<SceneData>? SceneChanging;

    /// <summary>The new place is there and is the current one.</summary>
    public static event Action? SceneChanged;
    public static event Action? GameplayStarted;

    /// <summary>She has slept, and a new day begins. By the calendar it may have begun at midnight, while she was still up.</summary>
    public static event Action? DayStarted;

    /// <summary>It is Monday, from midnight on.</summary>
    public static event Action? WeekStarted;

    /// <summary>She has given a villager something that was not asked for: a present.</summary>
    public static event Action<IActor, IItem>? ItemGiven;
    public static event Action<DateTime>? ServerTimeUpdated;

    private static Log Log => Stage.Current.Log;

    public static void RaiseWorkStarted(string work) => WorkStarted.Tell(work, Log);
    public static void RaiseItemsSold() => ItemsSold.Tell(Log);
    public static void RaiseRideBegun() => RideBegun.Tell(Log);
    public static void RaiseConsoleTextChanged() => ConsoleTextChanged.Tell(Log);
    public static void RaiseTimeChanged() => TimeChanged.Tell(Log);
    public static void RaiseTimeForwarded(int minutes) => TimeForwarded.Tell(minutes, Log);
    public static void RaiseTimePaused() => TimePaused.Tell(Log);
    public static void RaiseTimeResumed() => TimeResumed.Tell(Log);
    public static void RaiseSceneChanging(SceneData target) => SceneChanging.Tell(target, Log);
    public static void RaiseSceneChanged() => SceneChanged.Tell(Log);
    public static void RaiseGameplayStarted() => GameplayStarted.Tell(Log);
    public static void RaiseDayStarted() => DayStarted.Tell(Log);
    public static void RaiseWeekStarted() => WeekStarted.Tell(Log);
    public static void RaiseItemGiven(IActor receiver, IItem present) => ItemGiven.Tell(receiver, present, Log);

    public static void RaiseServerTimeUpdated(DateTime time)
    {
        Log.Message($"Server time updated, {time} ");
        ServerTimeUpdated.Tell(time, Log);
    }

    /// <summary>Drops all who listen.</summary>
    public static void Clear()
    {
        WorkStarted = null;
        TimeForwarded = null;
        SceneChanging = null;
        ItemGiven = null;
        ServerTimeUpdated = null;
        ItemsSold = RideBegun = ConsoleTextChanged = TimeChanged = TimePaused = TimeResumed = null;
        SceneChanged = GameplayStarted = DayStarted = WeekStarted = null;
        Log.Message("=== GAME_EVENT CLEAR ==");
    }
}
