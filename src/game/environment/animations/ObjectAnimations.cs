using time;

namespace environment;

/// <summary>
/// Defines animations for all objects with certain pictures. Several definitions for the same picture are combined.
/// </summary>
public sealed class ObjectAnimations
{
    /// <summary>Pictures of the objects that get these animations.</summary>
    public required Picture[] pictures { get; init; }

    /// <summary>Animation of the object's own picture.</summary>
    public MovingPart? itself { get; init; }

    /// <summary>Additional animated pictures, with the same origin as the object's own. The last one is in front.</summary>
    public MovingPart[] parts { get; init; } = [];

    /// <summary>Returns the invalid fields and what is wrong with them.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(ObjectAnimations animations)
    {
        for (int i = 0; i < animations.parts.Length; i++)
        {
            MovingPart part = animations.parts[i];
            if (part.pictures.Length == 0) yield return ($"parts[{i}].pictures", "is missing");
            foreach ((string field, string fault) in part.Faults) yield return ($"parts[{i}].{field}", fault);
        }
        foreach ((string field, string fault) in animations.itself?.Faults ?? []) yield return ($"itself.{field}", fault);
    }
}

/// <summary>An animation, and when it is visible.</summary>
public sealed class MovingPart : PictureAnimation
{
    /// <summary>Whether it lies behind the object.</summary>
    public bool isBehind { get; init; }

    /// <summary>Opacity over the day: white is visible, transparent is hidden. Null if it doesn't depend on the hour.</summary>
    public Gradient? hours { get; init; }

    public Weather weather { get; init; }

    /// <summary>Whether it stays bright at night, like fireflies and bulbs.</summary>
    public bool shines { get; init; }

    /// <summary>Whether it is only visible at times.</summary>
    internal bool IsConditional => hours is not null || weather != Weather.Any;

    internal IEnumerable<(string Field, string Fault)> Faults
    {
        get
        {
            if (seconds <= 0) yield return ("seconds", "must be more than 0");
            if (count < 1) yield return ("count", "must be at least 1");
            if (show.X < 0 || show.X >= show.Y || show.Y > 1) yield return ("show", "must be a start and a later end, both from 0 to 1");
            for (int i = 0; i < frames.Length; i++)
            {
                (float picture, float length) = (frames[i].X, frames[i].Y);
                if (picture < -1 || picture >= pictures.Length) yield return ($"frames[{i}]", $"there is no picture {picture}");
                if (length <= 0) yield return ($"frames[{i}]", "must last more than 0 seconds");
            }
        }
    }
}
