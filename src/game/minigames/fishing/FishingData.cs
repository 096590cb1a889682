using item;
using localization;
using rules;

namespace minigame;

/// <summary>
/// How the fishing game plays, and what is said in it. The numbers were found by play: <c>FishingBarTests</c> tells how many
/// newcomers catch what with them.
/// </summary>
public sealed record FishingData
{
    /// <summary>The name of the one that there is.</summary>
    public const string Only = "Fishing";

    public required string name { get; init; }

    /// <summary>How long the fish at most keeps its way, in seconds, by its quality.</summary>
    public required float timerMultiplierCommon { get; init; }
    public required float timerMultiplierUncommon { get; init; }
    public required float timerMultiplierRare { get; init; }
    public required float timerMultiplierExtraRare { get; init; }

    /// <summary>About how many seconds it takes to get there.</summary>
    public required float smoothMotionCommon { get; init; }
    public required float smoothMotionUncommon { get; init; }
    public required float smoothMotionRare { get; init; }
    public required float smoothMotionExtraRare { get; init; }

    /// <summary>How much faster a bigger fish is in both, by its tier.</summary>
    public required float[] tierSpeed { get; init; }

    /// <summary>From the lowest to the highest point that a fish swims to.</summary>
    public required float barLength { get; init; }

    /// <summary>How high the net is, in the same measure.</summary>
    public required float hookSize { get; init; }

    // What the catch gains in a second in the net, and loses outside.
    public required float hookPower { get; init; }
    public required float hookProgressDepleter { get; init; }

    // What the net gains in speed in each sixtieth of a second: upwards while she pulls, else downwards.
    public required float hookPullPower { get; init; }
    public required float hookGravityPower { get; init; }

    /// <summary>Whether she has seen the hints of the first time.</summary>
    public required FactValue active { get; init; }
    public required HintTextEntry hintTextEntry { get; init; }

    /// <summary>What she reads when she taps the water.</summary>
    public required Wording howToBegin { get; init; }

    /// <summary>The same, as long as she has nothing to fish with; or nothing here.</summary>
    public required Wording noRod { get; init; }
    public required Wording rodAtHome { get; init; }

    public required Wording KamuTerlaluLelah { get; init; }
    public required Wording caught { get; init; }
    public required Wording lost { get; init; }
    public required Wording lostRemark { get; init; }

    /// <summary>What is said about a fish, and about anything else, by its tier.</summary>
    public required Wording[] fishRemarks { get; init; }
    public required Wording[] treasureRemarks { get; init; }

    /// <summary>Good to know. One of them stands below each catch.</summary>
    public required Wording[] hints { get; init; }

    /// <summary>On the button that she holds, and on the key that does the same.</summary>
    public required Wording hold { get; init; }
    public required Wording holdKey { get; init; }
    public required Wording next { get; init; }

    public required Sound minigameSong { get; init; }
    public required Sound bite { get; init; }
    public required Sound splash { get; init; }

    internal float TimerMultiplierOf(ItemQuality quality) => quality switch
    {
        ItemQuality.Biasa => timerMultiplierCommon,
        ItemQuality.Bagus => timerMultiplierUncommon,
        ItemQuality.Superior => timerMultiplierRare,
        ItemQuality.Premium => timerMultiplierExtraRare,
        _ => throw new ArgumentOutOfRangeException(nameof(quality), quality, null),
    };

    internal float SmoothMotionOf(ItemQuality quality) => quality switch
    {
        ItemQuality.Biasa => smoothMotionCommon,
        ItemQuality.Bagus => smoothMotionUncommon,
        ItemQuality.Superior => smoothMotionRare,
        ItemQuality.Premium => smoothMotionExtraRare,
        _ => throw new ArgumentOutOfRangeException(nameof(quality), quality, null),
    };

    internal Wording RemarkOn(Catch thing) => (thing.IsFish ? fishRemarks : treasureRemarks)[thing.Tier - 1];

    public override string ToString() => name;
}

/// <summary>What she reads the first time.</summary>
/// <param name="inputText">About the button.</param>
/// <param name="fishText">About the fish.</param>
/// <param name="progressText">About the bar beside it.</param>
public sealed record HintTextEntry(Wording inputText, Wording fishText, Wording progressText);
