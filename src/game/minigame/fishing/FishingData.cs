using item;
using localization;
using rules;

namespace minigame;

/// <summary>
/// Settings and texts of the fishing game, as authored in <c>content/fishing/fishing.json</c>. <c>FishingBarTests</c>
/// simulates how many beginners catch a fish with these numbers. Fields whose names begin with "hook" are about the net.
/// </summary>
public sealed record FishingData
{
    /// <summary>Name of the only asset of this kind.</summary>
    public const string AssetName = "Fishing";

    public required string name { get; init; }

    // Longest time between two changes of direction, in seconds, by the quality of the fish.
    public required float timerMultiplierCommon { get; init; }
    public required float timerMultiplierUncommon { get; init; }
    public required float timerMultiplierRare { get; init; }
    public required float timerMultiplierExtraRare { get; init; }

    // Approximate time in which the fish reaches its target, in seconds, by its quality.
    public required float smoothMotionCommon { get; init; }
    public required float smoothMotionUncommon { get; init; }
    public required float smoothMotionRare { get; init; }
    public required float smoothMotionExtraRare { get; init; }

    /// <summary>Speed of the fish by its tier. The times that depend on its quality are divided by it.</summary>
    public required float[] tierSpeed { get; init; }

    /// <summary>Length of the bar. Only its ratio to <see cref="hookSize"/> matters.</summary>
    public required float barLength { get; init; }

    /// <summary>Length of the net along the bar, in the unit of <see cref="barLength"/>.</summary>
    public required float hookSize { get; init; }

    // Progress per second: gained while the fish is in the net, and lost while it is outside.
    public required float hookPower { get; init; }
    public required float hookProgressDepleter { get; init; }

    // Change of the net's speed per step of 1/60 s: upwards while the button is held, and downwards otherwise.
    public required float hookPullPower { get; init; }
    public required float hookGravityPower { get; init; }

    /// <summary>Fact that becomes 1 when the hints begin, in the first game.</summary>
    public required FactValue active { get; init; }

    /// <summary>Hints in the first game.</summary>
    public required HintTextEntry hintTextEntry { get; init; }

    /// <summary>Text for a tap on the water.</summary>
    public required BilingualText howToBegin { get; init; }

    // Texts for a tap on the water without a rod in the bag: the player has none, or has left it at home.
    public required BilingualText noRod { get; init; }
    public required BilingualText rodAtHome { get; init; }

    /// <summary>Message for a player character without the energy for a cast: "You are too tired".</summary>
    public required BilingualText KamuTerlaluLelah { get; init; }

    // Large text for a catch, and for one that has escaped, with the comment below it.
    public required BilingualText caught { get; init; }
    public required BilingualText lost { get; init; }
    public required BilingualText lostRemark { get; init; }

    // Comments on a catch by its tier, for fish and for other objects.
    public required BilingualText[] fishRemarks { get; init; }
    public required BilingualText[] treasureRemarks { get; init; }

    /// <summary>Tips. One of them is shown below each catch, until the player has the best rod.</summary>
    public required BilingualText[] hints { get; init; }

    // Labels of the button that lifts the net, and of its key.
    public required BilingualText hold { get; init; }
    public required BilingualText holdKey { get; init; }

    /// <summary>Label of the button that closes a hint of the first game.</summary>
    public required BilingualText next { get; init; }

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

    internal BilingualText RemarkOn(Catch currentCatch) => (currentCatch.IsFish ? fishRemarks : treasureRemarks)[currentCatch.Tier - 1];

    public override string ToString() => name;
}

/// <summary>Texts of the hints in the first game.</summary>
/// <param name="inputText">Explains the button.</param>
/// <param name="fishText">Explains the fish.</param>
/// <param name="progressText">Explains the progress bar.</param>
public sealed record HintTextEntry(BilingualText inputText, BilingualText fishText, BilingualText progressText);
