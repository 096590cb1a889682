namespace actor;

/// <summary>
/// Content of <c>moves.json</c>: how figures move, beyond standing and walking. Members that end in Child are for the shorter
/// limbs of children.
/// </summary>
public sealed record MoveTable
{
    /// <summary>Width and height of the second sheet, which has the bent arms and legs.</summary>
    public required float[] Sheet { get; init; }

    /// <summary>Section of the second sheet for each bent limb: x, y, width, height.</summary>
    public required Dictionary<BodyPart, float[]> CutOuts { get; init; }

    /// <summary>Props, such as objects that a figure can hold, with the bounds of their drawings.</summary>
    public required Dictionary<string, float[]> Things { get; init; }

    /// <summary>Colours of umbrellas, by character. Characters who aren't listed have none.</summary>
    public required Dictionary<string, string> Umbrellas { get; init; }

    /// <summary>Names of the idle clips that all characters play.</summary>
    public required string[] Everybody { get; init; }

    /// <summary>Names of the idle clips that only one character plays, by character.</summary>
    public required Dictionary<string, string> Own { get; init; }
    public required Dictionary<string, PoseFrame[]> Clips { get; init; }
    public required Dictionary<string, PoseFrame[]> ClipsChild { get; init; }
    public required Dictionary<Pose, PoseFrame> Poses { get; init; }
    public required Dictionary<Pose, PoseFrame> PosesChild { get; init; }

    /// <summary>The arm that holds an umbrella, for a standing figure.</summary>
    public required PoseFrame Umbrella { get; init; }
    public required PoseFrame UmbrellaChild { get; init; }

    /// <summary>Names of a character's idle clips: the common ones, and last his own if he has one.</summary>
    public string[] ClipsOf(Person person) => OwnClipOf(person) is { } ownClip ? [.. Everybody, ownClip] : Everybody;

    /// <summary>Name of the character's own idle clip, or null. It needs his umbrella, if he usually carries one.</summary>
    public string? OwnClipOf(Person person) => person.LacksUsualUmbrella ? null : Own.GetValueOrDefault(person.Id);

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
        Umbrella = new PoseFrame { Parts = [] },
        UmbrellaChild = new PoseFrame { Parts = [] },
    };
}
