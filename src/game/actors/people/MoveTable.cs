namespace actor;

/// <summary>
/// What people do beyond standing and walking, as the artists wrote it down in <c>moves.json</c>. What ends in Child is for
/// shorter limbs.
/// </summary>
public sealed record MoveTable
{
    /// <summary>Width and height of the second sheet, on which arms and legs are bent.</summary>
    public required float[] Sheet { get; init; }

    /// <summary>Where each bent limb lies on it: x, y, width, height.</summary>
    public required Dictionary<BodyPart, float[]> CutOuts { get; init; }

    /// <summary>What can be held, and the square that it is drawn in.</summary>
    public required Dictionary<string, float[]> Things { get; init; }

    /// <summary>The colour of each person's umbrella. Who is not named goes without.</summary>
    public required Dictionary<string, string> Umbrellas { get; init; }

    /// <summary>The clips that everybody plays now and then.</summary>
    public required string[] Everybody { get; init; }

    /// <summary>The clip that belongs to one person alone.</summary>
    public required Dictionary<string, string> Own { get; init; }
    public required Dictionary<string, Stance[]> Clips { get; init; }
    public required Dictionary<string, Stance[]> ClipsChild { get; init; }
    public required Dictionary<Pose, Stance> Poses { get; init; }
    public required Dictionary<Pose, Stance> PosesChild { get; init; }

    /// <summary>The arm that holds an umbrella, for somebody who stands.</summary>
    public required Stance Umbrella { get; init; }
    public required Stance UmbrellaChild { get; init; }

    /// <summary>What somebody does with himself: what everybody does, and last what only he does.</summary>
    public string[] ClipsOf(Person person) => OwnOf(person) is { } own ? [.. Everybody, own] : Everybody;

    /// <summary>What only he does. Whoever has left his umbrella somewhere has nothing to do it with.</summary>
    public string? OwnOf(Person person) => person.HasLeftUmbrella ? null : Own.GetValueOrDefault(person.Id);

    public static MoveTable Empty => new()
    {
        Sheet = [],
        CutOuts = [],
        Things = [],
        Umbrellas = [],
        Everybody = [],
        Own = [],
        Clips = [],
        ClipsChild = [],
        Poses = [],
        PosesChild = [],
        Umbrella = new Stance { Parts = [] },
        UmbrellaChild = new Stance { Parts = [] },
    };
}
