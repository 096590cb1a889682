using localization;

namespace environment;

/// <summary>What is said in a garden: the one file of <c>content/gardening</c>.</summary>
public sealed record GardeningData
{
    /// <summary>The name of the one that there is.</summary>
    public const string Only = "Gardening";

    public required string name { get; init; }

    // Over her head, with the first plant of each visit.
    public required Wording sown { get; init; }
    public required Wording watered { get; init; }
    public required Wording harvested { get; init; }

    // The same when nothing comes of it: a seed where there is no room, or beside the beds, a can where all is wet, shears where
    // nothing is ripe.
    public required Wording tooClose { get; init; }
    public required Wording noSoil { get; init; }
    public required Wording notDry { get; init; }
    public required Wording notRipe { get; init; }

    // A tool on a bare bed, and one more seed than she has.
    public required Wording nothingThere { get; init; }
    public required Wording noneLeft { get; init; }

    // She taps a ripe plant without shears, a dry one without a can, or has left them in her mother's chest.
    public required Wording noShears { get; init; }
    public required Wording noCan { get; init; }
    public required Wording leftAtHome { get; init; }

    /// <summary>In the morning, when something has dried up.</summary>
    public required Wording withered { get; init; }

    /// <summary>Good to know. One of them stands below each harvest.</summary>
    public required Wording[] hints { get; init; }

    // While her hands are busy.
    public required Sound sowing { get; init; }
    public required Sound watering { get; init; }
    public required Sound cutting { get; init; }

    public override string ToString() => name;
}
