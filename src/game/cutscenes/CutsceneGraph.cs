using core;
using environment;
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
    public bool CanPlay => IsHere && Script!.Rules.AllHold();

    /// <summary>She is where it plays.</summary>
    public bool IsHere => Script is { } script && (script.Places.Count == 0 || script.Places.Contains(GLOBAL.CurrentScene));

    /// <summary>All its conditions hold, but for the place and the hour.</summary>
    public bool IsDue => Script?.Rules.TrueForAll(static rule => rule is TimeRule or MinMaxTimeRule || rule.Evaluate()) == true;

    public override string ToString() => name;
}
