using core;
using environment;

namespace cutscene;

/// <summary>A scene of her story. The <see cref="CutsceneSystem"/> knows whether she has seen it.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>How it is played; null as long as nobody has staged it.</summary>
    public CutsceneScript? Script { get; internal set; }

    /// <summary>She is where it plays, and all its conditions hold.</summary>
    public bool CanPlay => Script is { } script
        && (script.Places.Count == 0 || script.Places.Contains(GLOBAL.CurrentScene))
        && script.Rules.TrueForAll(static rule => rule.Evaluate());

    public override string ToString() => name;
}
