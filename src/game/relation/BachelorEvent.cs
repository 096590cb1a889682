using actor;
using core;
using cutscene;
using time;

namespace relation;

/// <summary>Steps of a romance. The id of a bachelor's cutscene is 100 times his own id, plus the number of the step.</summary>
public enum BachelorEvent
{
    FirstMeet,
    Hangout1,
    TurnOff,
    Crush,
    Hangout2,
    Jadian, // the two become a couple
    Dating,
    Unworthy,
    Proposal,
    BigFight,
    LasTry, // his last try to win the player before the wedding with another man
    BigBreak, // break-up
    BigRecon, // reconciliation
    Wedding,
    Conflict1,
    Conflict2,
}

/// <summary>Maps the steps of each bachelor's romance to cutscenes. Not every bachelor has all of them.</summary>
public sealed class BachelorEventBinding
{
    public Dictionary<BachelorData, Dictionary<BachelorEvent, CutsceneGraph>> entry { get; init; } = [];

    public CutsceneGraph? Get(BachelorData bachelor, BachelorEvent step) => entry.GetValueOrDefault(bachelor)?.GetValueOrDefault(step);

    /// <summary>Whether a cutscene with this bachelor has played on this day.</summary>
    public bool HadCutsceneOn(BachelorData bachelor, Date day) => entry.GetValueOrDefault(bachelor) is { } steps
        && steps.Values.Any(cutscene => SystemLocator.CutsceneSystem.DateCompleted(cutscene) == day);

    /// <summary>Whether this is one of the bachelor's cutscenes.</summary>
    public bool HasCutscene(BachelorData bachelor, CutsceneGraph cutscene) =>
        entry.GetValueOrDefault(bachelor)?.ContainsValue(cutscene) == true;

    /// <summary>The step that takes place in this cutscene, or null if it isn't part of a romance.</summary>
    public BachelorEvent? GetStep(CutsceneGraph cutscene) => entry.Values.SelectMany(static steps => steps)
        .Where(step => step.Value == cutscene).Select(static step => (BachelorEvent?)step.Key).FirstOrDefault();

    /// <summary>Whether this step with the bachelor has taken place.</summary>
    public bool WasCompletedWith(BachelorData bachelor, BachelorEvent step) =>
        Get(bachelor, step) is { } cutscene && SystemLocator.CutsceneSystem.IsComplete(cutscene);
}
