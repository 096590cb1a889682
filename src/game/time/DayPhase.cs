/*
 * Numbers the day's parts so that 1 << value gives the DayPhaseMask bit: Evening, 3, gives 8.
 */
namespace time;

public enum DayPhase { Morning, Noon, Afternoon, Evening }
