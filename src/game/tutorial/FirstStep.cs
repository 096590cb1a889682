using environment;
using localization;
using rules;

namespace tutorial;

/// <summary>
/// A step of the tutorial for the first days: a place to guide the player to, and a banner that says what to do there.
/// </summary>
public sealed class FirstStep
{
    public required string name { get; init; }

    /// <summary>The step applies while all of these rules hold.</summary>
    public required Rule[] when { get; init; } = [];

    /// <summary>The place that the guide leads to.</summary>
    public required SceneData place { get; init; }

    /// <summary>Named spot in the place, to which the guide leads. If empty, the guide leads only to the door of the place.</summary>
    public string spot { get; init; } = "";

    /// <summary>Says what to do. If empty, only the guide is shown.</summary>
    public BilingualText banner { get; init; }

    public static IEnumerable<(string Field, string Fault)> Validate(FirstStep step)
    {
        if (step.spot.Length > 0 && step.place.layout?.FindSpot(step.spot) is null)
        {
            yield return ("spot", $"{step.place} has no spot \"{step.spot}\"");
        }
    }

    public override string ToString() => name;

    internal bool Applies => when.AllHold();
}
