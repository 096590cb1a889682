/*
 * Counts from Monday as 0, matching (day of year - 1) % 7: day 8 is Mon again.
 */
namespace time;

public enum Weekday { Mon, Tue, Wed, Thu, Fri, Sat, Sun }
