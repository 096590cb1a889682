using time;

namespace environment;

/// <summary>What moves by itself in a thing, wherever one like it stands. Several for one picture add up.</summary>
public sealed class ThingMoves
{
    /// <summary>The pictures of such things.</summary>
    public required Picture[] pictures { get; init; }

    /// <summary>How the thing's own picture moves.</summary>
    public MovingPart? itself { get; init; }

    /// <summary>Further pictures, with the same 0,0. The last one is in front.</summary>
    public MovingPart[] parts { get; init; } = [];

    /// <summary>Each field that is wrong, and why.</summary>
    public static IEnumerable<(string Field, string Fault)> FaultsOf(ThingMoves moves)
    {
        for (int i = 0; i < moves.parts.Length; i++)
        {
            MovingPart part = moves.parts[i];
            if (part.pictures.Length == 0) yield return ($"parts[{i}].pictures", "is missing");
            foreach ((string field, string fault) in part.Faults) yield return ($"parts[{i}].{field}", fault);
        }
        foreach ((string field, string fault) in moves.itself?.Faults ?? []) yield return ($"itself.{field}", fault);
    }
}

/// <summary>Something that moves, and when it is there at all.</summary>
public sealed class MovingPart : Motion
{
    /// <summary>It lies behind the thing, not on it.</summary>
    public bool isBehind { get; init; }

    /// <summary>When it is there: white is there, see-through is not.</summary>
    public Gradient? hours { get; init; }

    /// <summary>In which weather it is there.</summary>
    public Weather weather { get; init; }

    /// <summary>Night does not darken it: fireflies, bulbs.</summary>
    public bool shines { get; init; }

    /// <summary>Whether it comes and goes.</summary>
    internal bool IsVisitor => hours is not null || weather != Weather.Any;

    internal IEnumerable<(string Field, string Fault)> Faults
    {
        get
        {
            if (seconds <= 0) yield return ("seconds", "must be more than 0");
            if (count < 1) yield return ("count", "must be at least 1");
            if (show.X < 0 || show.X >= show.Y || show.Y > 1) yield return ("show", "must lead from one share of the round to a later one");
            for (int i = 0; i < frames.Length; i++)
            {
                (float picture, float length) = (frames[i].X, frames[i].Y);
                if (picture < -1 || picture >= pictures.Length) yield return ($"frames[{i}]", $"there is no picture {picture}");
                if (length <= 0) yield return ($"frames[{i}]", "must be seen for more than 0 seconds");
            }
        }
    }
}
