namespace time;

/// <summary>How it rains in the village.</summary>
public sealed class Climate
{
    public required Month[] wetMonths { get; init; } = [];

    /// <summary>The day of the month on which it rains first.</summary>
    public required int firstShower { get; init; }

    /// <summary>From one shower to the next in a wet month, a day more or less.</summary>
    public required int daysBetweenShowers { get; init; }

    /// <summary>The same in all other months.</summary>
    public required int dryDaysBetweenShowers { get; init; }

    /// <summary>Hours from the first drops to a drizzle, from there until it pours, and from there until it is dry.</summary>
    public required float rainIntensityTransitionDuration { get; init; }

    /// <summary>How strong a drizzle is. When it pours, it is 1.</summary>
    public required float lightRainPhaseIntensity { get; init; }

    /// <summary>How much of its light the sky keeps behind the clouds.</summary>
    public required float rainGlobalLightIntensity { get; init; }
}
