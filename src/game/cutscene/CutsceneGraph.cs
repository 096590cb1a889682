using core;
using environment;
using player;
using rules;
using time;

namespace cutscene;

/// <summary>A cutscene with its script. The <see cref="CutsceneSystem"/> stores whether the player has seen it.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>How the cutscene plays, or null if its script isn't written yet.</summary>
    public CutsceneScript? Script { get; internal set; }

    /// <summary>Whether the cutscene can play now: the player is at its place, and all conditions hold.</summary>
    public bool CanPlay => IsAtPlace && MeetsConditions;

    /// <summary>Whether all conditions hold, apart from the place.</summary>
    public bool MeetsConditions => Script?.Rules.AllHold() == true;

    /// <summary>Whether the player is at a place of the cutscene, or it can play anywhere.</summary>
    public bool IsAtPlace => Script is { } script && (script.Places.Count == 0 || script.Places.Contains(GLOBAL.CurrentScene));

    /// <summary>Whether all conditions hold, apart from the place and the time of day.</summary>
    public bool IsDue => Script?.Rules.TrueForAll(static rule => rule is TimeRule or MinMaxTimeRule || rule.Evaluate()) == true;

    // The highest stat levels that answers in the cutscene require.

    public int requiredStatBeauty => Script?.GetHighestPrice(static price => price.beauty) ?? 0;
    public int requiredStatFitness => Script?.GetHighestPrice(static price => price.fitness) ?? 0;
    public int requiredStatCommunication => Script?.GetHighestPrice(static price => price.communication) ?? 0;
    public int requiredStatIntelligence => Script?.GetHighestPrice(static price => price.intelligence) ?? 0;

    /// <summary>Whether any answer requires a stat level. Quest notes on the phone mention it in advance.</summary>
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
