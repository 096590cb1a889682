namespace time;

/// <summary>A colour that changes with the hour: the light of the sky, a lamp that goes on at dusk.</summary>
public sealed class Gradient
{
    /// <summary>From one to the next the colour turns slowly. Before the first of the day and after the last it stays.</summary>
    public required IReadOnlyDictionary<Time, Color> stops { get; init; }

    private KeyValuePair<Time, Color>[] InOrder => field ??= [.. stops.OrderBy(stop => stop.Key.TotalMinutes())];

    public Color At(Time now)
    {
        (Time before, Color color) = InOrder[0];
        foreach ((Time next, Color nextColor) in InOrder)
        {
            if (next.IsAfter(now)) return Color.Mix(color, nextColor, Share(before, now, next));
            (before, color) = (next, nextColor);
        }
        return color;
    }

    private static float Share(Time from, Time now, Time to) =>
        from == to ? 0 : (float)(now.TotalMinutes() - from.TotalMinutes()) / (to.TotalMinutes() - from.TotalMinutes());
}
