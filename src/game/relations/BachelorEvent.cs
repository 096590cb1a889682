using actor;
using core;
using cutscene;
using time;

namespace relation;

/// <summary>What can happen between her and a bachelor. His scene for it has the id 100 times his own, and this number.</summary>
public enum BachelorEvent
{
    FirstMeet, Hangout1, TurnOff, Crush, Hangout2, Jadian, Dating, Unworthy,
    Proposal, BigFight, LasTry, BigBreak, BigRecon, Wedding, Conflict1, Conflict2,
}

/// <summary>In which scene it happens with each bachelor. Not everything happens with everyone.</summary>
public sealed class BachelorEventBinding
{
    public Dictionary<BachelorData, Dictionary<BachelorEvent, CutsceneGraph>> entry { get; init; } = [];

    public CutsceneGraph? Get(BachelorData bachelor, BachelorEvent kind) => entry.GetValueOrDefault(bachelor)?.GetValueOrDefault(kind);

    /// <summary>She has been with him on this day.</summary>
    public bool HasMet(BachelorData bachelor, Date day) => entry.GetValueOrDefault(bachelor) is { } steps
        && steps.Values.Any(scene => SystemLocator.CutsceneSystem.DateCompleted(scene) == day);

    /// <summary>It is with him that this happens.</summary>
    public bool IsWith(BachelorData bachelor, CutsceneGraph scene) => entry.GetValueOrDefault(bachelor)?.ContainsValue(scene) == true;

    /// <summary>What happens in this scene, or null when it is nothing of the kind.</summary>
    public BachelorEvent? KindOf(CutsceneGraph scene) => entry.Values.SelectMany(static steps => steps)
        .Where(step => step.Value == scene).Select(static step => (BachelorEvent?)step.Key).FirstOrDefault();

    /// <summary>She has been through this with him.</summary>
    public bool HasHad(BachelorData bachelor, BachelorEvent kind) =>
        Get(bachelor, kind) is { } scene && SystemLocator.CutsceneSystem.IsComplete(scene);
}
