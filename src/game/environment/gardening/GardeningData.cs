using localization;

namespace environment;

/// <summary>Texts and sounds for gardens. <c>content/gardening</c> holds a single file of this type.</summary>
public sealed record GardeningData
{
    /// <summary>Name of the only file of this type.</summary>
    public const string FileName = "Gardening";

    public required string name { get; init; }

    // Text after sowing, shown above the player character the first time on each visit.
    public required BilingualText sown { get; init; }
    public required BilingualText watered { get; init; }
    public required BilingualText harvested { get; init; }

    // Shown after a drop without effect: a seed too close to another plant, a seed outside the beds, a can where no plant is dry,
    // shears where none is ripe. The last two also answer a tap on the tool in the item bar.
    public required BilingualText tooClose { get; init; }
    public required BilingualText noSoil { get; init; }
    public required BilingualText notDry { get; init; }
    public required BilingualText notRipe { get; init; }

    // Shown after dropping a tool on an empty bed, and a seed that all planned tasks have used up already.
    public required BilingualText nothingThere { get; init; }
    public required BilingualText noneLeft { get; init; }

    // Shown after a tap on a plant whose tool the player doesn't have, or has left in a chest.
    public required BilingualText noShears { get; init; }
    public required BilingualText noCan { get; init; }
    public required BilingualText leftAtHome { get; init; }

    /// <summary>Notification in the morning when plants have withered.</summary>
    public required BilingualText withered { get; init; }

    /// <summary>Tips. A random one is shown below each harvest.</summary>
    public required BilingualText[] hints { get; init; }

    // Played while working.
    public required Sound sowing { get; init; }
    public required Sound watering { get; init; }
    public required Sound cutting { get; init; }

    public override string ToString() => name;
}
