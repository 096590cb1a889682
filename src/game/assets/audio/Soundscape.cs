using environment;
using time;

namespace audio;

/// <summary>What some places have in common for the ear. A place may belong to several: a street, and the river beside it.</summary>
public sealed class Soundscape
{
    public required SceneData[] places { get; init; } = [];
    public required AmbientSound[] sounds { get; init; } = [];

    /// <summary>All that is ever heard in a place.</summary>
    public static AmbientSound[] Of(SceneData place, IEnumerable<Soundscape> all) =>
        [.. all.Where(one => one.places.Contains(place)).SelectMany(one => one.sounds)];

    public static IEnumerable<(string Field, string Fault)> FaultsOf(Soundscape soundscape)
    {
        foreach ((int place, AmbientSound one) in soundscape.sounds.Index())
        {
            if (one.volume is not (> 0 and <= 1)) yield return ($"sounds[{place}].volume", $"{one.volume} is not above 0 and at most 1");
        }
    }
}

/// <summary>A sound that goes on and on under the music, at its hours and in its weather.</summary>
public sealed class AmbientSound
{
    // The birds do not all begin at once.
    private const float MinutesToBegin = 15;

    /// <summary>A loop without a seam.</summary>
    public required Sound sound { get; init; }

    /// <summary>Its hours. They may reach past midnight; without any it is there day and night.</summary>
    public Time from { get; init; }
    public Time until { get; init; }

    public Weather weather { get; init; }

    /// <summary>1 is as it was recorded. Behind a wall it is less.</summary>
    public float volume { get; init; } = 1;

    public float LoudnessAt(Time now, RainState rain) => volume * ShareAt(now) * ShareIn(rain);

    /// <summary>Half of it is there at the first minute and the last, so that one sound makes way for the next.</summary>
    private float ShareAt(Time now)
    {
        if (from == until) return 1;

        int since = from.MinutesUntil(now), left = now.MinutesUntil(until);
        bool isItsTime = since + left == from.MinutesUntil(until);
        int minutes = isItsTime ? Math.Min(since, left) : -Math.Min(until.MinutesUntil(now), now.MinutesUntil(from));
        return Math.Clamp(0.5f + minutes / MinutesToBegin, 0, 1);
    }

    // Half the drops are nearly as loud.
    private float ShareIn(RainState rain) => weather == Weather.Rainy ? MathF.Sqrt(rain.Strength) : rain.ShareOf(weather);
}
