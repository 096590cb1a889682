namespace time;

/// <summary>Several parts of the day at once.</summary>
[Flags]
public enum DayPhaseMask { None = 0, Morning = 1, Noon = 2, Afternoon = 4, Evening = 8 }
