using core;
using environment;
using player;
using rules;
using time;

namespace cutscene;

/// <summary>A scene of her story. The <see cref="CutsceneSystem"/> knows whether she has seen it.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>How it is played; null as long as nobody has staged it.</summary>
    public CutsceneScript? Script { get; internal set; }

    /// <summary>She is where it plays, and all its conditions hold.</summary>
    public bool CanPlay => IsHere && IsNow;

    /// <summary>All its conditions hold, but for the place.</summary>
    public bool IsNow => Script?.Rules.AllHold() == true;

    /// <summary>She is where it plays.</summary>
    public bool IsHere => Script is { } script && (script.Places.Count == 0 || script.Places.Contains(GLOBAL.CurrentScene));

    /// <summary>All its conditions hold, but for the place and the hour.</summary>
    public bool IsDue => Script?.Rules.TrueForAll(static rule => rule is TimeRule or MinMaxTimeRule || rule.Evaluate()) == true;

    // How good she must be at each to give every answer in it:

    public int requiredStatBeauty => Script?.GetDearest(static price => price.beauty) ?? 0;
    public int requiredStatFitness => Script?.GetDearest(static price => price.fitness) ?? 0;
    public int requiredStatCommunication => Script?.GetDearest(static price => price.communication) ?? 0;
    public int requiredStatIntelligence => Script?.GetDearest(static price => price.intelligence) ?? 0;

    /// <summary>There is an answer that not everybody can give: she should hear of it in time.</summary>
    public bool HasStatRequirement => Enum.GetValues<StatType>().Any(stat => GetRequiredLevel(stat) > 0);

    public int GetRequiredLevel(StatType stat) => stat switch
    {
        StatType.Beauty => requiredStatBeauty,
        StatType.Fitness => requiredStatFitness,
        StatType.Communication => requiredStatCommunication,
        StatType.Intelligence => requiredStatIntelligence,
        _ => throw new ArgumentOutOfRangeException(nameof(stat), stat, null),
    };

    public override string ToString() => name;
}
