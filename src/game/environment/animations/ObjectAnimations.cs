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
