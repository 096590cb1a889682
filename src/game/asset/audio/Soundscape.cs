using environment;
using time;

namespace audio;

/// <summary>
/// Ambient sounds that several places share. A place can have several soundscapes, for example those of a street and of a river.
/// </summary>
public sealed class Soundscape
{
    public required SceneData[] places { get; init; } = [];
    public required AmbientSound[] sounds { get; init; } = [];

    /// <summary>All ambient sounds of a place.</summary>
    public static AmbientSound[] Of(SceneData place, IEnumerable<Soundscape> all) =>
        [.. all.Where(soundscape => soundscape.places.Contains(place)).SelectMany(soundscape => soundscape.sounds)];

    public static IEnumerable<(string Field, string Fault)> Validate(Soundscape soundscape)
    {
        foreach ((int index, AmbientSound ambientSound) in soundscape.sounds.Index())
        {
            float volume = ambientSound.volume;
            if (volume is not (> 0 and <= 1)) yield return ($"sounds[{index}].volume", $"{volume} is not above 0 and at most 1");
        }
    }
}

/// <summary>A loop that plays under the music at certain hours and in certain weather.</summary>
public sealed class AmbientSound
{
    // Duration of the fade at either end, in game minutes.
    private const float FadeMinutes = 15;

    /// <summary>Must loop seamlessly.</summary>
    public required Sound sound { get; init; }

    /// <summary>
    /// Start of the hours in which the loop plays. They may extend past midnight. If both ends are equal, it plays all day.
    /// </summary>
    public Time from { get; init; }
    public Time until { get; init; }

    public Weather weather { get; init; }

    /// <summary>1 is the volume of the recording. Use less for sounds from behind a wall.</summary>
    public float volume { get; init; } = 1;

    public float VolumeAt(Time now, RainState rain) => volume * FadeAt(now) * WeatherVolume(rain);

    /// <summary>
    /// Fades in and out around its hours. At either end the volume is half, so that one sound can replace another.
    /// </summary>
    private float FadeAt(Time now)
    {
        if (from == until) return 1;

        int minutesSinceStart = from.MinutesUntil(now);
        int minutesUntilEnd = now.MinutesUntil(until);
        bool isWithinHours = minutesSinceStart + minutesUntilEnd == from.MinutesUntil(until);
        if (isWithinHours) return Math.Min(1, 0.5f + Math.Min(minutesSinceStart, minutesUntilEnd) / FadeMinutes);

        int minutesSinceEnd = until.MinutesUntil(now);
        int minutesUntilStart = now.MinutesUntil(from);
        return Math.Max(0, 0.5f - Math.Min(minutesSinceEnd, minutesUntilStart) / FadeMinutes);
    }

    // The loudness of rain doesn't grow in proportion to the number of drops.
    private float WeatherVolume(RainState rain) => weather == Weather.Rainy ? MathF.Sqrt(rain.Strength) : rain.OpacityIn(weather);
}
