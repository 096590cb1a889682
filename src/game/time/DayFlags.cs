namespace time;

/// <summary>Where a single day or part of a day stands among several.</summary>
public static class DayFlags
{
    public static WeekdayFlags ToFlag(this Weekday day) =>
        Enum.IsDefined(day) ? (WeekdayFlags)(1 << (int)day) : throw new ArgumentOutOfRangeException(nameof(day), day, null);

    public static bool IsIn(this DayPhase phase, DayPhaseMask mask) =>
        Enum.IsDefined(phase) && mask.HasFlag((DayPhaseMask)(1 << (int)phase));
}
