using time;

namespace environment;

/// <summary>An animation, and when it is visible.</summary>
public sealed class MovingPart : PictureAnimation
{
    /// <summary>Whether the animation is drawn behind the object.</summary>
    public bool isBehind { get; init; }

    /// <summary>Opacity over the day: white is visible, transparent is hidden. Null if the opacity doesn't depend on the hour.</summary>
    public Gradient? hours { get; init; }

    public Weather weather { get; init; }

    /// <summary>Whether the animation stays bright at night, like fireflies and bulbs.</summary>
    public bool shines { get; init; }

    /// <summary>Whether the animation is only visible at times.</summary>
    internal bool IsConditional => hours is not null || weather != Weather.Any;

    internal IEnumerable<(string Field, string Fault)> Faults
    {
        get
        {
            if (seconds <= 0) yield return ("seconds", "must be more than 0");
            if (count < 1) yield return ("count", "must be at least 1");
            if (show.From < 0 || show.From >= show.To || show.To > 1)
            {
                yield return ("show", "must be a start and a later end, both from 0 to 1");
            }
            for (int i = 0; i < frames.Length; i++)
            {
                (int picture, float frameSeconds) = frames[i];
                if (picture < -1 || picture >= pictures.Length) yield return ($"frames[{i}]", $"there is no picture {picture}");
                if (frameSeconds <= 0) yield return ($"frames[{i}]", "must last more than 0 seconds");
            }
        }
    }
}
