namespace time;

/// <summary>How it rains in the village.</summary>
public sealed class Climate
{
    /// <summary>The most showers in a month from January to June.</summary>
    public required int summerRainOccurance { get; init; }

    /// <summary>The most showers in a month from July to December.</summary>
    public required int rainyRainOccurance { get; init; }

    /// <summary>Hours from the first drops to a drizzle, from there until it pours, and from there until it is dry.</summary>
    public required float rainIntensityTransitionDuration { get; init; }

    /// <summary>How strong a drizzle is. When it pours, it is 1.</summary>
    public required float lightRainPhaseIntensity { get; init; }

    /// <summary>How much of its light the sky keeps behind the clouds.</summary>
    public required float rainGlobalLightIntensity { get; init; }
}
