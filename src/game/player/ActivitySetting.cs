using actor;
using localization;

namespace player;

/// <summary>
/// All that she can train, as authors wrote it down in <c>content/trainings</c>: what a run gives and costs, and who teaches her.
/// </summary>
public sealed class ActivitySetting
{
    public required string name { get; init; }
    public required Entry gym { get; init; }
    public required Entry lesKnowledge { get; init; }
    public required Entry lesKomunikasi { get; init; }

    /// <summary>What the library's card costs. It lasts for ever.</summary>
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

    /// <summary>One training, by the three ways to pay for it.</summary>
    public sealed class Entry
    {
        public required ActorData teacher { get; init; }
        public required TeacherLines says { get; init; } = new();
        public required ActEntry coin { get; init; }
        public required ActEntry kupon { get; init; }

        /// <summary>For an advertisement that she has watched.</summary>
        public required ActEntry ads { get; init; }
    }
}

/// <summary>What one run does.</summary>
public sealed class ActEntry
{
    public StatType statType { get; init; }

    /// <summary>In coins or tickets.</summary>
    public int cost { get; init; }

    /// <summary>Her clothes add to it.</summary>
    public int gain { get; init; }

    /// <summary>Below 0: what it takes of her energy.</summary>
    public int energyLost { get; init; }

    /// <summary>In minutes.</summary>
    public int time { get; init; }
}

/// <summary>What a teacher says in passing.</summary>
public sealed class TeacherLines
{
    public Wording before { get; init; }
    public Wording after { get; init; }

    /// <summary>She has too little energy for it.</summary>
    public Wording tired { get; init; }

    /// <summary>She has too little to pay with.</summary>
    public Wording poor { get; init; }

    /// <summary>She needs a card first.</summary>
    public Wording card { get; init; }
}
