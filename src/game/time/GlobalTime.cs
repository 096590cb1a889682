using core;

namespace time;

/// <summary>
/// Access to the current time and date through <see cref="GLOBAL"/>, and to the clock and the rain through
/// <see cref="SystemLocator"/>.
/// </summary>
public static class GlobalTime
{
    private static Time s_time;
    private static Date s_date = Date.DayOne;
    private static GameClock s_clock = null!;
    private static RainState s_rain = new();

    extension(GLOBAL)
    {
        // Only set by GameClock.
        public static Time CurrentTime { get => s_time; internal set => s_time = value; }
        public static Date CurrentDate { get => s_date; internal set => s_date = value; }
        public static DayPhase CurrentDayPhase => s_time.Phase();
    }

    extension(SystemLocator)
    {
        public static GameClock GameClock { get => s_clock; internal set => s_clock = value; }
        public static RainState RainState { get => s_rain; internal set => s_rain = value; }
    }
}
