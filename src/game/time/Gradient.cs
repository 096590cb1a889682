namespace time;

/// <summary>A color that changes over the day, such as that of the sky or of a lamp.</summary>
public sealed class Gradient
{
    /// <summary>
    /// Colors at certain times, with smooth transitions. The color is constant before the first and after the last of them.
    /// </summary>
    public required IReadOnlyDictionary<Time, Color> stops { get; init; }

    private KeyValuePair<Time, Color>[] SortedStops => field ??= [.. stops.OrderBy(stop => stop.Key.TotalMinutes())];

    public Color At(Time now)
    {
        (Time before, Color color) = SortedStops[0];
        foreach ((Time next, Color nextColor) in SortedStops)
        {
            if (next.IsAfter(now)) return Color.Lerp(color, nextColor, ProgressBetween(before, now, next));
            (before, color) = (next, nextColor);
        }
        return color;
    }

    private static float ProgressBetween(Time from, Time now, Time to) =>
        from == to ? 0 : (float)(now.TotalMinutes() - from.TotalMinutes()) / (to.TotalMinutes() - from.TotalMinutes());
}
