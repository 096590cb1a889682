namespace time;

/// <summary>Defines how often and how strongly it rains.</summary>
public sealed class Climate
{
    public required Month[] wetMonths { get; init; } = [];

    /// <summary>Day of the month with the first shower.</summary>
    public required int firstShower { get; init; }

    /// <summary>Days from one shower to the next in a wet month. Varies by one day.</summary>
    public required int daysBetweenShowers { get; init; }

    /// <summary>Days from one shower to the next in other months. Varies by one day.</summary>
    public required int dryDaysBetweenShowers { get; init; }

    /// <summary>
    /// Duration in hours of each of the three phases of a shower: until it drizzles, until it pours, and until it is dry.
    /// </summary>
    public required float rainIntensityTransitionDuration { get; init; }

    /// <summary>Strength of a drizzle. Pouring rain has 1.</summary>
    public required float lightRainPhaseIntensity { get; init; }

    /// <summary>Intensity of the sky's light behind clouds, as a fraction.</summary>
    public required float rainGlobalLightIntensity { get; init; }
}
