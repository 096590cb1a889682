using actor;
using localization;

namespace player;

/// <summary>All trainings, as authors define them in <c>content/trainings</c>: gains, costs and teachers.</summary>
public sealed class ActivitySetting
{
    public required string name { get; init; }
    public required Entry gym { get; init; }
    public required Entry lesKnowledge { get; init; }
    public required Entry lesKomunikasi { get; init; }

    /// <summary>Price of the library card, in coins. The card never expires.</summary>
    public int perpusMemberCost { get; init; } = 500;
    public required Entry perpusKnowledge { get; init; }
    public required Entry salon { get; init; }

    public Entry this[ActivityType activity] => activity switch
    {
        ActivityType.Gym => gym,
        ActivityType.LesKomunikasi => lesKomunikasi,
        ActivityType.LesPengetahuan => lesKnowledge,
        ActivityType.PerpusPengetahuan => perpusKnowledge,
        ActivityType.SalonKecantikan => salon,
        _ => throw new ArgumentOutOfRangeException(nameof(activity), activity, null),
    };

    public override string ToString() => name;

    /// <summary>A training, with the three ways to pay for it.</summary>
    public sealed class Entry
    {
        public required ActorData teacher { get; init; }
        public required TeacherLines says { get; init; } = new();

        /// <summary>The session that the player pays with coins.</summary>
        public required ActEntry coin { get; init; }

        /// <summary>The session that the player pays with tickets.</summary>
        public required ActEntry kupon { get; init; }

        /// <summary>The session that the player gets for watching an advertisement.</summary>
        public required ActEntry ads { get; init; }
    }
}

/// <summary>Costs and effects of one session.</summary>
public sealed class ActEntry
{
    public StatType statType { get; init; }

    /// <summary>Price in coins or tickets.</summary>
    public int cost { get; init; }

    /// <summary>Experience gained, before the bonus for clothes.</summary>
    public int gain { get; init; }

    /// <summary>Energy that the player gains, despite the name: -20 costs 20.</summary>
    public int energyLost { get; init; }

    /// <summary>Duration in game minutes.</summary>
    public int time { get; init; }
}

/// <summary>What a teacher says in the training panel.</summary>
public sealed class TeacherLines
{
    public BilingualText before { get; init; }
    public BilingualText after { get; init; }

    /// <summary>The player character has too little energy.</summary>
    public BilingualText tired { get; init; }

    /// <summary>The player can't afford the session.</summary>
    public BilingualText poor { get; init; }

    /// <summary>The player needs a library card.</summary>
    public BilingualText card { get; init; }
}
