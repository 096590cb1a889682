using actor;
using core;
using item;

namespace gameEvent;

/// <summary>
/// The news of the game that anybody may want to hear: the clock, days and weeks, changes of place.
/// All who listen are dropped before a new game begins or another one is loaded, and on the way back to the menu.
/// </summary>
public static class GameEvents
{
    /// <summary>She has picked a job; gives its name.</summary>
    public static event Action<string>? WorkStarted;
    public static event Action? ItemsSold;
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
    public static event Action? DayStarted;
    public static event Action? WeekStarted;

    /// <summary>She has given a villager something that was not asked for: a present.</summary>
    public static event Action<IActor, IItem>? ItemGiven;
    public static event Action<DateTime>? ServerTimeUpdated;

    public static void RaiseWorkStarted(string work) => WorkStarted?.Invoke(work);
    public static void RaiseItemsSold() => ItemsSold?.Invoke();
    public static void RaiseConsoleTextChanged() => ConsoleTextChanged?.Invoke();
    public static void RaiseTimeChanged() => TimeChanged?.Invoke();
    public static void RaiseTimeForwarded(int minutes) => TimeForwarded?.Invoke(minutes);
    public static void RaiseTimePaused() => TimePaused?.Invoke();
    public static void RaiseTimeResumed() => TimeResumed?.Invoke();
    public static void RaiseSceneChanging(SceneData target) => SceneChanging?.Invoke(target);
    public static void RaiseSceneChanged() => SceneChanged?.Invoke();
    public static void RaiseGameplayStarted() => GameplayStarted?.Invoke();
    public static void RaiseDayStarted() => DayStarted?.Invoke();
    public static void RaiseWeekStarted() => WeekStarted?.Invoke();
    public static void RaiseItemGiven(IActor receiver, IItem present) => ItemGiven?.Invoke(receiver, present);

    public static void RaiseServerTimeUpdated(DateTime time)
    {
        Stage.Current.Log.Message($"Server time updated, {time} ");
        ServerTimeUpdated?.Invoke(time);
    }

    /// <summary>Drops all who listen.</summary>
    public static void Clear()
    {
        WorkStarted = null;
        TimeForwarded = null;
        SceneChanging = null;
        ItemGiven = null;
        ServerTimeUpdated = null;
        ItemsSold = ConsoleTextChanged = TimeChanged = TimePaused = TimeResumed = null;
        SceneChanged = GameplayStarted = DayStarted = WeekStarted = null;
        Stage.Current.Log.Message("=== GAME_EVEN CLEAR ==");
    }
}
